#pragma once

#include <exception>
#include <functional>
#include <string>

namespace engine {

constexpr int LogDebug = 3, LogError = 6;

/// The device's log; on a desktop it is written to stderr.
void androidLog(int priority, const char* tag, const char* format, ...) __attribute__((format(printf, 3, 4)));
/// The engine's own lines.
void log(const char* format, ...) __attribute__((format(printf, 1, 2)));

/// For what may fail without ending the frame: an exception is logged and dropped.
template <class Call>
void guarded(const char* what, Call&& call) {
    try {
        call();
    } catch (const std::exception& error) {
        androidLog(LogError, "engine", "%s: %s", what, error.what());
    } catch (...) {
        androidLog(LogError, "engine", "%s: unknown exception", what);
    }
}

using LogSink = std::function<void(int priority, const std::string& tag, const std::string& text)>;
/// Takes every line instead of stderr until it is set to null. Called on the thread that logs.
void setLogSink(LogSink sink);

}  // namespace engine
