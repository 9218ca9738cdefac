#include "engine/sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <array>
#include <atomic>
#include <boost/asio/post.hpp>
#include <boost/asio/thread_pool.hpp>

#include "engine/log.h"

namespace engine {

namespace {

// Tunes are numbered, so that the end of one isn't taken for the end of the next. 0 is none.
std::atomic<int> wantedTune = 0, playingTune = 0;

void forgetTune(int number) { wantedTune.compare_exchange_strong(number, 0); }

SDL_RWops* open(const Data& data) { return SDL_RWFromConstMem(data.bytes(), static_cast<int>(data.size())); }

struct Free {
    void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
    void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
};

}  // namespace

/// The device and what plays on it. Everything but its construction and its end runs on its own thread.
class Sound::Mixer {
public:
    ~Mixer() {
        thread.stop();
        thread.join();
        if (!ready) return;
        stopMusic();
        stopEffects();
        for (auto& effect : effects) effect.reset();
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    template <class Task>
    void post(Task task) {
        boost::asio::post(thread, std::move(task));
    }

    void playMusic(const Source& source, bool loop, int number) {
        stopMusic();
        const auto data = isOpen() ? source() : nullptr;
        if (data) music.reset(Mix_LoadMUS_RW(open(*data), 1));
        if (!music) return forgetTune(number);
        musicData = data;
        playingTune = number;
        if (Mix_PlayMusic(music.get(), loop ? -1 : 0) != 0) forgetTune(number);
    }

    void stopMusic() {
        if (ready) Mix_HaltMusic();
        music.reset();
        musicData.reset();
    }

    void playEffect(const Source& source) {
        const auto data = isOpen() ? source() : nullptr;
        if (!data) return;
        for (int i = 0; i < Channels; ++i) {
            if (!Mix_Playing(i)) effects[i].reset();
        }
        std::unique_ptr<Mix_Chunk, Free> effect(Mix_LoadWAV_RW(open(*data), 1));
        const int channel = effect ? Mix_PlayChannel(-1, effect.get(), 0) : -1;
        if (channel >= 0) effects[channel] = std::move(effect);
    }

    void stopEffects() {
        if (ready) Mix_HaltChannel(-1);
    }

    void pause(bool on) {
        if (!ready) return;
        on ? Mix_PauseMusic() : Mix_ResumeMusic();
        on ? Mix_Pause(-1) : Mix_Resume(-1);
    }

private:
    bool isOpen() {
        if (ready || failed) return ready;
        ready = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0;
        failed = !ready;
        if (failed) {
            log("no sound: %s", SDL_GetError());
            return false;
        }
        Mix_AllocateChannels(Channels);
        Mix_HookMusicFinished([] { forgetTune(playingTune); });
        return true;
    }

    static constexpr int Channels = 16;
    bool ready = false, failed = false;
    intrusive_ptr<Data> musicData;  // read while it plays
    std::unique_ptr<Mix_Music, Free> music;
    std::array<std::unique_ptr<Mix_Chunk, Free>, Channels> effects;
    boost::asio::thread_pool thread{1};
};

Sound::Sound() = default;
Sound::~Sound() = default;

Sound& Sound::shared() {
    static Sound sound;
    return sound;
}

void Sound::playMusic(const std::string& path, bool loop) {
    startMusic([path] { return adopt(Data::fromFile(path)); }, loop);
}

void Sound::playMusic(Data* data, bool loop) {
    startMusic([data = intrusive_ptr<Data>(data)] { return data; }, loop);
}

void Sound::playEffect(const std::string& path) {
    startEffect([path] { return adopt(Data::fromFile(path)); });
}

void Sound::playEffect(Data* data) {
    startEffect([data = intrusive_ptr<Data>(data)] { return data; });
}

void Sound::startMusic(Source source, bool loop) {
    if (!mixer) mixer = std::make_unique<Mixer>();
    const int number = wantedTune = ++tunes;
    mixer->post([mixer = mixer.get(), source = std::move(source), loop, number] {
        mixer->playMusic(source, loop, number);
    });
}

void Sound::startEffect(Source source) {
    if (!mixer) mixer = std::make_unique<Mixer>();
    mixer->post([mixer = mixer.get(), source = std::move(source)] { mixer->playEffect(source); });
}

void Sound::stopMusic() {
    wantedTune = 0;
    if (mixer) mixer->post([mixer = mixer.get()] { mixer->stopMusic(); });
}

bool Sound::isMusicPlaying() const { return wantedTune != 0; }

void Sound::stopEffects() {
    if (mixer) mixer->post([mixer = mixer.get()] { mixer->stopEffects(); });
}

void Sound::pause() {
    if (mixer) mixer->post([mixer = mixer.get()] { mixer->pause(true); });
}

void Sound::resume() {
    if (mixer) mixer->post([mixer = mixer.get()] { mixer->pause(false); });
}

void Sound::close() {
    wantedTune = 0;
    mixer.reset();
}

}  // namespace engine
