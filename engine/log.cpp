#include "engine/log.h"

#include <cstdarg>
#include <cstdio>
#include <mutex>

namespace engine {

namespace {

std::mutex mutex;
LogSink sink;

void write(int priority, const char* tag, const char* format, va_list arguments) {
    va_list copy;
    va_copy(copy, arguments);
    std::string text(vsnprintf(nullptr, 0, format, copy), '\0');
    va_end(copy);
    vsnprintf(text.data(), text.size() + 1, format, arguments);

    std::lock_guard lock(mutex);
    if (sink) {
        sink(priority, tag, text);
        return;
    }
    const bool ended = !text.empty() && text.back() == '\n';
    std::fprintf(stderr, "%c/%s: %s%s", priority >= LogError ? 'E' : 'D', tag, text.c_str(),
                 ended ? "" : "\n");
}

}  // namespace

void androidLog(int priority, const char* tag, const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    write(priority, tag, format, arguments);
    va_end(arguments);
}

void log(const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    write(LogDebug, "engine", format, arguments);
    va_end(arguments);
}

void setLogSink(LogSink newSink) {
    std::lock_guard lock(mutex);
    sink = std::move(newSink);
}

}  // namespace engine
