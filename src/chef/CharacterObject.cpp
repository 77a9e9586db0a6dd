#include "chef/CharacterObject.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/AudioManage.h"
#include "kitchen/DishView.h"
#include "kitchen/ItemClick.h"
#include "kitchen/Routes.h"
#include "platform/draw/Layers.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/skeleton/Skeleton.h"
#include "state/Common.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"

REGISTER_COMPONENT(CharacterObject);

// After a tap on a board, the chef waits before she walks there, because a second tap may throw the food away.
constexpr double SecondTapSeconds = 0.3;
constexpr float FlightSeconds = 0.2f;  // of a dish into her hand
constexpr Vec2 DishAbovePalm{0, 30};
constexpr float SwingSeconds = 0.1f;  // in which dishes follow to her other side when she turns round
constexpr float BelowFace = -40;      // height of the arc of a dish that changes hands or swings across

void CharacterObject::Fields(FieldList& f) {
    f("body", body);
    f("dishes", dishes);
    f("fullHands", fullHandsSign);
}

void CharacterObject::OnCreate() {
    gridNode = ChefStart(GameSetting.IDRestaurant);
    node().position = NodePosition(gridNode);
    Subscribe(LevelEvent::PlaceTapped, *this, [this](const LevelEventData& data) {
        // Only boards have the action Bake: it puts their dish into a pan.
        const bool isBoard = data.place->action == PlaceAction::Bake;
        SendChef({data.place->index, data.place, isBoard ? TheStage().gameTime + SecondTapSeconds : 0});
    });
}

void CharacterObject::OnEnable() {
    SpeedChar = Common.TimeWalkChar;  // in seconds per step
    ShowHands();
    PlayIdleClip();
}

void CharacterObject::SendChef(WalkRequest to) {
    ListTypePos.push_back(to);  // the queue of taps that she follows
    if (ListTypePos.size() == 1) MoveCharacter(to);
}

void CharacterObject::ForgetBin() {
    auto isBin = [](const Ref<ItemClick>& place) { return place && place->action == PlaceAction::Trash; };
    for (WalkRequest& tap : ListTypePos)
        if (isBin(tap.place)) tap.place = {};
    if (isBin(destination)) destination = {};
}

void CharacterObject::MoveCharacter(const WalkRequest& to) {
    destination = to.place;
    IsMoving = true;
    boredom.Stop();
    path = ChefRoute(GameSetting.IDRestaurant, IndexPos, to.chefSpot);
    stepsTaken = 0;
    if (!path.empty() && path.back() == gridNode) stepsTaken = path.size();  // she is already there
    const double wait = to.notBefore - TheStage().gameTime;
    if (wait <= 0) return ActionMove();
    // Waits with a tween and not with After(), so that pausing the level stops the wait, too.
    step = Animate(node()).MoveTo(node().position).Over(static_cast<float>(wait)).Then([this] { ActionMove(); });
}

void CharacterObject::ActionMove() {
    if (stepsTaken == path.size()) return Arrive();
    int next = path[stepsTaken++];
    const int columns = next % Common.sizeMapX - gridNode % Common.sizeMapX;
    if (columns != 0 && body->IsMirrored() != (columns < 0)) {
        body->SetMirrored(columns < 0);
        if (hands.DishCount() > 0) remainingSwing = 1 - remainingSwing;
    }
    static constexpr const char* runs[]{"run", "run-1-hand", "run-2-hands"};
    if (const char* clip = runs[hands.DishCount()]; body->CurrentClip() != clip) body->Play(clip, true);
    gridNode = next;
    StartStep();
}

void CharacterObject::StartStep() {
    body->frozen = GameSetting.isOnPause;
    if (GameSetting.isOnPause) return;  // UnPauseAnimation() starts the step later
    float seconds = std::max(0.02f, SpeedChar - GameData.OnGetDeltaSpeed());  // some outfits make her faster
    Vec2 target = NodePosition(gridNode);
    body->MatchGroundSpeed((target - node().position).Length() / seconds);
    step = Animate(node()).MoveTo(target).Over(seconds).Ease(Ease::Linear).Then([this] {
        if (node().IsActive()) ActionMove();
    });
}

void CharacterObject::Arrive() {
    IsMoving = false;
    IndexPos = ChefZone(GameSetting.IDRestaurant, gridNode);  // her next route starts in this zone
    if (destination) {
        takenFrom = destination->node().CanvasPosition();
        Work(*destination);
    }
    ShowHands();
    PlayIdleClip();
    StateCharDone();
}

// The finished tap leaves the queue only now, because SendChef() starts a walk at once if the queue is empty.
void CharacterObject::StateCharDone() {
    if (!ListTypePos.empty()) ListTypePos.pop_front();
    if (!ListTypePos.empty()) MoveCharacter(ListTypePos.front());
}

void CharacterObject::OnUpdate() {
    node().layer = Layer::Chef;
    node().order = static_cast<int>(std::lround(-node().position.y));
    for (auto& dish : incomingDishes)
        dish.remainingFraction = std::max(0.0f, dish.remainingFraction - TheStage().GameStep() / FlightSeconds);
    remainingSwing = std::max(0.0f, remainingSwing - TheStage().GameStep() / SwingSeconds);
    MoveDishes();
}

void CharacterObject::MoveDishes() {
    for (size_t hand = 0; hand < dishes.size(); ++hand)
        if (dishes[hand]->node().IsActive()) {
            Node& dish = dishes[hand]->node();
            static constexpr const char* palms[]{"held-near", "held-far"};
            Vec2 palm =
                Lerp(body->BonePosition(palms[hand]), body->BonePosition(palms[1 - hand]), remainingSwing);
            palm.y += 4 * BelowFace * remainingSwing * (1 - remainingSwing);
            dish.position = body->node().position + palm + DishAbovePalm;
            const auto [from, remainingFraction, arcHeight] = incomingDishes[hand];
            hands.positions[hand] = Lerp(dish.CanvasPosition(), from, remainingFraction) +
                                    Vec2{0, 4 * arcHeight * remainingFraction * (1 - remainingFraction)};
            dish.SetCanvasPosition(hands.positions[hand]);
            // In front of the worktop, whose edge would cut it off, but behind the machines there.
            constexpr int BehindStations = 5;
            const bool isFlying = remainingFraction > 0;
            dish.layer = isFlying ? Layer::Bubbles : Layer::Worktop;
            dish.order = isFlying ? Node::Inherit : BehindStations;
        }
}

void CharacterObject::ShowHands() {
    const bool hasPassedDish = std::exchange(hands.hasPassedDish, false);
    for (size_t hand = 0; hand < dishes.size(); ++hand) {
        int dish = hands.dishes[hand];
        const bool isPassedDish = dish && hasPassedDish;  // may look like the one that was there before
        if (!isPassedDish && dishes[hand]->ShownDish() == dish &&
            dishes[hand]->node().IsSelfActive() == (dish != 0))
            continue;
        if (isPassedDish) incomingDishes[hand] = {dishes[1]->node().CanvasPosition(), 1, BelowFace};
        else if (dish && !dishes[hand]->ShownDish() && destination) incomingDishes[hand] = {takenFrom, 1};
        dishes[hand]->Show(dish);
        dishes[hand]->node().SetActive(dish != 0);
        dishes[hand]->node().scale = {0.7f, 0.7f};
        Animate(dishes[hand]->node()).ScaleTo(1).Over(0.18f).Ease(Ease::OutBack);
    }
    MoveDishes();  // a dish that sets off must not be seen in her hand first
}

void CharacterObject::PlayIdleClip() {
    if (hasWon) return;  // she keeps cheering
    static constexpr const char* idleClips[]{"idle", "idle-1-hand", "idle-2-hands"};
    body->speed = 1;
    body->Play(idleClips[hands.DishCount()], true);
    boredom.Stop();
    boredom = Run(GetBored());
}

Task CharacterObject::GetBored() {
    do {
        co_await Seconds(2);
    } while (!GameSetting.isStartGame || GameSetting.isInTutorial);
    if (hands.DishCount() > 0) co_return;
    body->Play("waiting", false);
    co_await Seconds(body->Duration("waiting"));
    PlayIdleClip();
}

void CharacterObject::CheckFullHand() {
    if (hands.DishCount() < 2) return;
    fullHandsSign->SetActive(true);
    StopTweens(*fullHandsSign);
    fullHandsSign->scale = {0, 0};
    Animate(*fullHandsSign).ScaleTo(1).Over(0.2f).Ease(Ease::OutBack);
    Cancel("hide");
    After(1, "hide", [this] {
        Animate(*fullHandsSign).ScaleTo(0).Over(0.12f).Then([this] { fullHandsSign->SetActive(false); });
    });
}

void CharacterObject::OnPauseAnimation() {
    if (!IsMoving) return;
    step.Stop();
    body->frozen = true;
}

void CharacterObject::UnPauseAnimation() {
    body->frozen = false;
    // If the pause has interrupted the wait before a walk, this step leads to the node where she already stands.
    if (IsMoving && !step.IsRunning()) StartStep();
}

void CharacterObject::SetAnimRun() { SpeedChar = Common.TimeRunChar; }

void CharacterObject::CharHappy() {
    hasWon = true;
    step.Stop();
    boredom.Stop();
    IsMoving = false;
    hands = {};
    ShowHands();
    AudioManage::PlayCharHappySound();
    body->frozen = false;
    body->SetMirrored(false);
    body->speed = 1;
    body->Play("game-win-2", true);
}
