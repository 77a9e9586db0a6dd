#include "popups/Tabs.h"

#include "app/AudioManage.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/Parts.h"
#include "popups/Tooltip.h"

REGISTER_COMPONENT(Tabs);

namespace {
constexpr std::string_view ChosenPicture = "hub/parts/tab-on", OtherPicture = "hub/parts/tab-off";
constexpr Vec2 Growth{8, 12}, Lift{0, 2};  // of the chosen tab, as in the drawings

// Call this only when `isChosen` changes: it enlarges the tab or undoes that.
void SetLook(Node& tab, bool isChosen) {
    float sign = isChosen ? 1 : -1;
    tab.size += Growth * sign;
    tab.position += Lift * sign;
    tab.Get<Image>()->SetPicture(isChosen ? ChosenPicture : OtherPicture);
    for (Text* label : tab.GetAll<Text>()) {
        label->outline = Color::FromHex(isChosen ? "#8f1f4c" : "#7a3f20");
        label->node().colour = Color::FromHex(isChosen ? "#ffffff" : "#fff0d6");
    }
}
}

void Tabs::OnCreate() {
    for (Node* tab : node().Children()) {
        if (!tab->name.starts_with("tab-")) continue;
        // The layout already draws one tab as chosen, with its larger size.
        if (tab->Get<Image>()->picture == Picture::TryFind(ChosenPicture)) chosenTab = tab->name;
        auto& button = tab->Add<Button>();
        button.hasPressAnimation = false;
        button.OnClick.Add([this, name = tab->name] {
            if (name != chosenTab) AudioManage::PlayButtonNormalClick();
            Choose(name);
        });
    }
}

void Tabs::Choose(const std::string& tab) {
    if (tab == chosenTab) return;
    Node& next = Part(*this, tab);
    if (!chosenTab.empty()) SetLook(Part(*this, chosenTab), false);
    SetLook(next, true);
    chosenTab = tab;
    HideTooltip(node());  // it belongs to the previous tab
    if (onChosen) onChosen(tab);
}
