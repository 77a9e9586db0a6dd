#include "level_ui/GoalFlight.h"

#include <cmath>
#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "level_ui/TopBar.h"
#include "platform/draw/Layers.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Text.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"
#include "ui_fx/FlyingRewards.h"
#include "ui_fx/ScaleAnimation.h"

static Ref<Node> GoalCounter() {  // null outside a level
    auto bar = TopBar::instance();
    // Despite its name, iconCoins() is the goal's icon even if the goal is dishes or likes.
    return bar ? Ref<Node>(bar->iconCoins()) : Ref<Node>();
}

void FlyToGoal(Tween tween, Node& piece, float seconds, int amount) {
    auto counter = GoalCounter();
    Vec2 from = piece.CanvasPosition(), goal = counter ? counter->CanvasPosition() : from + Vec2{0, 200};
    if (auto bar = TopBar::instance()) bar->CountWhenLanded(piece, amount);
    Vec2 offset = goal - from;
    Vec2 bend = std::abs(offset.x) > offset.y ? Vec2{0.35f, 0.8f} : Vec2{0.8f, 0.35f};  // around the guest's face
    Vec2 corner = from + offset * bend;
    tween.Next().MoveAlong({corner, goal}).Over(seconds).Ease(Ease::Linear).Then([&piece] {
        AudioManage::PlayRunCoin();
        if (auto target = GoalCounter()) Pulse(*target);
        piece.Remove();
    });
}

void FlyCoins(Vec2 from, int coins) {
    struct Coin {
        float delay, scale;
    };
    constexpr Coin Coins[]{{0.1f, 0.8f}, {0.466f, 0.6f}, {0.532f, 0.6f}};
    constexpr float AppearSeconds = 0.2f, FlightSeconds = 0.66f;
    AudioManage::PlayClickCoin();
    int amount = coins;  // the first coin is worth the whole amount, the others nothing
    if (HasGoal(LEVEL_TYPE::COIN))
        for (const Coin& coin : Coins) {
            Node& piece = SpawnFlyingPicture("screens/parts/coin", from);
            Tween tween =
                Animate(piece).ScaleTo(coin.scale).Over(AppearSeconds).Delay(coin.delay).Ease(Ease::OutBack);
            FlyToGoal(tween, piece, FlightSeconds, std::exchange(amount, 0));
        }
    Node& label = TheStage().Spawn("coin-bonus", TheStage().Root());
    if (GameSetting.isInTutorial)
        label.layer = Layer::Top;  // like the coins: above the tutorial's dark overlay
    label.SetCanvasPosition(from);
    if (auto texts = label.GetAll<Text>(); !texts.empty())
        texts.front()->SetText("+" + std::to_string(coins));
}
