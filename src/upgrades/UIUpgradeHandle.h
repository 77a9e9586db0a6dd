// All upgrades of the current restaurant: a card for each item, with the recommended one marked and shown in detail. Opens on
// top of the screen that the player came from, and returns to it.
#pragma once
#include "popups/UIPopup.h"
#include "upgrades/ItemUpgrade.h"

class InfoUpgrade;
class ItemHandle;
class ScrollView;

class UIUpgradeHandle : public UIPopup {
  public:
    void Choose(int product);  // a card was tapped
    void LeadTo(int product);  // shows this item instead of the recommended one
    void Bought(int product);
    void OnShowPopupIAP();  // opens the shop on top

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void DealCards();
    void UnboxNew();
    void CheckRecomend(int bought = 0);
    void Show(int product);
    void GiveGifts();
    Task Greet();
    Task GoOn(int product);
    const ItemUpgrade* Find(int product) const;

    std::vector<ItemUpgrade> upgrades;
    std::vector<Ref<ItemHandle>> LstItemHandle;
    Ref<InfoUpgrade> info;
    Ref<ScrollView> _scroll;
    bool isUpgrading = false;  // a purchase is being celebrated; only locked cards can be viewed
};
