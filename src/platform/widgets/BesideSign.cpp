/*
 * Places a sign and the word after it side by side, centred on their parent's origin, using their
 * current bounds and scales.
 */
#include "platform/widgets/BesideSign.h"

#include "platform/scene/FieldList.h"
#include "platform/widgets/Text.h"

REGISTER_COMPONENT(BesideSign);

void BesideSign::Fields(FieldList& f) { f("gap", gap); }

void BesideSign::OnUpdate() {
    Node& word = node();
    Node& sign = word.Parent()->Child(0);
    Rect letters, picture = sign.Bounds();
    if (&sign == &word || !word.Get<Text>()->Bounds(letters)) return;
    float before = sign.IsSwitchedOn() ? picture.size.x * sign.scale.x + gap : 0;
    // With a sign 40 wide, a gap of 10 and letters 150 wide, `left` is -100 and the word begins at
    // -50.
    float left = -(before + letters.size.x * word.scale.x) / 2;
    sign.at.x = left - picture.at.x * sign.scale.x;
    word.at.x = left + before - letters.at.x * word.scale.x;
}
