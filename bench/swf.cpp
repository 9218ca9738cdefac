// A busy area: creatures, villagers and things, 60 movies that all move. What a frame of them costs on the
// processor before the driver draws it: everything is clipped away.

#include <benchmark/benchmark.h>

#include <filesystem>

#include "desktop/window.h"
#include "engine/loop.h"
#include "engine/screen.h"
#include "game/assets/swf/animations_manager.h"
#include "game/assets/swf/swf_player.h"

using namespace engine;

namespace {

uint32_t now = 0;

std::vector<TSWFDefinition*> loadMovies() {
    std::vector<TSWFDefinition*> movies;
    for (const char* folder : {"bots", "objects"}) {
        for (const auto& file :
             std::filesystem::directory_iterator(PACKAGE_DIR "/downloads/movies/" + std::string(folder))) {
            auto* movie = TAnimationsManager::GetSharedInstance()->AddDefinition(file.path());
            movie->PrepareTextures(false, false);
            movies.push_back(movie);
        }
    }
    return movies;
}

class Area {
public:
    explicit Area(int count) {
        static desktop::Window window(1024, 768, true);
        Screen::shared().open(window.width(), window.height());
        swf::setTicks([] { return now; });
        const Pool pool;
        const auto movies = loadMovies();
        for (int i = 0; i < count; ++i) {
            TSWFDefinition* movie = movies[i % movies.size()];
            const bool isBot = movie->GetMovie()->findExport("Bot") >= 0;
            auto* player = isBot ? TSWFPlayer::swfPlayer(movie, "Bot", "movedown", "")
                                 : TSWFPlayer::swfPlayer(movie, "object", "obj", "");
            player->setPosition({float(2000 + i * 10), 300});
            player->update(1);
            player->Play("", true, true);
            ground->addChild(player);
        }
    }
    ~Area() {
        ground->removeAllChildren();
        TAnimationsManager::ResetSharedInstance();
    }
    void frame() {
        now += 17;
        ground->visit();
    }

private:
    const intrusive_ptr<Node> ground = adopt(new Node);
};

void playMovies(benchmark::State& state) {
    Area area(state.range(0));
    for (auto _ : state) area.frame();
}

}  // namespace

BENCHMARK(playMovies)->Arg(60)->Arg(240)->Unit(benchmark::kMicrosecond);
