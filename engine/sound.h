#pragma once

#include <string>

#include "engine/data.h"

namespace engine {

/// A missing file or device is silence, never an error. Data is kept while it plays.
class Sound {
public:
    static Sound& shared();

    void playMusic(const std::string& path, bool loop);
    void playMusic(Data* data, bool loop);
    void stopMusic();
    /// False once a tune has ended.
    bool isMusicPlaying() const;
    void playEffect(const std::string& path);
    void playEffect(Data* data);
    void stopEffects();

    /// Follows the application into the background and back.
    void pause();
    void resume();
    /// Frees the device; the next sound opens it again.
    void close();

private:
    bool open();
    bool ready = false, failed = false;
};

}  // namespace engine
