#include "kitchen/SoundLoops.h"

#include "kitchen/ClockManage.h"
#include "platform/scene/Stage.h"
#include "platform/sound/SoundSource.h"
#include "state/GameSetting.h"

// The sources stand in the scene, named "loop-0", "loop-1" ... by group.
void SoundLoops::Update() {
    for (int group = 0; group < 3; ++group) {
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
