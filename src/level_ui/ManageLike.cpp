#include "level_ui/ManageLike.h"

#include "app/AudioManage.h"
#include "level_ui/GoalFlight.h"
#include "platform/scene/Stage.h"
#include "state/GameSetting.h"
#include "ui_fx/FlyingRewards.h"

void FlyLike(int line, Vec2 from) {
    std::string name = "like-" + std::to_string(line);
    if (GameSetting.Type_Level != 3 || TheStage().Root().Find(name)) return;
    constexpr float AboveHead = 270, Beat = 0.2f, Large = 1.2f, Small = 0.8f, Flying = 0.6f;
    AudioManage::PlayClickLike();
    Node& heart = LaunchPicture("screens/parts/heart", from + Vec2{0, AboveHead});
    heart.name = name;
    Tween tween = Animate(heart).ScaleTo(Large).Over(Beat);
    tween.Next().ScaleTo(Small).Over(Beat).Delay(0.3f);
    tween.Next().ScaleTo(Large).Over(Beat);
    tween.Next().ScaleTo(Flying).Over(Beat);
    FlyToGoal(tween, heart, 0.45f);
}
