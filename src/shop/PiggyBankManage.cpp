#include "shop/PiggyBankManage.h"

#include <algorithm>
#include <string>

#include "app/AudioManage.h"
#include "platform/widgets/ProgressBar.h"
#include "popups/Parts.h"
#include "popups/TimeText.h"
#include "shop/IAPItem.h"
#include "shop/PiggyBank.h"
#include "shop/Products.h"
#include "state/GameSetting.h"

REGISTER_COMPONENT(PiggyBankManage);

void PiggyBankManage::OnShow() {
    AudioManage::PlayButtonNormalClick();
    UpdateUI();
    ShowTime();
    Every(RealSeconds(0.5f), "time", [this] { ShowTime(); });
}

void PiggyBankManage::OnUncovered() {
    if (WasBought(PACK_IAP::PIGGY_BANK)) HidePopup();  // WasBought is also true if it has expired
}

void PiggyBankManage::UpdateUI() {
    // The player can buy the piggy bank from `minGems` on. It stops growing at `maxGems`.
    int gems = PiggyBank::Gems(), minGems = GameSetting.GemPiggyMin,
        maxGems = std::max(1, GameSetting.GemPiggyMax);
    SetText(*this, "gems-now", gems);
    SetText(*this, "gems-min", minGems);
    SetText(*this, "gems-max", maxGems);
    SetTextKey(*this, "piggy-text", "PigContent", {std::to_string(minGems)});
    const char* fill = gems >= maxGems   ? "hub/parts/piggy-fill-3"
                       : gems >= minGems ? "hub/parts/piggy-fill-2"
                                         : "hub/parts/piggy-fill-1";
    ShowPicture(*this, "piggy/gems", fill);
    ShowPart(*this, "piggy/gems", gems > 0);

    // The bar's scale begins and ends a little inside its frame. As soon as there are enough gems, the
    // check mark "tick" appears at the minimum. The bubble shows the current gems.
    constexpr float ScaleInset = 12;
    Node& bar = Part(*this, "progress-bar");
    auto positionOnBar = [&](int amount) {
        float fraction = std::clamp(static_cast<float>(amount) / static_cast<float>(maxGems), 0.0f, 1.0f);
        return bar.position.x + (fraction - 0.5f) * (bar.size.x - 2 * ScaleInset);
    };
    bar.Get<ProgressBar>()->SetValue(static_cast<float>(gems) / static_cast<float>(maxGems));
    ShowPart(*this, "tick", gems >= minGems);
    Part(*this, "tick").position.x = Part(*this, "gems-min").position.x = positionOnBar(minGems);
    Part(*this, "piggy-now").position.x = positionOnBar(gems);

    auto* button = Part(*this, "buy").Get<IAPItem>();
    button->SetProduct(ProductOf(PACK_IAP::PIGGY_BANK));
    // The button is grey until there are enough gems, and after the piggy bank has expired.
    button->SetLocked(!PiggyBank::CanBeBought());
}

void PiggyBankManage::ShowTime() { SetText(*this, "countdown", CountdownText(PiggyBank::SecondsLeft())); }
