#pragma once

#include <string>

#include "engine/sprite.h"

/// Plays a short video: the numbered pictures of a bundle "..._flv.tar". Invisible while it doesn't play.
class VideoSprite : public engine::Sprite {
public:
    static VideoSprite* videoSprite() { return engine::create<VideoSprite>(); }
    VideoSprite();
    ~VideoSprite() override;

    /// Replaces another video; the same one goes on.
    virtual void loadVideoExt(const std::string& bundle);
    void freeVideo();

    /// Starts after this many seconds, whether the video has come or not. A negative delay waits for it.
    void playVideo(bool loop, float startDelay);
    void pauseVideo();
    /// Back to the beginning.
    void stopVideo();
    bool isVideoPlaying() const { return state == Playing; }
    bool isVideoPaused() const { return state == Paused; }
    bool isVideoStopped() const { return state == Stopped; }

    /// In pictures a second; 0: one with each update.
    virtual void setFrameRate(float fps);
    /// The video may lie beside this point: it knows by itself how far.
    void setOriginPosition(const engine::Point& point);

    /// Called by the owner in every frame.
    void update(float dt) override;

private:
    class Video;
    enum State { Stopped, Playing, Paused };

    /// False, and invisible, when there is no such picture.
    bool setVideoFrame(int index);

    engine::intrusive_ptr<Video> video;
    State state = Stopped;
    engine::Point origin;
    float frameDuration = 1 / 24.f, elapsed = 0, startDelay = 0;
    int counter = 0;
    bool loop = false;
};
