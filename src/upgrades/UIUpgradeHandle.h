// The upgrade screen of the current restaurant: a card for each item, and the details of the selected one. At
// first, that is the recommended item.
#pragma once
#include "popups/UIPopup.h"
#include "upgrades/ItemUpgrade.h"

class InfoUpgrade;
class ItemHandle;
class ScrollView;

class UIUpgradeHandle : public UIPopup {
  public:
    void Choose(int product);    // the player has tapped its card
    void ShowItem(int product);  // selects this item and scrolls to its card
    void OnBought(int product);  // shows the result, then recommends the next upgrade
    void OnShowPopupIAP();       // opens the shop on top

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void AddCards();
    void UnlockNewCards();
    void CheckRecomend(int boughtProduct = 0);
    void Select(int product);
    void GiveDueGifts();
    Task GiveMissedGifts();
    Task FinishPurchase(int product);
    const ItemUpgrade* Find(int product) const;

    std::vector<ItemUpgrade> upgrades;
    std::vector<Ref<ItemHandle>> LstItemHandle;
    Ref<InfoUpgrade> info;
    Ref<ScrollView> _scroll;
    bool isUpgrading = false;  // a purchase is being shown; until that is over, only locked cards can be selected
};
