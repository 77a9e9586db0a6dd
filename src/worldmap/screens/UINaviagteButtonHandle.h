// An overview of a world. Each restaurant has a tab with its picture, stars and levels; a tap on a level or on the
// button below the picture closes the screen and scrolls the map there. The last two tabs, for the cupcake truck and
// the end of the path, have no content: choosing one closes the screen and scrolls the map at once.
#pragma once
#include <functional>
#include <string>

#include "popups/UIPopup.h"

class Tabs;

class UINaviagteButtonHandle : public UIPopup {
  public:
    void scrollToRestaurant();     // the restaurant on the selected tab
    void scrollToIceCreamTruck();  // in fact the cupcake truck; while it is locked, only shows a tooltip
    void scrollToComingSoon();     // the end of the path; then offers the newsletter about new levels

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void OpenTab(const std::string& tab);
    void ShowLevels();
    void CloseThen(std::function<void()> action);

    Ref<Tabs> tabs;
    Ref<Node> content;  // the parent of the level buttons
    int shownRestaurant = 0;
    std::string shownRestaurantTab;  // selected again if the player taps the locked truck's tab
};
