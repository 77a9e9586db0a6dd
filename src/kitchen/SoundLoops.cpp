#include "kitchen/SoundLoops.h"

#include <string>

#include "app/AudioManage.h"
#include "kitchen/ClockManage.h"
#include "platform/scene/Stage.h"
#include "platform/sound/SoundSource.h"
#include "state/LevelRules.h"

namespace {
constexpr int Silent = -1;
struct GroupSounds {
    SoundList list;
    int start, done;  // slots of `list`, for when cooking starts and when it is done
};
constexpr GroupSounds Sounds[SoundLoops::GroupCount]{{SoundList::cookingSound, Silent, 13},  // pans
                                                     {SoundList::SoundGamePlay1, 24, 26},    // drinks
                                                     {SoundList::cookingSound, 0, 2},        // machines
                                                     {SoundList::cookingSound, 3, 5}};       // soups
}  // namespace

void SoundLoops::PlayStartSound(int group) {
    if (Sounds[group].start != Silent) AudioManage::PlaySound(Sounds[group].list, Sounds[group].start);
}

void SoundLoops::PlayDoneSound(int group) {
    AudioManage::PlaySound(Sounds[group].list, Sounds[group].done);
    // Some kitchens have a sound source for an additional hiss.
    if (Node* hiss = TheStage().Root().Find("done-" + std::to_string(group)))
        hiss->Get<SoundSource>()->Play();
}

// The scene has a sound source for each group that it uses: "loop-0" for pans, "loop-1" for drinks ...
void SoundLoops::Update() {
    for (int group = 0; group < GroupCount; ++group) {
        Node* loop = TheStage().Root().Find("loop-" + std::to_string(group));
        auto* source = loop ? loop->Get<SoundSource>() : nullptr;
        if (!source) continue;
        bool isCooking = false, isPaused = AreStationsStopped();
        // isOpenClock alone isn't enough: it stays true for cooked food that can still burn.
        for (auto* clock : TheStage().Root().GetAllActive<ClockManage>())
            isCooking |= !isPaused && clock->soundGroup == group && clock->isOpenClock && !clock->IsCooked();
        if (isCooking && !source->IsPlaying()) source->Play();
        if (!isCooking && source->IsPlaying()) source->Stop();
    }
}
