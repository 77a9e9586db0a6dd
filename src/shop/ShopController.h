// The shop: gems and mixed baskets for money, boosters for gems, and the bundle of the day.
// It can open over the map, a level or another popup.
#pragma once
#include <string>

#include "popups/UIPopup.h"
#include "state/SharedTypes.h"

class ShopController : public UIPopup {
  public:
    static ShopController* Open(TAB_IAP tab);
    static bool HasRewardedAds();  // the game has an ad network; an ad may still fail to load

    void OnShowShop(TAB_IAP tab);  // switches to a tab
    void MoreIAP();                // opens a list of all gem packs and baskets
    void WatchVideo();             // opens a popup that offers gems or coins for watching an ad

    void OnCreate() override;
    void OnUncovered() override;
    void Fields(FieldList& f) override;
    void OnDestroy() override;

  protected:
    void OnShow() override;

  private:
    // The tab that OnShow reports to analytics. OnShow runs before Open switches to this tab.
    static inline TAB_IAP initialTab = TAB_IAP::GEM;
    void ShowPage(const std::string& tab);  // `tab` is the name of the tab's node, such as "tab-gems"
    Ref<Node> allPacks;                     // the list that MoreIAP opens
};
