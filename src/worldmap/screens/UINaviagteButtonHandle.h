// An overview of a world, with a tab for each restaurant and its levels, for the cupcake truck and for the
// end of the path. A tap on any of them closes the screen and scrolls the map there.
#pragma once
#include "popups/UIPopup.h"

class Tabs;

class UINaviagteButtonHandle : public UIPopup {
  public:
    void scrollToRestaurant();  // the one on the selected tab
    void scrollToIceCreamTruck();
    void scrollToComingSoon();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void OpenTab(const std::string& tab);
    void ShowLevels();
    void CloseThen(std::function<void()> action);

    Ref<Tabs> tabs;
    Ref<Node> content;
    int restaurant = 0;
    std::string restaurantTab;  // the last one that was open
};
