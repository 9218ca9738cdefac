#include "game/assets/asset_services.h"

#include "game/core/amf.h"

AssetServices::AssetServices()
    : domains([] { return Domains(); }),
      configName([] { return std::string(); }),
      setConfig([](const core::Amf&) {}),
      config([]() -> const core::Amf& {
          static const core::Amf none;
          return none;
      }),
      setAnimLag([](float) {}) {}

AssetServices& assetServices() {
    static AssetServices instance;
    return instance;
}
