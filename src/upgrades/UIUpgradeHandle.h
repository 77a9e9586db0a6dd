// The upgrade screen of the current restaurant: a card for each item, and the details of the selected item. At
// first, the recommended item is selected. Functions take the item's number in its restaurant, see
// state/Items.h.
#pragma once
#include <vector>

#include "app/PendingRewards.h"
#include "popups/UIPopup.h"
#include "upgrades/ItemUpgrade.h"

class InfoUpgrade;
class ItemHandle;
class ScrollView;

class UIUpgradeHandle : public UIPopup {
  public:
    void OnCardTapped(int itemNumber);
    void SelectAndScrollTo(int itemNumber);
    void OnUpgradeBought(int itemNumber);  // shows the result, then recommends the next upgrade
    void OnShowPopupIAP();                 // opens the shop on top

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnClose() override;

  private:
    void AddCards();
    void ShowNewlyUnlocked();
    // Marks and selects the recommended item. If there is none, selects the item just bought, or the first pan.
    void CheckRecomend(int boughtItem = 0);
    void Select(int itemNumber);
    void RecordDueGifts();   // coins for buying a third, two thirds and all of the upgrades
    void GiveDueGifts();     // shows them
    Task GiveMissedGifts();  // waits for the opening animation, then gives gifts due from earlier visits
    Task ShowPurchaseResult(int itemNumber);
    const ItemUpgrade* Find(int itemNumber) const;

    std::vector<ItemUpgrade> upgrades;
    std::vector<Ref<ItemHandle>> LstItemHandle;
    Ref<InfoUpgrade> info;
    Ref<ScrollView> _scroll;
    Reward gift;  // recorded, but not shown yet
    PendingRewards pendingGift;
    bool isUpgrading = false;  // the result of a purchase is being shown, and no other purchase can start
    int nextItem = 0;          // the card that was tapped meanwhile; it is selected afterwards
};
