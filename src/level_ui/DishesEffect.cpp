#include "level_ui/DishesEffect.h"

#include "app/AudioManage.h"
#include "level_ui/GoalFlight.h"
#include "state/GameSetting.h"
#include "ui_fx/FlyingRewards.h"

void FlyDish(Vec2 from) {
    if (GameSetting.Type_Level != 2) return;
    AudioManage::PlayClickDish();
    Node& dish = LaunchPicture("screens/parts/goal-dishes", from);
    Tween tween = Animate(dish).ScaleTo(0.1f).Over(0.2f);
    tween.Next().ScaleTo(0.8f).Over(0.1f).Delay(0.3f);
    tween.Next().ScaleTo(1.2f).Over(0.1f);
    tween.Next().ScaleTo(1).Over(0.1f);
    FlyToGoal(tween, dish, 0.45f);
}
