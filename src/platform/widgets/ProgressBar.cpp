#include "platform/widgets/ProgressBar.h"

#include "platform/scene/FieldList.h"
#include "platform/widgets/Image.h"

REGISTER_COMPONENT(ProgressBar);

void ProgressBar::OnCreate() {
    if (!filling) filling = node().Find("filling");
    if (!tip) tip = node().Find("tip");
    if (!filling) return;
    Rect bounds = filling->Bounds();
    fullWidth = bounds.size.x;
    left = filling->position.x + bounds.origin.x;
    SetValue(value);
}

void ProgressBar::SetValue(float fraction) {
    value = std::clamp(fraction, 0.0f, 1.0f);
    if (!filling || fullWidth == 0) return;  // before OnCreate, which shows the value later
    auto* image = filling->Get<Image>();
    if (image && image->fill != Fill::None) {
        image->fillAmount = value;  // the node keeps its size, and the image shows a part of the picture
    } else {
        filling->size.x = fullWidth * value;
        filling->position.x = left + filling->size.x * filling->pivot.x;
        if (image) image->isShown = value > 0;
    }
    if (tip) tip->position.x = left + fullWidth * value;
}

void ProgressBar::Fields(FieldList& f) {
    f("value", value);
    f("filling", filling);
    f("tip", tip);
}
