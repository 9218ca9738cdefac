/*
 * Loads numbered pictures from a bundle and shows them one after another in a sprite. Sprites with
 * the same bundle share one Video through a map of plain pointers, while each sprite keeps its own
 * state, time and counter. update drives everything: it drops a failed video, waits out the delay,
 * advances the counter and sets the picture. Call playVideo after loadVideoExt, since changing the
 * video stops the playback and clears the delay.
 */
#include "game/assets/figures/video_sprite.h"

#include <map>
#include <vector>

#include "game/assets/figures/bundle.h"
#include "game/assets/resources/file_request.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/format.h"

using engine::AtlasFrame;
using engine::intrusive_ptr;
using engine::Point;

/// The pictures of a video. All sprites that show it share them; they go with the last one.
class VideoSprite::Video : public engine::Object {
public:
    // The map doesn't keep a video alive; the sprites' references do. A failed video has left the
    // map, so the next call loads anew.
    static intrusive_ptr<Video> load(const std::string& bundle) {
        Video*& known = living()[bundle];
        if (known) return known;
        const auto video = engine::adopt(new Video(bundle));
        known = video.get();
        return video;
    }
    ~Video() override { forget(); }

    const std::string& getName() const { return name; }
    bool isLoaded() const { return !pictures.empty(); }
    bool hasFailed() const { return failed; }
    const Point& getOffset() const { return offset; }
    AtlasFrame* getPicture(int index) const {
        return index < static_cast<int>(pictures.size()) ? pictures[index].get() : nullptr;
    }

private:
    explicit Video(const std::string& name) : name(name) {
        file.ask(name, [this](engine::Data* data, bool) {
            if (!data) return fail();
            unpackBundle(data,
                         [self = intrusive_ptr<Video>(this)](const Bundle& bundle) { self->accept(bundle); });
        });
    }

    static std::map<std::string, Video*>& living() {
        // Never destroyed, so a video that dies while the program ends can still remove its entry.
        static auto& videos = *new std::map<std::string, Video*>;
        return videos;
    }
    void forget() {
        const auto entry = living().find(name);
        // After a failure a newer video may stand under this name, and the old one's destructor
        // must leave it there.
        if (entry != living().end() && entry->second == this) living().erase(entry);
    }

    void accept(const Bundle& bundle) {
        // "static/fire_flv.tar" gives the title "fire" and the pictures "fire0001.png",
        // "fire0002.png" and so on. Without a slash rfind returns npos, and adding 1 makes begin
        // 0.
        const size_t end = name.rfind("_flv.tar"), begin = name.rfind('/', end) + 1;
        const std::string title = end == std::string::npos ? "" : name.substr(begin, end - begin);
        offset = bundle.offset;
        while (true) {
            const auto picture =
                bundle.pictures.find(Vesko::format("%s%04i.png", title, pictures.size() + 1));
            // The first missing number ends the video, even if later ones exist.
            if (picture == bundle.pictures.end()) break;
            pictures.push_back(picture->second);
        }
        failed = pictures.empty();
        if (!failed) return;
        ResourceManager::sharedInstance()->removeDamagedFile(name);
        fail();
    }
    /// Who asks for it again starts anew.
    void fail() {
        failed = true;
        file.forget();
        forget();
    }

    const std::string name;
    FileRequest file;
    std::vector<intrusive_ptr<AtlasFrame>> pictures;
    Point offset;
    bool failed = false;
};

VideoSprite::VideoSprite() { setIsVisible(false); }
VideoSprite::~VideoSprite() = default;

void VideoSprite::loadVideoExt(const std::string& bundle) {
    if (video && video->getName() == bundle && !video->hasFailed()) return;
    const auto next = Video::load(bundle);
    // Also stops the playback and sets the delay to 0.
    freeVideo();
    video = next;
    setOriginPosition(origin);
}

void VideoSprite::freeVideo() {
    stopVideo();
    startDelay = 0;
    video = nullptr;
    setTexture(nullptr);
}

// Leaves elapsed and counter alone, so a paused video goes on where it was.
void VideoSprite::playVideo(bool again, float delay) {
    loop = again;
    startDelay = delay;
    state = Playing;
}

void VideoSprite::pauseVideo() {
    if (state == Playing) state = Paused;
}

void VideoSprite::stopVideo() {
    state = Stopped;
    setIsVisible(false);
    elapsed = 0;
    counter = 0;
}

void VideoSprite::setFrameRate(float fps) { frameDuration = fps > 0 ? 1 / fps : 0; }

void VideoSprite::setOriginPosition(const Point& point) {
    origin = point;
    setPosition(video ? origin + video->getOffset() : origin);
}

bool VideoSprite::setVideoFrame(int index) {
    // Needs a video; update calls this only once one is loaded.
    AtlasFrame* const picture = video->getPicture(index);
    if (picture) setFrame(picture);
    setIsVisible(picture != nullptr);
    return picture;
}

void VideoSprite::update(float dt) {
    // Frees the sprite's reference and stops it, so the owner no longer sees it as playing.
    if (video && video->hasFailed()) freeVideo();
    if (startDelay > 0) {
        startDelay = std::max(startDelay - dt, 0.f);
        // The update that uses up the delay shows nothing yet; playing begins with the next one.
        return;
    }
    const bool isLoaded = video && video->isLoaded();
    if (state != Playing || (startDelay < 0 && !isLoaded)) return;
    elapsed += dt;
    if (elapsed < frameDuration) return;
    // Takes off one duration and keeps the surplus: at 24 pictures a second, three updates of
    // 0.016 s make 0.048, and about 0.006 carries over. An update advances by one picture at most.
    elapsed -= frameDuration;
    ++counter;
    // Without a negative delay the counter runs on while the video loads, and the pictures missed
    // are skipped.
    if (!isLoaded) return;

    // The offset is known only when the bundle has come, after loadVideoExt set the position.
    setOriginPosition(origin);
    if (setVideoFrame(counter)) return;
    if (!loop) return stopVideo();
    counter = 0;
    setVideoFrame(0);
}
