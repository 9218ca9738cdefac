// Evenings of play, one after the other in one process: what a frame costs the game's thread up to the swap,
// and what is left behind. bench_evening [EVENINGS]

#include <GLES/gl.h>
#include <dlfcn.h>
#include <malloc.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <iterator>
#include <stdexcept>
#include <utility>
#include <vector>

#include "desktop/evening.h"
#include "engine/loop.h"
#include "engine/texture.h"

namespace {

/// Here the driver draws on the processor, and keeps its textures in its memory. That time doesn't count.
class DriverTime {
public:
    DriverTime() : begin(desktop::processorTime()) {}
    ~DriverTime() { sum += desktop::processorTime() - begin; }

    static double take() { return std::exchange(sum, 0); }

private:
    static inline double sum = 0;
    const double begin;
};

template <class... Arguments>
void callDriver(const char* name, Arguments... arguments) {
    const DriverTime time;
    reinterpret_cast<void (*)(Arguments...)>(dlsym(RTLD_NEXT, name))(arguments...);
}

}  // namespace

extern "C" void glClear(GLbitfield what) { callDriver("glClear", what); }
extern "C" void glDrawArrays(GLenum mode, GLint first, GLsizei count) {
    callDriver("glDrawArrays", mode, first, count);
}
extern "C" void glDrawElements(GLenum mode, GLsizei count, GLenum type, const GLvoid* indices) {
    callDriver("glDrawElements", mode, count, type, indices);
}
extern "C" void glTexImage2D(GLenum target, GLint level, GLint inside, GLsizei width, GLsizei height,
                             GLint border, GLenum format, GLenum type, const GLvoid* pixels) {
    callDriver("glTexImage2D", target, level, inside, width, height, border, format, type, pixels);
}

namespace {

void (*showFrame)() = nullptr;

long countFiles() {
    using Files = std::filesystem::directory_iterator;
    return std::distance(Files("/proc/self/fd"), Files());
}

void report(int evening, std::vector<double>& frames) {
    std::ranges::sort(frames);
    const auto heavy = frames.end() - std::ranges::upper_bound(frames, 8.);
    const struct mallinfo2 memory = mallinfo2();
    const auto& textures = engine::TextureStore::shared();
    std::printf("%3d: %zu frames, median %.2f ms, worst %.2f ms, %ld over 8 ms; "
                "%zu KB in use, %d textures with %zu KB, %ld files\n",
                evening, frames.size(), frames[frames.size() / 2], frames.back(), long(heavy),
                (memory.uordblks + memory.hblkhd) / 1024, textures.count(), textures.totalBytes() / 1024,
                countFiles());
    std::fflush(stdout);
}

}  // namespace

int main(int count, char** arguments) {
    const std::string here = std::filesystem::temp_directory_path() / "vesko-evenings";
    const std::string command =
        "exec /usr/bin/python3 playground/server.py " PACKAGE_DIR " --language en --shards " + here;
    FILE* const server = popen(command.c_str(), "r");
    int port = 0;
    if (!server || std::fscanf(server, "port %d", &port) != 1) {
        std::fputs("the server doesn't start\n", stderr);
        return 1;
    }

    setenv("SDL_AUDIODRIVER", "dummy", 1);
    desktop::Options options;
    options.offScreen = options.unseen = true;
    options.language = "en";
    options.packages = {here, PACKAGE_DIR};
    try {
        desktop::Evening evening(options, "build/pictures/evenings", false);
        std::vector<double> frames;
        evening.game().onFrame = [&](double milliseconds) {
            frames.push_back(milliseconds - DriverTime::take());
        };
        showFrame = std::exchange(engine::Loop::shared().swap, [] {
            const DriverTime time;
            showFrame();
        });
        for (int i = 1; i <= (count > 1 ? std::atoi(arguments[1]) : 1); ++i) {
            evening.play();
            report(i, frames);
            frames.clear();
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
