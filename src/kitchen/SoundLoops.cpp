#include "kitchen/SoundLoops.h"

#include "app/AudioManage.h"
#include "kitchen/ClockManage.h"
#include "platform/scene/Stage.h"
#include "platform/sound/SoundSource.h"
#include "state/GameSetting.h"

namespace {
constexpr int Silent = -1;
struct Signals {
    SoundList list;
    int start, done;  // slots
};
constexpr Signals GroupSignals[SoundLoops::Groups]{{SoundList::cookingSound, Silent, 13},  // pans
                                                   {SoundList::SoundGamePlay1, 24, 26},    // drinks
                                                   {SoundList::cookingSound, 0, 2},        // machines
                                                   {SoundList::cookingSound, 3, 5}};       // soups
}  // namespace

void SoundLoops::PlayStart(int group) {
    if (GroupSignals[group].start != Silent)
        AudioManage::PlaySlot(GroupSignals[group].list, GroupSignals[group].start);
}

void SoundLoops::PlayDone(int group) {
    AudioManage::PlaySlot(GroupSignals[group].list, GroupSignals[group].done);
    // Kitchens that cook fish, meat or chicken have an extra source that hisses.
    if (Node* hiss = TheStage().Root().Find("done-" + std::to_string(group)))
        hiss->Get<SoundSource>()->Play();
}

// The sources are in the scene, named "loop-0", "loop-1" ... by group.
void SoundLoops::Update() {
    for (int group = 0; group < Groups; ++group) {
        Node* place = TheStage().Root().Find("loop-" + std::to_string(group));
        auto* source = place ? place->Get<SoundSource>() : nullptr;
        if (!source) continue;
        bool isWorking = false, isPaused = GameSetting.isOnPause || GameSetting.isNeedTimer;
        for (auto* clock : TheStage().Root().GetAll<ClockManage>(false))
            isWorking |= !isPaused && clock->soundGroup == group && clock->isOpenClock && !clock->IsCooked();
        if (isWorking && !source->IsPlaying()) source->Play();
        if (!isWorking && source->IsPlaying()) source->Stop();
    }
}
