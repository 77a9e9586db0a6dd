#include "platform/widgets/IconTextLayout.h"

#include "platform/scene/FieldList.h"
#include "platform/widgets/Text.h"

REGISTER_COMPONENT(IconTextLayout);

void IconTextLayout::Fields(FieldList& f) { f("gap", gap); }

void IconTextLayout::OnUpdate() {
    Node& text = node();
    Node& icon = text.Parent()->Child(0);
    Rect textBounds, iconBounds = icon.Bounds();
    // If the text itself is the first child, there is no icon, and the text stays where it is.
    if (&icon == &text || !text.Get<Text>()->Bounds(textBounds)) return;
    float textOffset = icon.IsSelfActive() ? iconBounds.size.x * icon.scale.x + gap : 0;
    float left = -(textOffset + textBounds.size.x * text.scale.x) / 2;
    icon.position.x = left - iconBounds.origin.x * icon.scale.x;
    text.position.x = left + textOffset - textBounds.origin.x * text.scale.x;
}
