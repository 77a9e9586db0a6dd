#include "tutorials/TutorialHC.h"

#include "app/AudioManage.h"
#include "app/MyFirebaseTracking.h"
#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DishView.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/GuestPlace.h"
#include "level/LevelState.h"
#include "level/StatusObject.h"
#include "level/UIGamePlayHandle.h"
#include "platform/base/Box.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Shade.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"
#include "tutorials/LessonBook.h"
#include "ui_fx/LessonLight.h"
#include "ui_fx/Parts.h"
#include "ui_fx/UIPopup.h"

REGISTER_COMPONENT(TutorialHC);

namespace {
constexpr float ReadsAtLeast = 1;  // whoever is just tapping in the kitchen turns no page
constexpr float LongWait = 4;      // for a step; then something is in its way that only the player can clear
constexpr float LongestWait = 25;  // seconds without a step that can be done: then the player goes on alone
Ref<TutorialHC> current;

// Where two places have one word, as the halves of a grill: the one that can be used.
ItemClick* FindPlace(const std::string& kind) {
    auto level = GameManage::Instance();
    auto chef = CharacterObject::Instance();
    ItemClick* found = nullptr;
    for (auto& place : level ? level->LstItemClick : std::vector<Ref<ItemClick>>{})
        if (place && NamesOf(TypeMovePos{})[static_cast<size_t>(place->TypePos)] == kind &&
            (!found || (chef && chef->Can(*place) && !chef->Can(*found))))
            found = place.Get();
    return found;
}

Hole Lit(const Box& box) { return {box.Area().Centre(), box.Area().size / 2, false}; }

// The guest with his order. On his way in he counts where he will sit, so that the words need not step aside again.
Hole AroundGuest(const CustomerObject& guest) {
    const GuestPlace* seat = guest.IsMoving ? guest.Place() : nullptr;
    const Node& stands = seat && seat->guestPlace ? *seat->guestPlace : guest.node();
    Vec2 feet = stands.PlaceOnCanvas(), size = stands.scale;
    Box box{feet + Vec2{-62 * size.x, 8}, feet + Vec2{62 * size.x, 205 * size.y}};
    if (guest.StatusObj && guest.StatusObj->node().IsActive()) {
        Hole order = Around(Part(*guest.StatusObj, "back"), 4);  // the bubble, as large as his order
        box.Add(order.centre - order.half), box.Add(order.centre + order.half);
    } else if (seat && seat->bubblePlace) {
        const Vec2 order = seat->bubblePlace->PlaceOnCanvas(), half{53, 49};  // of one dish
        box.Add(order - half), box.Add(order + half);
    }
    return Lit(box);
}

// A pan with its clock, or the tick that takes its place.
ShownPlace AroundPan(const ItemClick& pan) {
    return [pan = PlaceOf(pan.node()), clock = Ref<Node>(&pan._clock->node())]() mutable {
        const Hole all = pan();
        if (!clock || !clock->IsActive()) return all;
        constexpr Vec2 Clock{30, 30};
        Box box{all.centre - all.half, all.centre + all.half};
        box.Add(clock->PlaceOnCanvas() - Clock), box.Add(clock->PlaceOnCanvas() + Clock);
        return Lit(box);
    };
}

bool IsSpringingIn(const Node& node) {
    auto* screen = node.GetInParents<UIPopup>();
    return (screen && !screen->HasArrived()) || node.ToCanvas().a == 0;
}

// Not while another screen lies over it, which a tap beside it in the light may have opened, nor while it is grey.
bool CanBeTapped(const Node* node) {
    UIPopup* top = TopPopup();
    if (!node || !node->IsActive() || (top && node->GetInParents<UIPopup>() != top)) return false;
    const auto* button = node->Get<Button>();
    return !button || button->interactable;
}

int DishFor(const ItemClick& place) {
    if (place._clock && place._clock->IsBurnt()) return 0;  // nothing a picture could promise
    if (place.idFood) return place.idFood;
    if (auto* guest = GuestAt(place); guest && !guest->ProductID.empty()) return guest->ProductID.front();
    return place.makes.empty() ? 0 : place.makes.front()[1];
}
}

Ref<TutorialHC> TutorialHC::Instance() { return current; }

TutorialHC& TutorialHC::Begin(const std::string& key) {
    if (current) current->End(false);
    auto& lesson = TheStage().Spawn("lesson", TheStage().Root()).Add<TutorialHC>();
    lesson.key = key;
    return lesson;
}

void TutorialHC::Fields(FieldList& f) { Touch::Fields(f); }

void TutorialHC::OnCreate() {
    light = Get<LessonLight>();
    taps = &node().Add<TouchGroup>();
    taps->deaf = true;
    Part(*this, "veil").Get<Shade>()->OnClick.Set([this] { ClickAnywhere(); });
}

void TutorialHC::OnEnable() {
    current = this;
    GameSetting.isInLesson = true;
}

void TutorialHC::OnDisable() { Leave(); }

void TutorialHC::Leave() {
    if (current.Get() != this) return;
    current = {};
    GameSetting.isInLesson = false;
}

void TutorialHC::SetStep(int step) {
    const LessonPanel* next = LessonBook::Current().Panel(step);
    if (!next || next == panel) return;
    if (lit) Hide();
    CurrentStep = step;
    panel = next;
    waited = 0;
    place = FindPlace(panel->tap);
    target = place ? &place->node() : TheStage().Find(panel->tap);
    leave = panel->leave.empty() ? nullptr : TheStage().Find(panel->leave);
}

void TutorialHC::OnUpdate() {
    if (GameManage::Instance() && (GameSetting.isGamewin || GameSetting.isGameLose)) return End(false);
    light->StepAside(GameSetting.isPauseGame);
    if (GameSetting.isPauseGame) return;
    if (paused) OnPauseGame();  // whoever closed the pause screen has let the level go on
    bool canTap = lit && panel && panel->tap != "wait";
    if (!canTap && (waited += StepSeconds) > LongestWait) return End(false);
    if (!lit && panel && waited > LongWait) taps->deaf = true;
    if (!panel) return;
    if (lit) {
        if (canTap) waited += StepSeconds;
        if (!place && canTap && panel->tap != "anywhere" && !CanBeTapped(target.Get())) End(false);
        return;
    }
    if (Node* shown = target ? target.Get() : leave.Get(); shown && !place && IsSpringingIn(*shown)) return;
    auto chef = CharacterObject::Instance();
    if (!place || panel->then == "twice" || (chef && chef->Can(*place))) Show();
}

bool TutorialHC::LeadsOn() const {
    auto chef = CharacterObject::Instance();
    return panel && (lit || (place && chef && chef->Can(*place)));
}

void TutorialHC::Show() {
    lit = true;
    taps->deaf = false;
    waited = 0;
    AudioManage::PlayButtonClick();
    int dish = place ? DishFor(*place) : 0;
    ShowPart(*this, "lesson-picture", dish != 0);
    Part(*this, "lesson-dish").Get<DishView>()->Show(dish);
    Node& text = Part(*this, "lesson-text");
    text.at.x = dish ? -40.0f : 0.0f;
    text.size.x = dish ? 262.0f : 390.0f;
    Light();
    if (auto* button = target && !place ? target->Get<Button>() : nullptr)
        button->OnClick.Add([lesson = Ref<TutorialHC>(this), of = panel] {
            if (lesson && lesson->lit && lesson->panel == of) lesson->Follow(of->then);
        });
}

// What the panel speaks of is lit; the guests, their orders and what they wait for stay in sight.
void TutorialHC::Light() {
    LessonLight::Panel next{
        .term = panel->term, .anywhere = panel->tap == "anywhere", .dark = panel->tap != "wait"};
    auto around = [](CustomerObject& guest) {
        return [guest = Ref<CustomerObject>(&guest)] { return guest ? AroundGuest(*guest) : Hole{}; };
    };
    if (auto* guest = place ? GuestAt(*place) : nullptr) next.lit.push_back(around(*guest));
    else if (place && place->_clock) next.lit.push_back(AroundPan(*place));
    else if (target) next.lit.push_back(PlaceOf(*target));
    if (leave) next.lit.push_back(PlaceOf(*leave));
    for (auto& guest : GameSetting.LstCustomerCreate)
        if (guest && guest->node().IsActive()) next.seen.push_back(around(*guest));
    for (auto* clock : TheStage().Root().GetAll<ClockManage>())
        if (!next.dark && clock->burns) next.seen.push_back(PlaceOf(*clock->node().Parent()));  // what cooks
    constexpr float Ring = 16;
    Part(*this, "veil").Get<Shade>()->rim = place ? Ring : 0;  // beside a button another one may lie
    light->Show(std::move(next));
}

void TutorialHC::Hide() {
    lit = false;
    panel = nullptr;
    waited = 0;
    light->Hide();
}

void TutorialHC::ClickAnywhere() {
    if (!lit || panel->tap != "anywhere" || waited < ReadsAtLeast) return;
    AudioManage::PlayButtonNormalClick();
    Follow(panel->then);
}

// A tap in the light. It goes to the real thing, once; an order beside it is lit only to be read.
void TutorialHC::OnClicked(const Pointer& finger) {
    if (!lit || panel->tap == "wait") return;
    if (panel->tap == "anywhere") return ClickAnywhere();
    if (!place || (leave && leave->Bounds().Contains(leave->ToCanvas().Inverse() * finger.place))) return;
    Ref<ItemClick> tapped = place;
    if (panel->then != "twice") Hide();
    tapped->StartMoveCharacter();
}

// A lit button hears the finger itself.
bool TutorialHC::Hit(Vec2) const { return !(lit && target && !place); }

void TutorialHC::Follow(const std::string& next) {
    if (next.empty()) return;
    if (next == "end") return End(true);
    if (next != "guest" && next != "wait") return SetStep(std::stoi(next));
    if (lit) Hide();
    if (auto level = GameManage::Instance(); level && next == "guest") level->CreateCustomer();
}

void TutorialHC::End(bool learnt) {
    if (current.Get() != this) return;
    if (learnt) {
        UserDataUtils::SetString(key, "Ok");
        MyFirebaseTracking::CompleteTutorial(key);
    }
    Leave();
    if (paused) UnPauseGame();
    if (auto hub = UIGamePlayHandle::Instance()) hub->LessonIsOver();
    node().Remove();
}
