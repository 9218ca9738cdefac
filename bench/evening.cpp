// Evenings of play, one after the other in one process: what a frame costs the game's thread, and what is left
// behind. bench_evening [EVENINGS]

#include <malloc.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <iterator>
#include <stdexcept>
#include <vector>

#include "desktop/evening.h"
#include "engine/texture.h"

namespace {

long countFiles() {
    using Files = std::filesystem::directory_iterator;
    return std::distance(Files("/proc/self/fd"), Files());
}

void report(int evening, std::vector<double>& frames) {
    std::ranges::sort(frames);
    const auto share = [&](double part) { return frames[size_t(part * double(frames.size() - 1))]; };
    const struct mallinfo2 memory = mallinfo2();
    const auto& textures = engine::TextureStore::shared();
    std::printf("%3d: %zu frames, median %.2f ms, 99.9 %% under %.2f ms, worst %.2f ms; "
                "%zu KB in use, %d textures with %zu KB, %ld files\n",
                evening, frames.size(), share(0.5), share(0.999), frames.back(),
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
    if (!server || std::fscanf(server, "port %d", &port) != 1) return std::puts("the server doesn't start"), 1;

    setenv("SDL_AUDIODRIVER", "dummy", 1);
    desktop::Options options;
    options.offScreen = true;
    options.language = "en";
    options.packages = {here, PACKAGE_DIR};
    try {
        desktop::Evening evening(options, "build/pictures/evenings", false);
        std::vector<double> frames;
        evening.game().onFrame = [&](double milliseconds) { frames.push_back(milliseconds); };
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
