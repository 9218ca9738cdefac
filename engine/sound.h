#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/data.h"

namespace engine {

/// A missing file or device is silence, never an error. Data is kept while it plays. Sounds are read and
/// unpacked on a thread of their own, in the order of the calls: no frame waits for them.
class Sound {
public:
    static Sound& shared();

    void playMusic(const std::string& path, bool loop);
    void playMusic(Data* data, bool loop);
    void stopMusic();
    /// True from the call on, false once a tune has ended.
    bool isMusicPlaying() const;
    void playEffect(const std::string& path);
    void playEffect(Data* data);
    void stopEffects();

    /// Follows the application into the background and back.
    void pause();
    void resume();
    /// Falls silent and frees the device; the next sound opens it again. To be called before SDL ends.
    void close();

private:
    class Mixer;
    using Source = std::function<intrusive_ptr<Data>()>;

    Sound();
    ~Sound();
    void startMusic(Source source, bool loop);
    void startEffect(Source source);

    std::unique_ptr<Mixer> mixer;
    int tunes = 0;
};

}  // namespace engine
