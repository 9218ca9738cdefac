/*
 * Fills every service with a default, because calling an empty std::function throws. Alerts and
 * loaders just do nothing.
 */
#include "game/core/services.h"

#include "engine/jvm.h"
#include "engine/log.h"
#include "engine/types.h"

namespace core {

Services::Services()
    : showLine(
          [](const std::string& text) { engine::androidLog(engine::LogDebug, "Vesko", "%s", text.c_str()); }),
      serverTime([] {
          const engine::TimeValue now = engine::timeOfDay();
          // Dividing by a double keeps the fraction: 5 s and 250000 µs make 5.25.
          return now.seconds + now.microseconds / 1e6;
      }),
      translate([](const std::string& text) { return text; }),
      language(engine::Device::language),
      showAlert([](const Alert&) {}),
      showLoader([](const std::string&, double) {}),
      hideLoader([] {}) {}

Services& services() {
    static Services instance;
    return instance;
}

}  // namespace core
