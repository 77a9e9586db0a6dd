/*
 * Shows a pair of key counts as a bar and as text.
 */
#include "worldmap/screens/KeysPopup.h"

#include <algorithm>
#include <string>

#include "platform/scene/FieldList.h"
#include "platform/widgets/ProgressBar.h"
#include "platform/widgets/Text.h"

void KeysPopup::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("keys", keyBar);
    f("txtKey", txtKey);
}

void KeysPopup::ShowKeys(int held, int needed) {
    // Holding 3 of 4 keys gives 0.75. If needed is 0, max() prevents a division by zero.
    keyBar->SetValue(static_cast<float>(held) / static_cast<float>(std::max(1, needed)));
    txtKey->SetText(std::to_string(held) + "/" + std::to_string(needed));
}
