// All upgrades of the current restaurant: a card for each item, the best next purchase marked and shown in detail. It lies on
// top of the screen the player came from and uncovers it again.
#pragma once
#include "popups/UIPopup.h"
#include "upgrades/Offers.h"

class InfoUpgrade;
class ItemHandle;
class ScrollView;

class UIUpgradeHandle : public UIPopup {
  public:
    void Choose(int product);  // a card was tapped
    void LeadTo(int product);  // opens with this one in view instead of the one it advises
    void Bought(int product);
    void OnShowPopupIAP();  // the shop, on top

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
    const Offer* Find(int product) const;

    std::vector<Offer> offers;
    std::vector<Ref<ItemHandle>> LstItemHandle;
    Ref<InfoUpgrade> info;
    Ref<ScrollView> _scroll;
    bool isUpgrading = false;  // a purchase is celebrated: until the next advice nothing can be tapped or bought
};
