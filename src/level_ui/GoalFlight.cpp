#include "level_ui/GoalFlight.h"

#include "app/AudioManage.h"
#include "level_ui/TopBar.h"
#include "ui_fx/Beats.h"

static Ref<Node> GoalCounter() {  // none outside a level
    auto bar = TopBar::instance();
    return bar ? Ref<Node>(bar->iconCoins()) : Ref<Node>();
}

void FlyToGoal(Tween tween, Node& piece, float seconds, int worth) {
    auto counter = GoalCounter();
    Vec2 from = piece.PlaceOnCanvas(), goal = counter ? counter->PlaceOnCanvas() : from + Vec2{0, 200};
    if (auto bar = TopBar::instance()) bar->Await(piece, worth);
    Vec2 way = goal - from;
    Vec2 bend = std::abs(way.x) > way.y ? Vec2{0.35f, 0.8f} : Vec2{0.8f, 0.35f};  // around the guest's face
    Vec2 bow = from + way * bend;
    tween.Next().Along({bow, goal}).Over(seconds).Ease(Ease::Linear).Then([&piece] {
        AudioManage::PlayRunCoin();
        if (auto target = GoalCounter()) Pulse(*target);
        piece.Remove();
    });
}
