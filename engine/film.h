#pragma once

#include <condition_variable>
#include <deque>
#include <future>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/sprite.h"

namespace engine {

/// Decodes a film on a thread of its own, without its sound, and begins anew when it ends.
class FilmReader {
public:
    struct Picture {
        double time = 0;  // in seconds; goes on when the film begins anew
        int width = 0, height = 0;
        std::vector<uint8_t> rgba;
    };

    explicit FilmReader(const std::string& path);
    /// Waits for the picture that is being decoded.
    ~FilmReader();
    FilmReader(const FilmReader&) = delete;
    FilmReader& operator=(const FilmReader&) = delete;

    /// The latest picture that is due, in place of an earlier one. False when there is no new one.
    bool take(double time, Picture& picture);

private:
    void run(const std::string& path);
    /// Waits for room, and leaves a picture that was shown already: its memory serves again. False when
    /// nobody wants more.
    bool add(Picture& picture);

    std::mutex mutex;
    std::condition_variable roomLeft;
    std::deque<Picture> waiting;
    std::vector<Picture> shown;
    bool stopped = false;
    std::thread thread;
};

/// A film that fills the window; what doesn't fit is cut. A still picture stands in until it begins, and for
/// good when it can't be played.
class Film : public Sprite {
public:
    Film(const std::string& path, const std::string& still);
    void update(float dt) override;
    /// When the film is over: the reader's end takes too long for a frame.
    std::unique_ptr<FilmReader> takeReader() { return std::move(reader); }

private:
    void showStill();
    void fillWindow(Texture* texture);

    std::unique_ptr<FilmReader> reader;
    FilmReader::Picture picture;
    double time = 0;
    const intrusive_ptr<Texture> screen = adopt(new Texture);
    const std::string stillPath;
    std::future<intrusive_ptr<Data>> still;  // until it is shown
};

}  // namespace engine
