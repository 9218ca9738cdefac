/*
 * Plays generated MP3 data on SDL's dummy driver, which needs no device, and watches in real time
 * when music ends and when its data is released. SDL reads the driver's name when audio opens, so
 * the fixture sets it before a test plays anything and closes the shared Sound afterwards.
 */
#include "engine/sound.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

using namespace engine;
using namespace std::chrono_literals;

namespace {

/// Silence, as an MP3 of 26 ms a frame.
intrusive_ptr<Data> tune(int frames) {
    // 144 * 32000 / 44100 is 104 bytes a frame; those behind the 4-byte header stay zero.
    std::vector<uint8_t> bytes(frames * 104);
    for (int i = 0; i < frames; ++i) {
        const uint8_t head[] = {0xff, 0xfb, 0x10, 0xc0};  // 32 kbit/s, 44100 Hz, mono
        std::copy(std::begin(head), std::end(head), &bytes[i * 104]);
    }
    return adopt(new Data(std::move(bytes)));
}

template <class Condition>
bool soon(Condition condition) {
    for (int i = 0; i < 500 && !condition(); ++i) std::this_thread::sleep_for(10ms);
    return condition();
}

class SoundTest : public testing::Test {
protected:
    void SetUp() override { setenv("SDL_AUDIODRIVER", "dummy", 1); }
    void TearDown() override { sound.close(); }
    Sound& sound = Sound::shared();
};

}  // namespace

TEST_F(SoundTest, KeepsDataWhileItPlaysAndKnowsWhenATuneHasEnded) {
    const auto data = tune(10);
    sound.playMusic(data.get(), false);
    EXPECT_TRUE(sound.isMusicPlaying());
    EXPECT_GT(data->references(), 1);
    EXPECT_TRUE(soon([&] { return !sound.isMusicPlaying(); }));

    sound.playMusic(data.get(), true);
    std::this_thread::sleep_for(600ms);
    EXPECT_TRUE(sound.isMusicPlaying()) << "a loop goes on after its 260 ms";
    sound.stopMusic();
    EXPECT_FALSE(sound.isMusicPlaying());
    // The reference may go a little after stopMusic() returns, hence the polling.
    EXPECT_TRUE(soon([&] { return data->references() == 1; }));
}

TEST_F(SoundTest, TheEndOfATuneIsNotTakenForTheEndOfTheNext) {
    const auto first = tune(2), second = tune(400);
    sound.playMusic(first.get(), false);
    // The first tune lasts 52 ms, so it is replaced while still playing, and the 300 ms after that
    // cover the moment when it would have ended.
    std::this_thread::sleep_for(20ms);
    sound.playMusic(second.get(), false);
    std::this_thread::sleep_for(300ms);
    EXPECT_TRUE(sound.isMusicPlaying());
}

TEST_F(SoundTest, WhatCantBePlayedIsSilence) {
    const auto noise = adopt(new Data(std::string("not a sound")));
    sound.playEffect("static/no/such/file.mp3");
    sound.playEffect(noise.get());
    sound.playEffect(nullptr);
    sound.playMusic(noise.get(), true);
    EXPECT_TRUE(soon([&] { return !sound.isMusicPlaying(); }));
    for (int i = 0; i < 40; ++i) sound.playEffect(tune(20).get());  // more than there are channels
    sound.stopEffects();
    sound.close();

    // Takes effect only because of the close() above: the next sound opens audio again, now under
    // this name, and fails.
    setenv("SDL_AUDIODRIVER", "no such device", 1);
    sound.playEffect(tune(10).get());
    sound.playMusic(tune(10).get(), true);
    EXPECT_TRUE(soon([&] { return !sound.isMusicPlaying(); }));
}
