// In levels whose goal is likes, a heart swells above the guest's head and flies to the goal counter. Purely
// visual: the like is already counted.
#include "app/AudioManage.h"
#include "level/CustomerObject.h"
#include "level_ui/GoalFlight.h"
#include "platform/scene/Stage.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"
#include "ui_fx/FlyingRewards.h"

static void FlyLike(const CustomerObject& guest) {
    std::string name = "like-" + std::to_string(guest.IndexLine);
    if (!AsksFor(LEVEL_TYPE::LIKE) || TheStage().Root().Find(name)) return;
    constexpr float AboveHead = 270, Beat = 0.2f, Large = 1.2f, Small = 0.8f, Flying = 0.6f;
    AudioManage::PlayClickLike();
    Node& heart = LaunchPicture("screens/parts/heart", guest.node().PlaceOnCanvas() + Vec2{0, AboveHead});
    heart.name = name;
    Tween tween = Animate(heart).ScaleTo(Large).Over(Beat);
    tween.Next().ScaleTo(Small).Over(Beat).Delay(0.3f);
    tween.Next().ScaleTo(Large).Over(Beat);
    tween.Next().ScaleTo(Flying).Over(Beat);
    FlyToGoal(tween, heart, 0.45f, 1);
}

class ManageLike : public Component {
  public:
    void OnCreate() override {
        Hear(LevelEvent::GuestLiked, *this, [](const LevelNews& news) { FlyLike(*news.guest); });
    }
};
REGISTER_COMPONENT(ManageLike);
