#include "platform/widgets/ProgressBar.h"

#include <algorithm>

#include "platform/scene/FieldList.h"
#include "platform/widgets/Image.h"

REGISTER_COMPONENT(ProgressBar);

void ProgressBar::OnCreate() {
    if (!fill) fill = node().Find("filling");
    if (!tip) tip = node().Find("tip");
    if (!fill) return;
    Rect bounds = fill->Bounds();
    fullWidth = bounds.size.x;
    left = fill->position.x + bounds.origin.x;
    SetValue(value);
}

void ProgressBar::SetValue(float fraction) {
    value = std::clamp(fraction, 0.0f, 1.0f);
    if (!fill || fullWidth == 0) return;  // before OnCreate, which shows the value later
    auto* image = fill->Get<Image>();
    if (image && image->fill != Fill::None) {
        image->fillAmount = value;  // the node keeps its size, and the image shows a part of the picture
    } else {
        fill->size.x = fullWidth * value;
        fill->position.x = left + fill->size.x * fill->pivot.x;
        if (image) image->isShown = value > 0;
    }
    if (tip) tip->position.x = left + fullWidth * value;
}

void ProgressBar::Fields(FieldList& f) {
    f("value", value);
    f("filling", fill);
    f("tip", tip);
}
