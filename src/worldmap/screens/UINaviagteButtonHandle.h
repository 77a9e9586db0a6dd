// All places of a world at a glance: each restaurant with its levels and stars, the cupcake truck, the end of the way. What is
// tapped here is shown on the map.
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
