/*
 * Flies a picture to the coin counter of the top bar in two stages: LaunchPicture() creates it at
 * scale 0, the caller animates its appearance, and FlyToGoal() appends the flight to that tween.
 * The landing updates the bar and removes the picture.
 */
#include "ui_fx/GoalFlight.h"

#include "app/AudioManage.h"
#include "level_ui/TopBar.h"
#include "platform/draw/Layers.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"
#include "ui_fx/Beats.h"

Ref<Node> GoalCounter() {
    auto bar = TopBar::instance();
    return bar ? Ref<Node>(bar->iconCoins()) : Ref<Node>();
}

Node& LaunchPicture(std::string_view picture, Vec2 from) {
    Node& piece = TheStage().Root().AddChild("flying");
    piece.layer = Layer::Top;
    piece.SetPlaceOnCanvas(from);
    piece.scale = {0, 0};
    piece.Add<Image>().Show(picture);
    return piece;
}

void FlyToGoal(Tween tween, Node& piece, float seconds) {
    auto counter = GoalCounter();
    // Both ends are read when this is called, not when the flight begins. Without a bar, the
    // picture rises by 200.
    Vec2 from = piece.PlaceOnCanvas(), goal = counter ? counter->PlaceOnCanvas() : from + Vec2{0, 200};
    Vec2 bow{Mix(from.x, goal.x, 0.35f), Mix(from.y, goal.y, 0.8f)};
    tween.Next().Along({bow, goal}).Over(seconds).Ease(Ease::Linear).Then([&piece] {
        AudioManage::PlayRunCoin();
        // The bar is looked up again because it may have gone during the flight.
        if (auto bar = TopBar::instance()) bar->updateProgress();
        if (auto target = GoalCounter()) Pulse(*target);
        piece.Remove();
    });
}
