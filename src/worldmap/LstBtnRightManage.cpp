#include "worldmap/LstBtnRightManage.h"

#include <algorithm>

#include "popups/Parts.h"
#include "popups/TimeText.h"
#include "shop/PiggyBank.h"
#include "shop/TimedSale.h"
#include "state/GameSetting.h"

REGISTER_COMPONENT(LstBtnRightManage);

void LstBtnRightManage::OnEnable() {
    txtGems.text = Part(*this, "piggy-gems").Get<Text>();
    // The gems of the last win are already stored. The button doesn't count them until they have flown to it.
    const int gemsInFlight = GameSetting.CollectPiggy ? GameSetting.GemCollectPiggy : 0;
    txtGems.Show(PiggyBank::Gems() - gemsInFlight);
    ShowTimes();
    Every(RealSeconds(0.5f), "times", [this] { ShowTimes(); });
}

void LstBtnRightManage::ShowTimes() {
    int kitSeconds =
        std::max(TimedSale::SecondsLeft(PACK_IAP::STARTERKIT1), TimedSale::SecondsLeft(PACK_IAP::STARTERKIT2));
    // During a sale of starter kits, the offers button shows the time left; otherwise it has a fixed label.
    if (kitSeconds > 0) SetText(*this, "offers-time", CountdownText(kitSeconds));
    else SetTextKey(*this, "offers-time", "BtnOffers");
    SetText(*this, "piggy-time", CountdownText(PiggyBank::SecondsLeft()));
}

Node* LstBtnRightManage::PiggyButton() const {
    Node& button = Part(*this, "button-piggy");
    return button.IsActive() ? &button : nullptr;
}

void LstBtnRightManage::CountUpPiggyGems() { txtGems.CountTo(PiggyBank::Gems()); }
