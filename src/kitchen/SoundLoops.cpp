#include "kitchen/SoundLoops.h"

#include "app/AudioManage.h"
#include "kitchen/ClockManage.h"
#include "platform/scene/Stage.h"
#include "platform/sound/SoundSource.h"
#include "state/GameSetting.h"

void SoundLoops::PlayStart(int group) {
    if (group == Drinks) AudioManage::PlaySlot(SoundList::SoundGamePlay1, 24);
    if (group == Machines) AudioManage::PlaySlot(SoundList::cookingSound, 0);
    if (group == Soups) AudioManage::PlaySlot(SoundList::cookingSound, 3);
}

void SoundLoops::PlayDone(int group) {
    if (group == Pans) AudioManage::PlaySlot(SoundList::cookingSound, 13);
    // Fish, meat and chicken hiss: their kitchens have a source for it.
    if (Node* hiss = TheStage().Root().Find("done-" + std::to_string(group)))
        hiss->Get<SoundSource>()->Play();
    if (group == Drinks) AudioManage::PlaySlot(SoundList::SoundGamePlay1, 26);
    if (group == Machines) AudioManage::PlaySlot(SoundList::cookingSound, 2);
    if (group == Soups) AudioManage::PlaySlot(SoundList::cookingSound, 5);
}

// The sources stand in the scene, named "loop-0", "loop-1" ... by group.
void SoundLoops::Update() {
    for (int group = 0; group < Groups; ++group) {
        Node* place = TheStage().Root().Find("loop-" + std::to_string(group));
        auto* source = place ? place->Get<SoundSource>() : nullptr;
        if (!source) continue;
        bool works = false, stands = GameSetting.isOnPause || GameSetting.isNeedTimer;
        for (auto* clock : TheStage().Root().GetAll<ClockManage>(false))
            works |= !stands && clock->soundGroup == group && clock->isOpenClock && !clock->IsCooked();
        if (works && !source->IsPlaying()) source->Play();
        if (!works && source->IsPlaying()) source->Stop();
    }
}
