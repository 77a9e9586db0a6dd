// The chef's work when she arrives at a place. It depends on the place's action; all restaurants share these
// actions.
#include <algorithm>
#include <cmath>
#include <span>
#include <vector>

#include "app/AudioManage.h"
#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DishView.h"
#include "kitchen/DrinkMachine.h"
#include "kitchen/ItemClick.h"
#include "kitchen/Station.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/skeleton/Skeleton.h"
#include "state/LevelEvents.h"
#include "ui_fx/ScaleAnimation.h"

namespace {
constexpr int EmptyHand = 0;  // as the first dish of a recipe, see ItemClick.h

// Whether the dish at this place can be taken. Half-made dishes, with ids below 0, can be taken only out of pans.
bool IsReady(const ItemClick& place) { return place._clock ? place.idFood != 0 : place.idFood > 0; }

// The effect of an ingredient that is added to the dish on a board.
struct BoardChange {
    ItemClick* board = nullptr;  // the first one with a fitting dish; null: there is none
    int dish = 0;                // the dish on it afterwards
};
BoardChange FindBoard(const ItemClick& ingredient) {
    for (auto& board : ingredient.boards)
        for (auto [from, to] : ingredient.recipes)
            if (board && board->IsOpen() && board->idFood == from) return {board.Get(), to};
    return {};
}
}

// Whether a place shows that the chef can't use it now. Guests have a reaction of their own.
static bool ShowsRefusal(const ItemClick& place, const Hands& hands) {
    switch (place.action) {
        case PlaceAction::Nothing:
        case PlaceAction::Serve:
        case PlaceAction::Trash: return false;
        case PlaceAction::Tray: return hands.DishCount() > 0;
        default: return !place.IsEmpty();  // a tap on an empty pan or board simply does nothing
    }
}

void CharacterObject::Work(ItemClick& place) {
    // Checked first, because the work changes what the chef can use.
    const bool canUse = CanUse(place), isRefused = !canUse && ShowsRefusal(place, hands);
    switch (place.action) {
        case PlaceAction::Nothing: break;
        case PlaceAction::Serve: Serve(place); break;
        case PlaceAction::StartPan: StartPan(place); break;
        case PlaceAction::Take: Take(place); break;
        case PlaceAction::Add: AddIngredient(place); break;
        case PlaceAction::Drink: TakeDrink(place); break;
        case PlaceAction::Tray: UseTray(place); break;
        case PlaceAction::Trash: Trash(place); break;
        case PlaceAction::Bake: StartPan(place); break;
    }
    if (isRefused) place.Refuse();
    if (canUse) Emit(LevelEvent::PlaceUsed, {.place = &place});
}

bool CharacterObject::CanUse(const ItemClick& place) const {
    const bool hasRecipe = FindRecipe(place).hand >= 0;
    if (!place.IsOpen()) return false;
    switch (place.action) {
        case PlaceAction::Nothing: return false;
        case PlaceAction::Serve: return place.Wants(hands);
        case PlaceAction::Bake:
            if (place.idFood <= 0) return false;
            [[fallthrough]];
        case PlaceAction::StartPan: return place.FreePan();
        case PlaceAction::Take:
            if (place._clock && !place._clock->IsCooked()) return false;
            return place.IsContainer() ? IsReady(place) && hands.FreeHand() >= 0 : hasRecipe;
        case PlaceAction::Add: return place.boards.empty() ? hasRecipe : FindBoard(place).board != nullptr;
        case PlaceAction::Drink: return place.machine && place.machine->FullCup() && hasRecipe;
        case PlaceAction::Tray:
            return place.idFood ? hands.FreeHand() >= 0 : hands.dishes[0] > 0 || hands.dishes[1] > 0;
        case PlaceAction::Trash: return hands.DishCount() > 0;
    }
    return false;
}

void CharacterObject::TurnTo(const ItemClick& place) {
    constexpr float HalfWidth = 70;
    for (size_t hand = 0; hand < dishes.size(); ++hand)
        if (hands.dishes[hand] && dishes[hand]->ShownDish()) return;  // it would jump to her other side
    const float offset = place.node().CanvasPosition().x - node().CanvasPosition().x;
    if (std::abs(offset) > HalfWidth) body->SetMirrored(offset < 0);
}

// The clips "serve", "throw" and "reach" are for the left hand (0). Those for the right hand (1) end in "-far".
void CharacterObject::Serve(ItemClick& place) {
    const std::vector<int> usedHands = place.Serve(hands);
    if (!usedHands.empty()) TurnTo(place);
    for (int hand : usedHands) body->PlayAction(hand == 0 ? "serve" : "serve-far");
}

// `place` is a box of raw food, or a board with a dish that goes into the oven. Ovens count as pans.
void CharacterObject::StartPan(ItemClick& place) {
    if (place.station) place.station->PlayTap();
    const bool isBoard = place.action == PlaceAction::Bake;
    if (isBoard && place.idFood <= 0) return;  // the board is empty, or the dish is only half made
    ItemClick* pan = place.FreePan();
    if (!pan) return;
    pan->SetDish(isBoard ? place.idFood : place.dishForPans);
    if (isBoard) place.SetDish(0);
    pan->_clock->Begin();
    if (place.sound >= 0) AudioManage::PlaySound(SoundList::SoundGamePlay1, place.sound);
    else AudioManage::PlayPanStart();
    TurnTo(place);
    static constexpr const char* clips[]{"throw", "throw-far", "reach-far"};  // the last doesn't swing a dish
    body->PlayAction(clips[hands.DishCount()]);
}

// Tries the normal recipes for both hands, then the fallback recipes, then those that need an empty hand.
// ItemClick.h explains these kinds.
CharacterObject::RecipeResult CharacterObject::FindRecipe(const ItemClick& place) const {
    const std::span recipes(place.recipes);
    for (auto group : {recipes.first(place.normalRecipeCount), recipes.subspan(place.normalRecipeCount)})
        for (int hand : {0, 1})
            for (auto [from, to] : group)
                if (from != EmptyHand && hands.dishes[static_cast<size_t>(hand)] == from) return {hand, to};
    for (auto [from, to] : place.recipes)
        if (from == EmptyHand) return {hands.FreeHand(), to};
    return {};
}

bool CharacterObject::ApplyRecipe(const ItemClick& place) {
    auto [hand, dish] = FindRecipe(place);
    if (hand >= 0) hands.dishes[static_cast<size_t>(hand)] = dish;
    return hand >= 0;
}

void CharacterObject::Reach(const ItemClick& place) {
    if (place.sound >= 0) AudioManage::PlaySound(SoundList::SoundGamePlay1, place.sound);
    TurnTo(place);
    // With two dishes, she reaches with her right hand, even if the dish in the left one has changed.
    body->PlayAction(hands.DishCount() < 2 ? "reach" : "reach-far");
}

void CharacterObject::Take(ItemClick& place) {
    if (place._clock && !place._clock->IsCooked()) return;
    if (place.IsContainer()) {
        if (!IsReady(place)) return;
        if (hands.FreeHand() < 0) return CheckFullHand();
        hands.dishes[static_cast<size_t>(hands.FreeHand())] = place.idFood;
        place.SetDish(0);
        if (place.machine) place.machine->RefillCup(place.node());  // this place is one of its cups
    } else if (!ApplyRecipe(place)) {
        return CheckFullHand();
    }
    if (place._clock) place._clock->GetFood();  // frees the pan
    Reach(place);
}

void CharacterObject::AddIngredient(ItemClick& place) {
    if (place.station) place.station->PlayTap();
    if (!place.boards.empty()) {
        auto [board, dish] = FindBoard(place);
        if (!board) return;
        board->SetDish(dish);
        Squash(board->node());
    } else if (!ApplyRecipe(place)) {
        // Only a recipe that needs an empty hand can fail because both are full.
        if (std::ranges::any_of(place.recipes, [](auto& recipe) { return recipe[0] == EmptyHand; }))
            CheckFullHand();
        return;
    }
    Reach(place);
}

void CharacterObject::TakeDrink(ItemClick& place) {
    if (hands.FreeHand() < 0) return CheckFullHand();
    if (!place.machine) return;
    if (auto cup = place.machine->FullCupCentre()) takenFrom = *cup;
    if (!place.machine->TakeCup()) return;
    ApplyRecipe(place);
    Reach(place);
}

static void AnimatePutDown(Node& dish, Vec2 from) {
    FinishTweens(dish);
    Vec2 target = dish.position;
    dish.SetCanvasPosition(from);
    Animate(dish).JumpTo(target, 40).Over(0.2f);
}

// Picks up with the left hand first, puts down from the right hand first.
void CharacterObject::UseTray(ItemClick& place) {
    if (place.idFood) {
        int hand = hands.FreeHand();
        if (hand < 0) return CheckFullHand();
        hands.dishes[static_cast<size_t>(hand)] = place.idFood;
        place.SetDish(0);
    } else {
        int hand = hands.dishes[1] > 0 ? 1 : 0;
        if (hands.dishes[static_cast<size_t>(hand)] <= 0) return;  // half-made dishes stay in her hands
        place.SetDish(hands.dishes[static_cast<size_t>(hand)]);
        if (place.trayDish)
            AnimatePutDown(place.trayDish->node(), hands.positions[static_cast<size_t>(hand)]);
        hands.RemoveDish(hand);
    }
    AudioManage::PlayTray();
}

static void AnimateThrow(int dish, Vec2 from, Node& bin) {
    constexpr Vec2 BinOpening{0, 66};
    constexpr float FlightSeconds = 0.2f;  // the lid closes soon after that
    Node& thrown = bin.AddChild("thrown");
    thrown.Add<DishView>().Show(dish);
    thrown.layer = Layer::Bubbles;
    thrown.SetCanvasPosition(from);
    Tween flight = Animate(thrown).JumpTo(BinOpening, 40).ScaleTo(0.4f).Over(FlightSeconds);
    flight.Then([&thrown] { thrown.Remove(); });
}

void CharacterObject::Trash(ItemClick& bin) {
    if (!CanUse(bin)) return;
    const int hand = hands.dishes[0] ? 0 : 1;
    AnimateThrow(hands.dishes[static_cast<size_t>(hand)], hands.positions[static_cast<size_t>(hand)], bin.node());
    hands.RemoveDish(hand);
    AudioManage::PlaySoundTrash();
    PayForWaste();  // takes coins off the earnings of the level
    TurnTo(bin);
    body->PlayAction(hands.DishCount() == 0 ? "throw" : "throw-far");  // not with the dish that she keeps
}
