/*
 * Moves a jug to a glass or back to its resting place, and lets its stream run only while it
 * stands tilted over a glass.
 */
#include "kitchen/Jug.h"

#include <utility>

#include "kitchen/Dishes.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Image.h"
#include "popups/Parts.h"
#include "state/Items.h"

REGISTER_COMPONENT(Jug);

void Jug::Fields(FieldList& f) {
    f("picture", picture);
    f("item", itemNumber);
    f("pourOffset", pourOffset);
}

void Jug::OnCreate() { restPosition = target = node().position; }

void Jug::OnEnable() {
    if (auto* image = node().Get<Image>())
        image->SetPicture(PictureAtLevel(picture, UpgradeLevel(itemNumber)));
}

void Jug::PourInto(const Node* glass) {
    const Vec2 newTarget = glass ? glass->position + pourOffset : restPosition;  // no glass: the jug goes back
    // SetCupState calls this at every change, and a repeated target mustn't restart the move or
    // interrupt the stream.
    if (std::exchange(target, newTarget) == newTarget) return;  // already there or on its way
    StopTweens(node());
    Node& stream = Part(*this, "stream");
    stream.SetActive(false);
    Animate(node()).TurnTo(glass ? 45 : 0).Over(0.25f);
    Animate(node()).MoveTo(target).Over(0.25f).Ease(Ease::InOutQuad).Then([this, &stream, isPouring = !!glass] {
        // The stream comes first, because DrinkMachine's onPouring handler relies on IsPouring to
        // choose the glass's picture.
        stream.SetActive(isPouring);
        if (isPouring && onPouring) onPouring();
    });
}

bool Jug::IsPouring() const { return Part(*this, "stream").IsActive(); }
