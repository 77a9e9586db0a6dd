#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <regex>
#include <string>
#include <vector>

#include "app/AudioManage.h"
#include "platform/sound/Sound.h"
#include "support/Playthrough.h"

namespace {
constexpr float Muted = -80, FullVolume = 0;  // in decibels

float Volume(const char* group) { return TheSound().Volume(group); }
}  // namespace

// A slot is a position in a list of sounds. This test searches the source code for calls with plain numbers, such as
// "PlaySound(SoundList::cookingSound, 6)".
TEST(AudioManage, SlotNumbersInCallsHaveSounds) {
    const std::regex call(R"((?:PlaySound|PlayExclusive)\(SoundList::(\w+),([^;]*)\);)"), number(R"(\b\d+\b)");
    int slotCount = 0;
    for (auto& entry : std::filesystem::recursive_directory_iterator("src")) {
        if (!entry.is_regular_file()) continue;
        std::ifstream file(entry.path());
        std::string text{std::istreambuf_iterator<char>(file), {}};
        for (std::sregex_iterator match(text.begin(), text.end(), call), end; match != end; ++match) {
            auto clips = TheSound().ClipList((*match)[1].str());
            std::string slots = (*match)[2].str();
            for (std::sregex_iterator slot(slots.begin(), slots.end(), number); slot != end; ++slot, ++slotCount)
                EXPECT_NE(clips.at(std::stoul(slot->str())), "") << entry.path() << ": " << match->str();
        }
    }
    EXPECT_GT(slotCount, 30) << "the search should still find the calls";
}

TEST(AudioManage, MusicThatThePlayerSwitchedOffStaysOff) {
    Playthrough play({});
    AudioManage::SettingMusic(false);
    AudioManage::MuteAllAudio();
    EXPECT_EQ(Volume("SoundVol"), Muted);
    AudioManage::PlayAllAudio();  // unmutes what the player hasn't switched off
    EXPECT_EQ(Volume("SoundVol"), FullVolume);
    EXPECT_EQ(Volume("MusicVol"), Muted);
    AudioManage::SettingMusic(true);
    EXPECT_EQ(Volume("MusicVol"), FullVolume);
}

TEST(AudioManage, MuteMusicAndLoopsLeavesEffectsOn) {
    Playthrough play({});
    AudioManage::MuteMusicAndLoops();
    EXPECT_EQ(Volume("MusicVol"), Muted);
    EXPECT_EQ(Volume("LoopVol"), Muted);
    EXPECT_EQ(Volume("SoundVol"), FullVolume);
}

// A sound source plays one clip at a time. Both sounds use the same source, so the second cuts off the first.
TEST(AudioManage, UpgradesInterruptTheCongratulation) {
    Playthrough play({});
    TheSound().TakePlayedClips();  // forgets earlier clips
    AudioManage::PlayCongrat();
    AudioManage::PlayUpgrade();
    EXPECT_EQ(TheSound().TakePlayedClips(),
              (std::vector<std::string>{"rewards/congratulation", "rewards/upgrade"}));
    EXPECT_EQ(AudioManage::Instance()->node().GetAll<SoundSource>().size(), 1u);
}
