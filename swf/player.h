#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/containers.h"
#include "engine/data.h"
#include "swf/character.h"

namespace swf {

class Movie;
class Player;

/// One running instance of a movie. Its sprite is the movie's main timeline.
class Root : public engine::Object {
public:
    ~Root() override;

    Movie* movie() const { return source.get(); }
    SpriteInstance* sprite() const { return timeline.get(); }

    void setFrameRate(float framesPerSecond) { frameRate = framesPerSecond; }
    /// 0: no background is drawn.
    void setBackgroundAlpha(float alpha);
    /// loop false: every timeline stops on its last frame.
    void advance(float seconds, bool loop = true);
    /// Draws with the installed render handler; nothing without one.
    void display();

private:
    friend class Movie;
    explicit Root(Movie* movie);

    intrusive_ptr<Movie> source;
    intrusive_ptr<SpriteInstance> timeline;
    float frameRate, waited = 0;
    engine::Rgba background;
};

/// A parsed file. Parsing ends before anyone sees the movie.
class Movie : public engine::Object {
public:
    struct BitmapEntry {
        int id;
        intrusive_ptr<Bitmap> bitmap;
    };
    using Exports = std::vector<std::pair<std::string, int>>;

    bool isPrepared() const { return prepared; }
    /// In pixels.
    int width() const { return int(stage.width() / TwipsPerPixel); }
    int height() const { return int(stage.height() / TwipsPerPixel); }
    const Box& stageBox() const { return stage; }
    int version() const { return fileVersion; }
    float frameRate() const { return framesPerSecond; }
    SpriteDefinition* timeline() const { return mainTimeline.get(); }

    intrusive_ptr<Root> createRoot();

    /// Names and character ids in the file's order.
    const Exports& exports() const { return exported; }
    /// The character id; -1 when nothing is exported under exactly this name.
    int findExport(const std::string& name) const;
    /// Null when there is none that can be drawn.
    Definition* character(int id) const;
    /// In the file's order.
    const std::vector<BitmapEntry>& bitmaps() const { return pictures; }
    /// What the texture of a bitmap is called: "bot_12" for character 12 of "mobs/bot.swf?ux=3".
    std::string textureName(int id) const;

    /// Once; later calls do nothing.
    void PrepareTextures(engine::Array* textures, bool skipOdd, bool dubFirst);

private:
    friend class MovieReader;
    friend class Player;
    friend class Root;
    explicit Movie(std::string name) : name(std::move(name)) {}

    /// Cleared when the player goes.
    Player* player = nullptr;
    std::string name;
    Box stage;
    float framesPerSecond = 0;
    int fileVersion = 0;
    bool prepared = false;
    engine::Rgba background;
    std::map<int, intrusive_ptr<Definition>> characters;
    intrusive_ptr<SpriteDefinition> mainTimeline;
    Exports exported;
    std::vector<BitmapEntry> pictures;
};

/// Reads movies and keeps them by name.
class Player : public engine::Object {
public:
    Player() = default;
    ~Player() override;

    /// On: advance() runs all frames that are due, not just one.
    void forceRealtime(bool on) { realtime = on; }
    bool isRealtime() const { return realtime; }

    /// The current one of the instances, or null.
    Root* root() const { return current; }
    void setRoot(Root* root) { current = root; }

    /// A known one, or else through the file opener. Null when it can't be read or isn't a movie.
    Movie* createMovie(const std::string& path);
    Movie* createMovie(engine::Data* data, const std::string& name);
    /// Keeps a movie that readMovie() has read.
    Movie* addMovie(intrusive_ptr<Movie> movie);

private:
    std::map<std::string, intrusive_ptr<Movie>> movies;
    /// Cleared when the root goes.
    Root* current = nullptr;
    bool realtime = false;
};

/// Null when the bytes aren't a movie. Safe on workers, if the render handler's bitmaps are.
intrusive_ptr<Movie> readMovie(const engine::Data& data, const std::string& name);

/// The caller owns the result; null when the path can't be read.
using File = engine::Data;
using FileOpener = File* (*)(const std::string& path);
void setFileOpener(FileOpener opener);

using Log = std::function<void(const std::string& message, bool isError)>;
void setLog(Log log);
/// Hands a line to the log, if there is one.
void report(const std::string& message, bool isError);
/// On: the log also tells what a movie holds.
bool verboseParse();
void setVerboseParse(bool on);

void setRenderHandler(intrusive_ptr<RenderHandler> handler);
RenderHandler* renderHandler();

/// Made by the render handler; without one an empty placeholder.
intrusive_ptr<Bitmap> createBitmap(engine::Picture* picture);
intrusive_ptr<Bitmap> createEngineBitmap(const std::string& name, engine::Picture* picture);

/// Milliseconds; starts again from 0 after 2^32.
uint32_t ticks();
/// Replaces the clock until it is set to null: for tests.
void setTicks(uint32_t (*clock)());
uint32_t random();

/// A movie from memory and its first instance; null when there is none.
intrusive_ptr<Root> LoadFromData(Player* player, engine::Data* data, const std::string& name);

}  // namespace swf
