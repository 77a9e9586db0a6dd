// An overview of a world: each restaurant with its levels and stars, the cupcake truck and the end of the
// path. A tap on a place shows it on the map.
#pragma once
#include "popups/UIPopup.h"

class Tabs;

class UINaviagteButtonHandle : public UIPopup {
  public:
    void scrollToRestaurant();  // the chosen one
    void scrollToIceCreamTruck();
    void scrollToComingSoon();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void Choose(const std::string& tab);
    void ShowLevels();
    void Leave(std::function<void()> then);

    Ref<Tabs> tabs;
    Ref<Node> content;
    int restaurant = 0;
    std::string tabOfRestaurant;
};
