/*
 * Works out which parts of the screen a tutorial panel lights up, where its hand points, and which
 * guests, pans and chef are in view besides. LightOf chooses among the helpers by what stands at
 * the place to tap: a guest, a drink machine, a pan or something else. Areas are mostly handed
 * over as functions rather than fixed rectangles, so that each call measures anew while guests
 * walk and clocks appear. These functions outlive the call of LightOf, which is why they hold a
 * Ref and check it before use.
 */
#include "tutorials/PanelLight.h"

#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DrinkMachine.h"
#include "level/CustomerObject.h"
#include "level/GuestPlace.h"
#include "level/StatusObject.h"
#include "platform/base/Box.h"
#include "platform/scene/Stage.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Shade.h"
#include "popups/Parts.h"
#include "state/GameSetting.h"
#include "tutorials/AutoTutorial.h"
#include "tutorials/TutorialScript.h"

namespace {
// A Hole has a centre and half its size: a box of 40 by 100 becomes a half of 20 by 50.
Hole ToHole(const Box& box) { return {box.Area().Centre(), box.Area().size / 2, false}; }

Hole ChestOf(const CustomerObject& guest) {
    return {AutoTutorial::WhereToTap(guest), Vec2{20, 20} * guest.node().scale.y, false};
}

// The guest with his order. Uses the place and the size that they will have in the end, so that the words needn't
// step aside again.
Hole AroundGuest(const CustomerObject& guest) {
    const GuestPlace* seat = guest.Place();
    const Node& feetNode = seat ? *seat->guestPlace : guest.node();
    Vec2 feet = feetNode.CanvasPosition(), size = feetNode.scale;
    // From just above the feet to over the head: 124 wide and 197 high for a guest of scale 1.
    Box box{feet + Vec2{-62 * size.x, 8}, feet + Vec2{62 * size.x, 205 * size.y}};
    if (guest.StatusObj->node().IsActive()) {
        Hole order = HoleAround(Part(*guest.StatusObj, "back"), 4);  // the bubble, which grows with his order
        box.Add(order.centre - order.half), box.Add(order.centre + order.half);
    }
    // Keeps room at the seat for the bubble of a guest still to be served, even while the bubble
    // is hidden.
    if (seat && !guest.isServe && !guest.cusfollow) {
        const Vec2 order = seat->bubblePlace->CanvasPosition(), half{53, 49};  // of one dish
        box.Add(order - half), box.Add(order + half);
    }
    return ToHole(box);
}

// The full cup of a machine.
Hole FullCupOf(const ItemClick& machine) { return {AutoTutorial::WhereToTap(machine), {20, 20}, false}; }

// Includes what sticks out: the fish in a crate, the cups in front of a machine.
HighlightedArea AroundBox(const ItemClick& box) {
    // The drawings are chosen once, when the panel is made, and measured at each call. A cup that
    // becomes active later isn't included. The skeleton may be missing, so the loop below checks
    // each entry.
    std::vector<Ref<Component>> drawings{box.node().Get<Skeleton>()};
    if (const auto* machine = box.node().Get<DrinkMachine>())
        for (auto& cup : machine->cups)
            if (cup && cup->IsActive()) drawings.emplace_back(cup->Get<Image>());
    return [place = AreaOf(box.node()), drawings]() mutable {
        const Hole hole = place();
        Box extent{hole.centre - hole.half, hole.centre + hole.half};
        Rect area;
        for (auto& drawing : drawings)
            if (drawing && drawing->Bounds(area)) extent.Add(drawing->node().ToCanvas(), area);
        return ToHole(extent);
    };
}

// A pan with its clock, or with the tick that replaces it.
HighlightedArea AroundPan(const ItemClick& pan) {
    // The pan must have a clock, which LightOf checks before it calls this.
    return [pan = AreaOf(pan.node()), clock = Ref<Node>(&pan._clock->node())]() mutable {
        const Hole hole = pan();
        if (!clock || !clock->IsActive()) return hole;
        constexpr Vec2 ClockHalfSize{30, 30};
        Box box{hole.centre - hole.half, hole.centre + hole.half};
        // For a pan reaching from y 60 to 140 and a clock at y 150, the box grows to 180. The
        // hole's centre moves from 100 to 120 and its half height from 40 to 60.
        box.Add(clock->CanvasPosition() - ClockHalfSize), box.Add(clock->CanvasPosition() + ClockHalfSize);
        return ToHole(box);
    };
}
}

// `place` takes precedence over `target`, which counts only without a place. If both are null,
// only `leave` can be lit. While the player just has to wait, the screen isn't darkened.
TutorialSpotlight::Panel LightOf(const TutorialPanel& panel, ItemClick* place, Node* target, Node* leave) {
    TutorialSpotlight::Panel next{
        .textKey = panel.textKey, .anywhere = panel.tap == "anywhere", .dark = panel.tap != "wait"};
    auto around = [](CustomerObject& guest) {
        return [guest = Ref<CustomerObject>(&guest)] { return guest ? AroundGuest(*guest) : Hole{}; };
    };
    // A guest at the place comes before the place itself. Only guests and machines get a hand
    // position of their own here, because their spot to tap is smaller than the lit area.
    if (auto* guest = place ? GuestAt(*place) : nullptr) {
        next.lit.push_back(around(*guest));
        next.hand = [guest = Ref<CustomerObject>(guest)] { return guest ? ChestOf(*guest) : Hole{}; };
    } else if (place && place->node().Get<DrinkMachine>()) {
        next.lit.push_back(AroundBox(*place));
        next.hand = [place = Ref<ItemClick>(place)] { return place ? FullCupOf(*place) : Hole{}; };
    } else if (place) {
        next.lit.push_back(place->_clock ? AroundPan(*place) : AroundBox(*place));
    } else if (target) {
        next.lit.push_back(AreaOf(*target));
    }
    if (leave) next.lit.push_back(AreaOf(*leave));
    // Includes the guest who may already be lit above.
    for (auto& guest : GameSetting.LstCustomerCreate)
        if (guest && guest->node().IsActive()) next.seen.push_back(around(*guest));
    // Only for panels with "wait", which leave the kitchen bright. Clocks of food that can't burn
    // are left out.
    for (auto* clock : TheStage().Root().GetAll<ClockManage>())
        if (!next.dark && clock->burns) next.seen.push_back(AreaOf(*clock->node().Parent()));  // the pans
    if (auto chef = CharacterObject::Instance()) next.seen.push_back(AreaOf(Part(*chef, "body")));
    return next;
}
