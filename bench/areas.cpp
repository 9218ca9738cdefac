// Opening an area: its ground, 20 things and 7 beasts come from the cache at once. What the longest frame
// costs on the processor until all can be seen, while the worker reads the movies. A driver that draws in
// software spends nearly all of it on fresh memory for the textures.

#include <benchmark/benchmark.h>

#include <filesystem>
#include <thread>

#include "desktop/host.h"
#include "desktop/window.h"
#include "engine/screen.h"
#include "game/assets/swf/animations_manager.h"
#include "game/core/background_tasks.h"

using namespace engine;

namespace {

std::map<std::string, intrusive_ptr<Data>> readMovies(const std::string& ground) {
    const std::string folder = PACKAGE_DIR "/downloads/movies/";
    std::map<std::string, intrusive_ptr<Data>> files;
    const auto add = [&](const std::string& path) { files[path] = adopt(Data::fromFile(path)); };
    add(folder + "areas/" + ground);
    for (const char* kind : {"bots", "objects"}) {
        for (const auto& file : std::filesystem::directory_iterator(folder + kind)) add(file.path());
    }
    return files;
}

void openArea(benchmark::State& state, const std::string& ground) {
    static desktop::Window window(1024, 768, true);
    Screen::shared().open(window.width(), window.height());
    const auto files = readMovies(ground);
    double longest = 0;
    const auto frame = [&](auto work) {
        const double begin = desktop::processorTime();
        work();
        longest = std::max(longest, desktop::processorTime() - begin);
    };
    for (auto _ : state) {
        const Pool pool;
        std::vector<intrusive_ptr<TSWFDefinition>> movies;
        frame([&] {
            for (const auto& [name, data] : files)
                movies.push_back(TAnimationsManager::GetSharedInstance()->AddDefinition(data.get(), name));
        });
        for (size_t ready = 0; ready < movies.size();) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            frame([&] {
                BackgroundTasks::sharedInstance()->update(0);
                for (ready = 0; ready < movies.size() && movies[ready]->IsLoaded(); ++ready)
                    movies[ready]->PrepareTextures(false, false);
            });
        }
        movies.clear();
        TAnimationsManager::ResetSharedInstance();
    }
    state.counters["longest frame, ms"] = longest;
}

}  // namespace

BENCHMARK_CAPTURE(openArea, town, "rowanford.swf")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(openArea, moor, "moor.swf")->Unit(benchmark::kMillisecond);
