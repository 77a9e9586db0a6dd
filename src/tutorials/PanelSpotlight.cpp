#include "tutorials/PanelSpotlight.h"

#include <vector>

#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DrinkMachine.h"
#include "level/CustomerObject.h"
#include "level/GuestPlace.h"
#include "level/StatusObject.h"
#include "platform/base/BoundingBox.h"
#include "platform/scene/Stage.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Shade.h"
#include "popups/Parts.h"
#include "popups/UIPopup.h"
#include "state/GameSetting.h"
#include "tutorials/AutoTutorial.h"
#include "tutorials/TutorialScript.h"

namespace {
// The parts of the screen that a tutorial highlights are holes in a dark overlay, see TutorialSpotlight.
Hole RectangularHole(Vec2 centre, Vec2 halfSize) {
    return {.centre = centre, .halfSize = halfSize, .isRound = false};
}

Hole ToHole(const BoundingBox& box) { return RectangularHole(box.ToRect().Centre(), box.ToRect().size / 2); }

// Where the hand points at a guest.
Hole ChestOf(const CustomerObject& guest) {
    return RectangularHole(AutoTutorial::TapPosition(guest), Vec2{20, 20} * guest.node().scale.y);
}

// The guest with the order bubble. A guest who is still walking to their place counts as already there, so that the
// guide and her speech bubble needn't move again.
Hole AroundGuest(const CustomerObject& guest) {
    const GuestPlace* place = guest.Place();
    const Node& feetNode = place ? *place->feet : guest.node();
    Vec2 feet = feetNode.CanvasPosition(), scale = feetNode.scale;
    constexpr float HalfWidth = 62, Height = 270;  // of a guest with a hat
    BoundingBox box{feet + Vec2{-HalfWidth * scale.x, 8}, feet + Vec2{HalfWidth * scale.x, Height * scale.y}};
    if (guest.StatusObj->node().IsActive()) {
        Hole bubble = HoleAround(Part(*guest.StatusObj, "back"), 4);
        box.Add(bubble.centre - bubble.halfSize);
        box.Add(bubble.centre + bubble.halfSize);
    }
    // Adds the space that the order bubble needs when it opens. isServe: the guest has everything they ordered.
    // The second guest at a table for two has no bubble.
    if (place && !guest.isServe && !guest.IsSecondGuest()) {
        const Vec2 bubble = place->bubbleCentre->CanvasPosition(), halfSize{53, 49};  // of a bubble with one dish
        box.Add(bubble - halfSize);
        box.Add(bubble + halfSize);
    }
    return ToHole(box);
}

Hole FullCupOf(const ItemClick& machine) {
    return RectangularHole(AutoTutorial::TapPosition(machine), {20, 20});
}

// Includes what is drawn outside the touch area: the fish in a crate, the cups in front of a machine.
TrackedArea AroundPlace(const ItemClick& place) {
    std::vector<Ref<Component>> drawings{place.node().Get<Skeleton>()};
    if (const auto* machine = place.node().Get<DrinkMachine>())
        for (auto& cup : machine->cups)
            if (cup && cup->IsActive()) drawings.emplace_back(cup->Get<Image>());
    return [touchArea = AreaOf(place.node()), drawings]() mutable {
        const Hole hole = touchArea();
        BoundingBox extent{hole.centre - hole.halfSize, hole.centre + hole.halfSize};
        Rect area;
        for (auto& drawing : drawings)
            if (drawing && drawing->Bounds(area)) extent.Add(drawing->node().ToCanvas(), area);
        return ToHole(extent);
    };
}

// A pan with its clock, or with the tick that replaces it.
TrackedArea AroundPan(const ItemClick& pan) {
    return [panArea = AreaOf(pan.node()), clock = Ref<Node>(&pan._clock->node())]() mutable {
        const Hole hole = panArea();
        if (!clock || !clock->IsActive()) return hole;
        constexpr Vec2 ClockHalfSize{30, 30};
        BoundingBox box{hole.centre - hole.halfSize, hole.centre + hole.halfSize};
        box.Add(clock->CanvasPosition() - ClockHalfSize);
        box.Add(clock->CanvasPosition() + ClockHalfSize);
        return ToHole(box);
    };
}
}

TutorialSpotlight::Panel SpotlightFor(const TutorialPanel& panel, ItemClick* place, Node* target,
                                      Node* secondHighlight) {
    TutorialSpotlight::Panel spotlight{.textKey = panel.textKey,
                                       .tapAnywhere = panel.tapTarget == "anywhere",
                                       .isDark = panel.tapTarget != "wait"};
    auto areaAround = [](CustomerObject& guest) {
        return [guest = Ref<CustomerObject>(&guest)] { return guest ? AroundGuest(*guest) : Hole{}; };
    };
    if (auto* guest = place ? GuestAt(*place) : nullptr) {
        spotlight.highlights.push_back(areaAround(*guest));
        spotlight.handTarget = [guest = Ref<CustomerObject>(guest)] {
            return guest ? ChestOf(*guest) : Hole{};
        };
    } else if (place && place->node().Get<DrinkMachine>()) {
        spotlight.highlights.push_back(AroundPlace(*place));
        spotlight.handTarget = [place = Ref<ItemClick>(place)] { return place ? FullCupOf(*place) : Hole{}; };
    } else if (place) {
        spotlight.highlights.push_back(place->_clock ? AroundPan(*place) : AroundPlace(*place));
    } else if (target) {
        spotlight.highlights.push_back(AreaOf(*target));
    }
    if (secondHighlight) spotlight.highlights.push_back(AreaOf(*secondHighlight));
    for (auto& guest : GameSetting.LstCustomerCreate)
        if (guest && guest->node().IsActive()) spotlight.keepVisible.push_back(areaAround(*guest));
    // While the player waits for food, the guide must not cover the pans. Only their clocks have `burns` set.
    for (auto* clock : TheStage().Root().GetAll<ClockManage>())
        if (!spotlight.isDark && clock->burns)
            spotlight.keepVisible.push_back(AreaOf(*clock->node().Parent()));
    if (auto chef = CharacterObject::Instance()) spotlight.keepVisible.push_back(AreaOf(Part(*chef, "body")));
    if (auto popup = TopPopup(); popup && popup->node().name == "level-start")
        spotlight.keepVisible.push_back(AreaOf(Part(*popup, "outfit-chef")));
    return spotlight;
}
