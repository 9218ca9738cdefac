// Evenings of play, one after the other in one process: what a frame costs the game's thread up to the swap,
// which were the longest and what they did, and what is left behind. bench_evening [EVENINGS]

#include <GLES/gl.h>
#include <SDL.h>
#include <dlfcn.h>
#include <malloc.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <functional>
#include <iterator>
#include <stdexcept>
#include <utility>
#include <vector>

#include "bench/profiler.h"
#include "desktop/evening.h"
#include "engine/loop.h"
#include "engine/texture.h"

namespace {

/// Here the driver draws on the processor, and keeps its textures in its memory. That time doesn't count.
class DriverTime {
public:
    // Two of these must not overlap: both would add the same stretch to the sum, and the end of
    // the inner one would lower the flag while the outer is still at work.
    DriverTime() : begin(desktop::processorTime()) { Profiler::isDriverAtWork = true; }
    ~DriverTime() {
        Profiler::isDriverAtWork = false;
        sum += desktop::processorTime() - begin;
    }

    // Empties the sum as it reads it, so each stretch is taken off one frame only.
    static double take() { return std::exchange(sum, 0); }

private:
    static inline double sum = 0;
    const double begin;
};

// RTLD_NEXT finds the definition that comes after this program's own, without which the wrapper
// would call itself. The function's type is built from the arguments as passed, so they must have
// exactly the types of the real parameters.
template <class... Arguments>
void callDriver(const char* name, Arguments... arguments) {
    const DriverTime time;
    reinterpret_cast<void (*)(Arguments...)>(dlsym(RTLD_NEXT, name))(arguments...);
}

}  // namespace

// These have the names of the library's own functions, and the program's definitions are found
// first by the dynamic linker. So the engine's calls come here and are timed on their way.
extern "C" void glClear(GLbitfield what) { callDriver("glClear", what); }
extern "C" void glDrawArrays(GLenum mode, GLint first, GLsizei count) {
    callDriver("glDrawArrays", mode, first, count);
}
extern "C" void glDrawElements(GLenum mode, GLsizei count, GLenum type, const GLvoid* indices) {
    callDriver("glDrawElements", mode, count, type, indices);
}
extern "C" void glTexSubImage2D(GLenum target, GLint level, GLint x, GLint y, GLsizei width, GLsizei height,
                                GLenum format, GLenum type, const GLvoid* pixels) {
    callDriver("glTexSubImage2D", target, level, x, y, width, height, format, type, pixels);
}
extern "C" void glTexImage2D(GLenum target, GLint level, GLint inside, GLsizei width, GLsizei height,
                             GLint border, GLenum format, GLenum type, const GLvoid* pixels) {
    callDriver("glTexImage2D", target, level, inside, width, height, border, format, type, pixels);
}

/// What the host does last before a frame.
extern "C" int SDL_PollEvent(SDL_Event* event) {
    const auto next = reinterpret_cast<int (*)(SDL_Event*)>(dlsym(RTLD_NEXT, "SDL_PollEvent"));
    const int found = next(event);
    // Zero means that the queue is empty. Events found before that don't begin a frame.
    if (!found) Profiler::beginFrame();
    return found;
}

namespace {

// The swap that was there before. It is kept outside main because the function put in its place is
// a plain pointer and can't capture anything.
void (*showFrame)() = nullptr;

long countFiles() {
    using Files = std::filesystem::directory_iterator;
    // Includes the descriptor with which the folder itself is being read, one more each time, so
    // differences between evenings are not touched by it.
    return std::distance(Files("/proc/self/fd"), Files());
}

size_t memoryInKB() {
    const struct mallinfo2 memory = mallinfo2();
    // Large blocks are mapped on their own and missing from the first number, so both are needed.
    return (memory.uordblks + memory.hblkhd) / 1024;
}

/// What the game keeps in memory for the pictures that may be lost.
size_t memoryForBackgroundInKB() {
    const size_t before = memoryInKB();
    engine::Loop::shared().pause();
    const size_t paused = memoryInKB();
    engine::Loop::shared().resume();
    // Sizes are unsigned: should pausing free memory, say from 500 KB to 480, the answer is 0 and
    // not a huge number.
    return paused - std::min(before, paused);
}

struct Frame {
    double milliseconds;
    size_t number;
    std::string work;  // of the longest ones
};

class Frames {
public:
    // The time is stored first, so the size of the list is this frame's number, counted from 1 in
    // each evening. The profiler must end the frame before it is asked for its name.
    void add(double milliseconds) {
        all.push_back(milliseconds);
        Profiler::endFrame();
        // Names a frame only if it gets a place among the longest eight. If the shortest of eight
        // took 9.1 ms, a frame of 9.0 is passed over, and one of 9.5 comes in and pushes that one
        // out.
        const bool isLong = longest.size() < Named || milliseconds > longest.back().milliseconds;
        if (isLong) {
            longest.push_back({milliseconds, all.size(), profiler.nameFrame()});
            // Longest first: the test above relies on the last being the shortest, and the resize
            // cuts off the end.
            std::ranges::sort(longest, std::greater(), &Frame::milliseconds);
            longest.resize(std::min(longest.size(), Named));
        }
    }
    std::vector<double> takeAll() { return std::exchange(all, {}); }
    std::vector<Frame> takeLongest() { return std::exchange(longest, {}); }

private:
    static constexpr size_t Named = 8;
    std::vector<double> all;
    std::vector<Frame> longest;
    Profiler profiler;
};

void report(int evening, Frames& measured) {
    // Takes the times away, so the next evening starts with none. There must be at least one, for
    // the median and the worst are read by index.
    std::vector<double> frames = measured.takeAll();
    std::ranges::sort(frames);
    // Counts what is strictly above 8 ms; a frame of exactly 8 is left out.
    const auto heavy = frames.end() - std::ranges::upper_bound(frames, 8.);
    const auto& textures = engine::TextureStore::shared();
    std::printf(
        "%3d: %zu frames, median %.2f ms, worst %.2f ms, %ld over 8 ms; "
        "%zu KB in use, %zu KB more in the background, %d textures with %zu KB, %ld files\n",
        evening, frames.size(), frames[frames.size() / 2], frames.back(), long(heavy), memoryInKB(),
        memoryForBackgroundInKB(), textures.count(), textures.totalBytes() / 1024, countFiles());
    for (const Frame& frame : measured.takeLongest())
        std::printf("     %5.2f ms in frame %zu: %s\n", frame.milliseconds, frame.number, frame.work.c_str());
    // Lets the lines of an evening be read while the next one is played, even when the output goes
    // to a file.
    std::fflush(stdout);
}

}  // namespace

int main(int count, char** arguments) {
    const std::string here = std::filesystem::absolute("build/evenings");
    // With exec the server takes the place of the shell that popen starts, and no shell stays
    // between them.
    const std::string command =
        "exec /usr/bin/python3 playground/server.py " PACKAGE_DIR " --language en --shards " + here;
    FILE* const server = popen(command.c_str(), "r");
    int port = 0;
    // Waits until the server has written its port, so the game isn't started before that.
    if (!server || std::fscanf(server, "port %d", &port) != 1) {
        std::fputs("the server doesn't start\n", stderr);
        return 1;
    }

    // Has to be set before SDL opens its sound, and replaces any value from outside.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    desktop::Options options;
    options.offScreen = options.unseen = true;
    options.language = "en";
    options.packages = {here, PACKAGE_DIR};
    try {
        desktop::Evening evening(options, "build/pictures/evenings", false);
        Frames frames;
        evening.game().onFrame = [&](double milliseconds) {
            // Leaves the game's own share: the driver's time since the last frame and the time of
            // the profiler itself are taken off.
            frames.add(milliseconds - DriverTime::take() - Profiler::lookingTime());
        };
        // To be done once only. A second time the wrapper would be stored as the former swap and
        // would call itself without end.
        showFrame = std::exchange(engine::Loop::shared().swap, [] {
            const DriverTime time;
            showFrame();
        });
        // One evening if no number is given. Text that isn't a number counts as 0, and nothing is
        // played.
        for (int i = 1; i <= (count > 1 ? std::atoi(arguments[1]) : 1); ++i) {
            evening.play();
            report(i, frames);
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
