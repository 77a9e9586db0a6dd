/*
 * Plays short generated tones through the real mixer and checks both what Sound reports and what
 * can be heard. CheckOutput sees each mixed buffer and sets two shared variables, on which
 * WaitForSilence and WaitForSound rely. The suite prepares its clips once, while each test begins
 * and ends with full volumes. Advance moves the game's time, which drives fades and the limit of
 * one sound per step, whereas WaitUntil waits for the mixer.
 */
#include <SDL2/SDL_mixer.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <cstdint>
#include <filesystem>
#include <fstream>
#include <functional>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>
#include <vector>

#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/scene/FieldList.h"
#include "platform/sound/Sound.h"
#include "platform/sound/SoundSource.h"
#include "support/EmptyStage.h"
#include "support/TempFolder.h"
#include "support/WaitUntil.h"

namespace fs = std::filesystem;
using Names = std::vector<std::string>;

namespace {
constexpr int AllChannels = -1, OnlyQuery = -1;  // arguments of Mix_HaltChannel and Mix_VolumeMusic

// Atomic, because the mixer calls CheckOutput on its audio thread while the tests read and reset
// these variables.
std::atomic<int> silentBuffers;  // how many consecutive buffers from the mixer were silent
std::atomic<bool> wasHeard;

// The sign of the wave changes every 50 samples, so a period has 100 samples and the tone is 441
// Hz. A length of 0.1 s gives 4410 samples or 8820 bytes. The numbers are written as they are in
// memory, which fits the format only on a little-endian machine.
void WriteTone(const fs::path& path, double seconds) {  // a mono WAV file
    auto samples = static_cast<uint32_t>(44100 * seconds);
    std::vector<int16_t> wave(samples);
    for (size_t i = 0; i < wave.size(); ++i) wave[i] = i / 50 % 2 ? 8000 : -8000;
    // The 36 bytes are "WAVE" (4), the format chunk with its header (24) and the header of the
    // data chunk (8). The 8 bytes of "RIFF" and the size itself don't count.
    uint32_t dataSize = samples * 2, riffSize = dataSize + 36;
    // Some numbers pack two 16-bit fields. In order: size of this chunk; PCM and 1 channel; samples per second;
    // bytes per second; 2 bytes and 16 bits per sample.
    const uint32_t format[] = {16, 1 | 1 << 16, 44100, 88200, 2 | 16 << 16};
    fs::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    auto put = [&](const void* data, size_t size) {
        file.write(static_cast<const char*>(data), static_cast<long>(size));
    };
    put("RIFF", 4);
    put(&riffSize, 4);
    put("WAVEfmt ", 8);
    put(format, sizeof format);
    put("data", 4);
    put(&dataSize, 4);
    put(wave.data(), dataSize);
}

// Silence means that all bytes are 0, as in signed sample formats. One other byte ends the run of
// silent buffers, while `wasHeard` stays true until WaitForSound resets it.
void CheckOutput(void*, uint8_t* stream, int length) {  // called by the mixer for each buffer
    bool isSilent = std::all_of(stream, stream + length, [](uint8_t byte) { return byte == 0; });
    silentBuffers = isSilent ? silentBuffers + 1 : 0;
    wasHeard = wasHeard || !isSilent;
}

class SoundTest : public EmptyStage {
  protected:
    static void SetUpTestSuite() {
        // Static, so that the folder isn't destroyed when this function returns, while the tests
        // still use its clips.
        static const TempFolder folder;
        for (const char* name : {"pan/hiss", "pan/ping", "pan/tap", "pan/tap.2", "song/slow", "song/quick"})
            WriteTone(folder / (std::string(name) + ".wav"), 0.1);
        // Has to follow the loop above, because WriteTone creates the folder "song" and copy_file
        // doesn't create folders.
        fs::copy_file(TheDevice().AssetFolder() / "sounds/music/map.ogg", folder / "song/long.ogg",
                      fs::copy_options::overwrite_existing);
        // The song "long" consists of phrases of half a second.
        std::ofstream(folder / "slots.json")
            << R"({"lists": {"Pans": ["", "pan/hiss"]}, "phrases": {"song/long": 0.5}})";
        TheSound().AddClips(folder.path);
        // Earlier tests may have left sounds playing, or the game in the background.
        TheSound().StopMusic();
        Mix_HaltMusic();
        Mix_HaltChannel(AllChannels);
        TheSound().SetAllPaused(false);
        Mix_SetPostMix(CheckOutput, nullptr);
    }
    static void TearDownTestSuite() { Mix_SetPostMix(nullptr, nullptr); }

    SoundTest() {
        Unmute();
        // Discards the names of clips that were played before this test, so that later checks see
        // only its own.
        sound.TakePlayedClips();
    }
    ~SoundTest() override {
        sound.StopMusic();
        sound.SetAllPaused(false);
        Unmute();
    }
    void Unmute() {  // 0 decibels is full volume, -80 is silence
        for (const char* group : {"Master", "MusicVol", "SoundVol", "LoopVol"}) sound.SetVolume(group, 0);
    }
    static bool WaitForSilence() {
        // Starts counting anew and needs three silent buffers in a row, so that a short gap
        // between sounds isn't taken for silence.
        silentBuffers = 0;
        return WaitUntil([] { return silentBuffers > 2; });
    }
    static bool WaitForSound() {
        wasHeard = false;
        return WaitUntil([] { return wasHeard.load(); });
    }
    Sound& sound = TheSound();
};
}

// A clip that is requested twice in one step plays only once.
TEST_F(SoundTest, SoundsPlayOncePerStep) {
    sound.PlayOnce("pan/hiss");
    sound.PlayOnce("pan/ping");
    sound.PlayOnce("pan/hiss");
    Advance(StepSeconds);
    sound.PlayOnce("pan/hiss");
    EXPECT_EQ(sound.TakePlayedClips(), (Names{"pan/hiss", "pan/ping", "pan/hiss"}));
}

TEST_F(SoundTest, MissingClipsAreLoggedWithTheClosestName) {
    EXPECT_FALSE(sound.HasClip("pan/his"));
    sound.PlayOnce("pan/his");
    sound.SetMusic("song/slw");
    EXPECT_EQ(TakeLoggedErrors(), (Names{"no sound pan/his; the nearest is pan/hiss",
                                         "no sound song/slw; the nearest is song/slow"}));
}

TEST_F(SoundTest, ClipsCanHaveLists) { EXPECT_EQ(sound.ClipList("Pans"), (Names{"", "pan/hiss"})); }

TEST_F(SoundTest, MusicPlaysPausesAndEnds) {
    // SetMusic only selects the song. It starts with PlayMusic, and selecting another one stops
    // it.
    sound.SetMusic("song/slow");
    EXPECT_FALSE(sound.IsMusicPlaying());
    sound.PlayMusic();
    sound.SetMusic("song/slow");
    sound.PlayMusic();
    EXPECT_TRUE(sound.IsMusicPlaying());
    EXPECT_EQ(sound.TakePlayedClips(), Names{"song/slow"})
        << "setting the same music again should not restart it";

    sound.SetMusicPaused(true);
    sound.SetAllPaused(true);
    sound.SetAllPaused(false);  // music that was paused before stays paused
    EXPECT_FALSE(sound.IsMusicPlaying());
    EXPECT_TRUE(WaitForSilence());
    sound.PlayMusic();
    EXPECT_TRUE(sound.IsMusicPlaying());
    EXPECT_TRUE(WaitForSound());

    sound.SetMusic("song/quick", /*loop=*/false);
    EXPECT_FALSE(sound.IsMusicPlaying());
    sound.PlayMusic();
    EXPECT_TRUE(WaitUntil([&] { return !sound.IsMusicPlaying(); })) << "music that doesn't loop should end";
}

TEST_F(SoundTest, SongsResumeAtTheStartOfTheInterruptedPhrase) {
    auto position = [] { return Mix_GetMusicPosition(nullptr); };
    sound.SetMusic("song/long");
    sound.PlayMusic();
    // At 0.6 s the song is in its second phrase, from 0.5 to 1.0 s, so it must resume at 0.5.
    // Going on from where it stopped would give more than 0.6.
    ASSERT_TRUE(WaitUntil([&] { return position() > 0.6; }));
    sound.SetMusic("song/slow");  // stops the long song in its second phrase
    sound.SetMusic("song/long");
    sound.SetAllPaused(true);  // otherwise a busy machine may check the position too late
    sound.PlayMusic();
    EXPECT_GE(position(), 0.5);
    EXPECT_LT(position(), 0.6);
    sound.SetAllPaused(false);
}

TEST_F(SoundTest, MusicFadesBeforeItIsMutedOrPaused) {
    sound.SetMusic("song/slow");
    sound.PlayMusic();
    sound.SetVolume("MusicVol", -80);
    // The fade is still under way after 0.1 s and must be over after 0.4 s. Pausing works alike:
    // the mixer's music is paused only when the fade has ended.
    Advance(0.1);
    EXPECT_GT(Mix_VolumeMusic(OnlyQuery), 0);
    Advance(0.3);
    EXPECT_EQ(Mix_VolumeMusic(OnlyQuery), 0);
    sound.SetVolume("MusicVol", 0);
    sound.SetMusicPaused(true);
    EXPECT_FALSE(Mix_PausedMusic());
    Advance(0.4);
    EXPECT_TRUE(Mix_PausedMusic());
}

// The clip "pan/tap" has two takes, the files pan/tap.wav and pan/tap.2.wav.
TEST_F(SoundTest, TheSameTakeNeverPlaysTwiceInARow) {
    // Halting all channels first lets the new take use channel 0, where its chunk can be looked
    // up. With two takes and no repetition, the order has to be A, B, A.
    auto playTake = [&] {
        Mix_HaltChannel(AllChannels);
        sound.PlayOnce("pan/tap");
        Advance(StepSeconds);
        return Mix_GetChunk(0);  // the take on the first channel
    };
    auto first = playTake();
    EXPECT_NE(playTake(), first);
    EXPECT_EQ(playTake(), first);
}

TEST_F(SoundTest, EachVolumeMutesItsGroup) {
    Node& pan = root.AddChild("pan");
    auto& source = pan.Add<SoundSource>();
    // A loop never ends by itself, so silence below can only come from a volume or a pause.
    source.loop = true;
    source.Play("pan/hiss");
    EXPECT_TRUE(WaitForSound());
    for (const char* group : {"SoundVol", "LoopVol", "Master"}) {
        sound.SetVolume(group, -80);
        EXPECT_TRUE(WaitForSilence()) << group;
        sound.SetVolume(group, 0);
        EXPECT_TRUE(WaitForSound()) << group;
    }
    sound.SetVolume("MusicVol", -80);  // mutes only music
    EXPECT_TRUE(WaitForSound());
    sound.SetAllPaused(true);
    EXPECT_TRUE(WaitForSilence());
    // A pause silences the source but doesn't end its clip.
    EXPECT_TRUE(source.IsPlaying());
    sound.SetAllPaused(false);
    sound.SetVolume("LoopVol", -80);
    source.Stop();
    EXPECT_EQ(Mix_Playing(-1), 0) << "a muted loop should free its channel, too";
}

TEST_F(SoundTest, DeactivatingANodeStopsItsSound) {
    Node& pan = root.AddChild("pan");
    auto& source = pan.Add<SoundSource>();
    source.loop = true;
    source.clip = "pan/hiss";
    source.Play();
    EXPECT_TRUE(WaitForSound());
    pan.SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_TRUE(WaitForSilence());
    source.Play();
    EXPECT_FALSE(source.IsPlaying()) << "an inactive node should not play sounds";
}

TEST_F(SoundTest, SourcesDoNotInterruptEachOther) {
    auto& pingSource = root.AddChild("ping").Add<SoundSource>();
    pingSource.Play("pan/ping");
    // The source has to finish first, so that its former channel is free for another sound.
    ASSERT_TRUE(WaitUntil([&] { return !pingSource.IsPlaying(); }));
    // Fills all channels of the mixer, so that the next sounds have to replace others.
    for (int i = 0; i < 200; ++i) {
        sound.PlayOnce("pan/hiss");
        // Without a step in between, the repeated requests would count as one sound.
        Advance(StepSeconds);
    }
    auto& loopingSource = root.AddChild("hiss").Add<SoundSource>();
    loopingSource.loop = true;
    loopingSource.Play("pan/hiss");
    // Neither call may interrupt the looping clip, even if it now plays on the former channel of `pingSource`.
    pingSource.Stop();
    pingSource.Play("pan/ping");
    EXPECT_TRUE(loopingSource.IsPlaying());
    EXPECT_TRUE(pingSource.IsPlaying());
}

TEST_F(SoundTest, SceneFieldsRejectUnknownClips) {
    struct Context : FieldContext {
        Node* FindNode(const std::string&) override { return nullptr; }
        std::function<void()> FindAction(const std::string&) override { return {}; }
        // Throws, so that reading stops at the error and the test can check the message. The other
        // two functions find nothing, as a clip name needs neither nodes nor actions.
        void Fail(const std::string& message) override { throw std::runtime_error(message); }
    } context;
    ClipName clip;
    ReadField(SceneJson("pan/hiss"), clip, context);
    EXPECT_EQ(clip.name, "pan/hiss");
    try {
        ReadField(SceneJson("pan/hizz"), clip, context);
        FAIL() << "an unknown clip should be rejected";
    } catch (const std::runtime_error& error) {
        EXPECT_STREQ(error.what(), "no sound pan/hizz; the nearest is pan/hiss");
    }
}
