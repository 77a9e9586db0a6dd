// The shop: gems and baskets for money, helpers for gems, the bundle of the day. It opens over the map and over a level; what
// stood below is uncovered when it closes.
#pragma once
#include "popups/UIPopup.h"
#include "state/Kinds.h"

class ShopController : public UIPopup {
  public:
    static ShopController* Open(TAB_IAP tab);
    static bool HasFilms();  // that pay with gems

    void OnShowShop(TAB_IAP tab);
    void MoreIAP();  // all packs for money, in a list
    void WatchVideo();

    void OnCreate() override;
    void OnUncovered() override;
    void Fields(FieldList& f) override;
    void OnDestroy() override;

  protected:
    void OnShow() override;

  private:
    static inline TAB_IAP first = TAB_IAP::GEM;  // that it opens with
    void ShowPage(const std::string& tab);
    Ref<Node> allPacks;
};
