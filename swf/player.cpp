/*
 * Turns paths or bytes into movies, keeps them by name, and holds the process-wide hooks for
 * files, logging, drawing and time. A path goes through the opener to readMovie(), which reports a
 * MovieError and answers null, and from there to addMovie(), which stores the movie and links it
 * back to its player. The hooks are plain globals without a lock, so install them before other
 * threads start to read.
 */
#include "swf/player.h"

#include <chrono>
#include <random>

#include "engine/clock.h"
#include "swf/movie_reader.h"

namespace swf {

namespace {

FileOpener opener = nullptr;
Log logger;
bool verbose = false;
intrusive_ptr<RenderHandler> renderer;
uint32_t (*testClock)() = nullptr;

}  // namespace

Player::~Player() {
    // Movies are counted and may outlive the player; their plain back pointer must not.
    for (const auto& [name, movie] : movies) movie->player = nullptr;
}

Movie* Player::createMovie(const std::string& path) {
    const auto known = movies.find(path);
    if (known != movies.end()) return known->second.get();

    const auto file = engine::adopt(opener ? opener(path) : nullptr);
    if (!file) {
        report(path + ": can't be opened", true);
        return nullptr;
    }
    return createMovie(file.get(), path);
}

Movie* Player::createMovie(engine::Data* data, const std::string& name) {
    const auto known = movies.find(name);
    if (known != movies.end()) return known->second.get();
    if (!opener) {
        report("no file opener is registered", true);
        return nullptr;
    }
    // A failed read stores nothing, so the next call with this name tries again.
    return addMovie(readMovie(*data, name));
}

Movie* Player::addMovie(intrusive_ptr<Movie> movie) {
    if (!movie) return nullptr;
    movie->player = this;
    return (movies[movie->name] = std::move(movie)).get();
}

intrusive_ptr<Movie> readMovie(const engine::Data& data, const std::string& name) {
    try {
        return MovieReader::read(data, name);
    } catch (const MovieError& error) {
        report(name + ": " + error.what(), true);
        return nullptr;
    }
}

void setFileOpener(FileOpener function) { opener = function; }

void setLog(Log log) { logger = std::move(log); }

void report(const std::string& message, bool isError) {
    if (logger) logger(message, isError);
}

bool verboseParse() { return verbose; }
void setVerboseParse(bool on) { verbose = on; }

void setRenderHandler(intrusive_ptr<RenderHandler> handler) { renderer = std::move(handler); }
RenderHandler* renderHandler() { return renderer.get(); }

intrusive_ptr<Bitmap> createBitmap(engine::Picture* picture) {
    return engine::adopt(renderer ? renderer->createBitmap(picture) : new Bitmap);
}

intrusive_ptr<Bitmap> createEngineBitmap(const std::string& name, engine::Picture* picture) {
    return engine::adopt(renderer ? renderer->create_engine_bitmap(name, picture) : new Bitmap);
}

uint32_t ticks() {
    if (testClock) return testClock();
    const auto now = engine::Clock::now().time_since_epoch();
    // The cast keeps the low 32 bits: 4294967301 ms reads as 5. The unsigned difference of two
    // readings stays right across the wrap.
    return uint32_t(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
}

void setTicks(uint32_t (*clock)()) { testClock = clock; }

uint32_t random() {
    // Seeded once, at the first call; later calls go on in the same sequence.
    static std::mt19937 generator(uint32_t(engine::Clock::now().time_since_epoch().count()));
    return generator();
}

intrusive_ptr<Root> LoadFromData(Player* player, engine::Data* data, const std::string& name) {
    // With a name the player already knows, data is ignored and the earlier movie is used.
    Movie* movie = player->createMovie(data, name);
    const auto root = movie ? movie->createRoot() : nullptr;
    if (!root) {
        std::fprintf(stderr, "error: can't create movie instance\n");
        return nullptr;
    }
    if (verbose) {
        report("Playing " + name + ", swf version " + std::to_string(movie->version()), false);
    }
    return root;
}

}  // namespace swf
