#include "tutorials/TutorialHC.h"

#include "app/AudioManage.h"
#include "app/MyFirebaseTracking.h"
#include "chef/CharacterObject.h"
#include "kitchen/DishView.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/GuestPlace.h"
#include "level/LevelState.h"
#include "level/StatusObject.h"
#include "level/UIGamePlayHandle.h"
#include "platform/motion/Tween.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Shade.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"
#include "tutorials/LessonBook.h"
#include "ui_fx/Parts.h"

REGISTER_COMPONENT(TutorialHC);

namespace {
constexpr float LongestWait = 25;  // seconds without a step that can be done: then the player goes on alone
Ref<TutorialHC> current;

// What points at the lit place, and where around it: in halves of the ring's size, as it is drawn.
constexpr const char* Around[]{"halo", "spot-ring", "sparkle", "sparkle-2", "sparkle-3", "hint-hand"};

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

// The guest with his order.
Hole AroundGuest(const CustomerObject& guest) {
    Vec2 feet = guest.node().PlaceOnCanvas(), size = guest.node().scale;
    Vec2 least = feet + Vec2{-62 * size.x, 8}, most = feet + Vec2{62 * size.x, 205 * size.y};
    if (guest.StatusObj && guest.StatusObj->node().IsActive()) {
        Vec2 order = guest.StatusObj->node().PlaceOnCanvas();
        least = {std::min(least.x, order.x - 62), std::min(least.y, order.y - 52)};
        most = {std::max(most.x, order.x + 62), std::max(most.y, order.y + 52)};
    }
    return {(least + most) * 0.5f, (most - least) * 0.5f, false};
}

int DishFor(const ItemClick& place) {
    if (place.idFood) return place.idFood;
    if (auto* guest = GuestAt(place); guest && !guest->ProductID.empty()) return guest->ProductID.front();
    return place.makes.empty() ? 0 : place.makes.front()[1];
}
}

Ref<TutorialHC> TutorialHC::Instance() { return current; }

TutorialHC& TutorialHC::Begin(const std::string& key) {
    if (current) current->End(false);
    auto& lesson = *TheStage().Spawn("lesson", TheStage().Root()).Get<TutorialHC>();
    lesson.key = key;
    return lesson;
}

void TutorialHC::Fields(FieldList& f) { Touch::Fields(f); }

void TutorialHC::OnCreate() {
    veil = Part(*this, "veil").Get<Shade>();
    veil->OnClick.Set([this] { ClickAnywhere(); });
    node().opacity = 0;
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
    if (GameSetting.isGamewin || GameSetting.isGameLose) return End(false);
    bool canTap = lit && panel && panel->tap != "wait";
    if (!canTap && (waited += StepSeconds) > LongestWait) return End(false);
    if (!panel) return;
    if (lit) {
        if (!place && canTap && panel->tap != "anywhere" && (!target || !target->IsActive())) End(false);
        return;
    }
    auto chef = CharacterObject::Instance();
    if (!place || panel->then == "twice" || (chef && chef->Can(*place))) Show();
}

void TutorialHC::Show() {
    lit = true;
    AudioManage::PlayButtonClick();
    StopTweens(node());
    Animate(node()).FadeAllTo(1).Over(0.2f).RealTime();

    SayTerm(*this, "lesson-text", panel->term);
    int dish = place ? DishFor(*place) : 0;
    ShowPart(*this, "lesson-picture", dish != 0);
    Part(*this, "lesson-dish").Get<DishView>()->Show(dish);
    Node& text = Part(*this, "lesson-text");
    text.at.x = dish ? -40.0f : 10.0f;
    text.size.x = dish ? 262.0f : 390.0f;
    Light();
    if (auto* button = target && !place ? target->Get<Button>() : nullptr)
        button->OnClick.Add([lesson = Ref<TutorialHC>(this), of = panel] {
            if (lesson && lesson->lit && lesson->panel == of) lesson->Follow(of->then);
        });
}

// The light closes in on its place from the whole screen. Guide and bubble make room for what they would hide.
void TutorialHC::Light() {
    veil->holes.clear();
    Node* shown = panel->tap == "anywhere" ? leave.Get() : target.Get();
    veil->colour.a = panel->tap == "wait" ? 0.0f : 0.66f;
    for (const char* name : Around) ShowPart(*this, name, shown != nullptr);
    ShowPart(*this, "hint-hand", shown && panel->tap != "anywhere");
    float lower = 0;
    if (shown) {
        veil->Light(*shown);
        if (auto* guest = place ? GuestAt(*place) : nullptr) veil->holes[0] = AroundGuest(*guest);
        Hole light = veil->holes[0];
        Vec2 least = light.centre - light.half, most = light.centre + light.half;
        if (least.x < 215 && most.x > -530 && least.y < 245 && most.y > 0) lower = 270;
        Point(light.centre, light.half, lower > 0 || light.centre.x < -420);
        if (leave && leave.Get() != shown) veil->Light(*leave);
        Animate(veil->node())
            .Value(1, 0,
                   [this, light](float open) {
                       if (veil && !veil->holes.empty())
                           veil->holes[0].half = light.half + Vec2{900, 900} * open;
                   })
            .Over(0.4f)
            .Ease(Ease::OutQuad)
            .RealTime();
    }
    for (const char* name : {"guide", "lesson-bubble"}) {
        Node& part = Part(*this, name);
        float rest = (name[0] == 'g' ? 126.0f : 139.0f) - lower;
        part.at.y = rest - 24;
        part.scale = Vec2{1, 1} * (name[0] == 'g' ? 1.0f : 0.9f);
        Animate(part).MoveToY(rest).ScaleTo(name[0] == 'g' ? 1.15f : 1.0f).Over(0.3f).Ease(Ease::OutBack).RealTime();
    }
}

void TutorialHC::Point(Vec2 centre, Vec2 half, bool fromRight) {
    constexpr Vec2 RingCentre{277, -219}, RingHalf{111, 113};  // as they are drawn
    constexpr std::pair<const char*, Vec2> Places[]{{"halo", RingCentre},
                                                    {"spot-ring", RingCentre},
                                                    {"sparkle", {372, -142}},
                                                    {"sparkle-2", {182, -116}},
                                                    {"sparkle-3", {406, -280}}};
    for (auto [name, drawn] : Places) {
        Vec2 away = drawn - RingCentre;
        Part(*this, name).at = centre + Vec2{away.x / RingHalf.x * half.x, away.y / RingHalf.y * half.y};
    }
    Part(*this, "halo").size = half * 3.4f;
    Node& ring = Part(*this, "spot-ring");
    StopTweens(ring);
    ring.size = half * 2;
    ring.scale = {1, 1};
    Animate(ring).ScaleTo(1.05f).Over(0.45f).Ease(Ease::InOutSine).Loop(Forever, LoopKind::BackAndForth).RealTime();
    Node& hand = Part(*this, "hint-hand");
    StopTweens(hand);
    float side = fromRight ? 1.0f : -1.0f;
    hand.at = centre + Vec2{side * (half.x + 34), -(half.y * 0.4f + 40)};
    hand.scale = {-side * 1.35f, 1.35f};
    hand.rotation = side * 62;
    Animate(hand)
        .MoveBy({-side * 10, 8})
        .Over(0.4f)
        .Ease(Ease::InOutSine)
        .Loop(Forever, LoopKind::BackAndForth)
        .RealTime();
}

void TutorialHC::Hide() {
    lit = false;
    panel = nullptr;
    waited = 0;
    veil->holes.clear();
    StopTweens(veil->node());
    StopTweens(node());
    Animate(node()).FadeAllTo(0).Over(0.12f).RealTime();
}

void TutorialHC::ClickAnywhere() {
    if (!lit || panel->tap != "anywhere") return;
    AudioManage::PlayButtonNormalClick();
    Follow(panel->then);
}

// A tap in the light. It goes to the real thing, once.
void TutorialHC::OnClicked(const Pointer&) {
    if (!lit || panel->tap == "wait") return;
    if (panel->tap == "anywhere") return ClickAnywhere();
    if (!place) return;
    Ref<ItemClick> tapped = place;
    if (panel->then != "twice") Hide();
    tapped->StartMoveCharacter();
}

// A lit button hears the finger itself.
bool TutorialHC::Hit(Vec2) const { return !(lit && target && !place); }

void TutorialHC::Follow(const std::string& next) {
    if (next.empty()) return;
    if (next == "end") return End(true);
    if (next != "guest") return SetStep(std::stoi(next));
    if (lit) Hide();
    if (auto level = GameManage::Instance()) level->CreateCustomer();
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
