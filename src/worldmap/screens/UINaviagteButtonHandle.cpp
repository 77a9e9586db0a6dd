/*
 * Fills the tabs for the current world's restaurants and opens the one that contains the player's
 * current level. Each choice of a tab goes through OpenTab, which either shows a restaurant with
 * its stars and level buttons or, for the last two tabs, leaves for a place on the map. Whatever
 * scrolls the map goes through CloseThen, so the popup closes first and the scrolling follows. The
 * restaurant shown last is remembered, both for the button below the picture and for returning
 * from the locked truck's tab.
 */
#include "worldmap/screens/UINaviagteButtonHandle.h"

#include <utility>
#include <vector>

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Layout.h"
#include "platform/widgets/ScrollView.h"
#include "popups/Parts.h"
#include "popups/Tabs.h"
#include "popups/Tooltip.h"
#include "state/Cupcakes.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "worldmap/DragSelectLevel.h"
#include "worldmap/ManageLevel.h"

REGISTER_COMPONENT(UINaviagteButtonHandle);

namespace {
constexpr const char *TruckTab = "tab-4", *EndTab = "tab-5";  // after the tabs of the world's three restaurants
constexpr float ScrollSeconds = 1;

// The pointers refer to the entries of Restaurants, in the order of that table. This order decides
// which tab a restaurant gets, so OnShow and OpenTab must both use this function.
std::vector<const Restaurant*> RestaurantsOf(int world) {
    std::vector<const Restaurant*> restaurants;
    for (const Restaurant& restaurant : Restaurants)
        if (restaurant.world == world) restaurants.push_back(&restaurant);
    return restaurants;
}
// Counts from 0, while the tabs count from 1: index 2 gives "tab-3".
std::string TabName(size_t index) { return "tab-" + std::to_string(index + 1); }
}  // namespace

void UINaviagteButtonHandle::OnShow() {
    const auto progress = WorldProgress::Of(GameSetting.IDWorldMap);
    const auto restaurants = RestaurantsOf(progress.world);
    const Restaurant* current = RestaurantOfLevel(progress.world, progress.currentLevel);
    // The first tab stays chosen if no restaurant of this world contains the current level.
    std::string currentTab = TabName(0);
    for (size_t i = 0; i < restaurants.size(); ++i) {
        ShowPicture(*this, TabName(i) + "/picture",
                    LandmarkPicture(*restaurants[i], progress.openRestaurants.contains(restaurants[i]->id)));
        SetTextKey(*this, TabName(i) + "/words", "ResName" + std::to_string(restaurants[i]->id));
        if (restaurants[i] == current) currentTab = TabName(i);
    }
    // Must be set before Choose is called below, or the first tab would be chosen without being
    // filled.
    tabs->onChosen = [this](const std::string& tab) { OpenTab(tab); };
    // Choose calls onChosen only if the tab changes.
    if (tabs->ChosenTab() == currentTab) OpenTab(currentTab);
    else tabs->Choose(currentTab);
}

void UINaviagteButtonHandle::OpenTab(const std::string& tab) {
    // These two tabs have no restaurant, so they must be handled before the lookup below.
    // Returning here also leaves shownRestaurantTab at the last restaurant's tab.
    if (tab == TruckTab) return scrollToIceCreamTruck();
    if (tab == EndTab) return scrollToComingSoon();
    const auto progress = WorldProgress::Of(GameSetting.IDWorldMap);
    // "tab-1" belongs to the world's first restaurant.
    const Restaurant& info = *RestaurantsOf(progress.world).at(static_cast<size_t>(tab.back() - '1'));
    // Set before ShowLevels, which reads the restaurant from this field.
    shownRestaurant = info.id;
    shownRestaurantTab = tab;
    // The node has this name in every world, whichever restaurant it shows.
    FitPicture(*this, "landmark-breakfast",
               LandmarkPicture(info, progress.openRestaurants.contains(shownRestaurant)), {0, 90}, {290, 255});
    int stars = 0;
    // Both ends of the range count, and a level is worth up to three stars: levels 11 to 20 give a
    // total of 3 * (20 - 11 + 1) = 30.
    for (int level = info.firstLevel; level <= info.lastLevel; ++level) stars += progress.Stars(level);
    SetText(*this, "place-stars",
            std::to_string(stars) + "/" + std::to_string(3 * (info.lastLevel - info.firstLevel + 1)));
    ShowLevels();
}

// Shows the same level buttons as the map, but those behind the next gate look locked instead of being hidden.
void UINaviagteButtonHandle::ShowLevels() {
    const Restaurant& info = *FindRestaurant(shownRestaurant);
    const auto progress = WorldProgress::Of(info.world);
    // All tabs share one list, so the buttons of the previous restaurant have to go first.
    for (Node* child : content->Children()) child->Remove();
    // Stays empty if the current level belongs to another restaurant; the list then stays at its
    // start.
    Ref<Node> currentButton;
    for (int number = info.firstLevel; number <= info.lastLevel; ++number) {
        Node& node = TheStage().Spawn("map/level", *content);
        auto* level = node.Get<DragSelectLevel>();
        level->idLevel = number;
        level->Show(progress, LevelLook::Locked);
        // The outer closure needs the popup to close it. The inner one runs after that, so it
        // holds only the level's number.
        node.Get<Button>()->OnClick.Set([this, number] {
            CloseThen([number] {
                if (auto map = ManageLevel::Instance()) map->Scrollmap1(number, ScrollSeconds);
            });
        });
        if (number == progress.currentLevel) currentButton = &node;
    }
    // The buttons need their final places before the list can scroll to one of them.
    content->Get<Layout>()->Arrange();
    auto* scrollView = Part(*this, "levels").Get<ScrollView>();
    // Resets the position that the previous tab left behind.
    scrollView->SetScrollFraction({0, 0});
    if (currentButton) scrollView->ScrollTo(*currentButton);
}

// Only the first request counts: while the popup is closing, another tap can't replace the stored
// action. The action runs after closing, so it should hold copies of values rather than the popup.
void UINaviagteButtonHandle::CloseThen(std::function<void()> action) {
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    onClosed = std::move(action);
    HidePopup();
}

void UINaviagteButtonHandle::scrollToRestaurant() {
    CloseThen([id = shownRestaurant] {
        if (auto map = ManageLevel::Instance()) map->ScrollToRestaurant(id, ScrollSeconds);
    });
}

void UINaviagteButtonHandle::scrollToIceCreamTruck() {
    if (!Cupcakes::AreUnlocked()) {
        // OnShow always opens a restaurant's tab first, so there is one to return to. It is never
        // the truck's own tab, so this can't call itself endlessly.
        tabs->Choose(shownRestaurantTab);  // goes back to the previous tab
        ShowTooltip(Translate("Unlockatlevel1", {std::to_string(GameSetting._openCupcake)}),
                    Part(*this, TruckTab));
        return;
    }
    CloseThen([] {
        if (auto map = ManageLevel::Instance()) map->ScrollToNode("cupcake-truck", ScrollSeconds);
    });
}

void UINaviagteButtonHandle::scrollToComingSoon() {
    CloseThen([] {
        auto map = ManageLevel::Instance();
        if (!map) return;
        // One place beyond the last level: in a world with 60 levels, this is 61.
        const int endOfPath = WorldProgress::Of(GameSetting.IDWorldMap).levelCount + 1;
        map->Scrollmap1(endOfPath, ScrollSeconds);
        // Subscribers don't get this popup, which keeps its gift from being granted twice.
        if (!GameData.IsNewsletterSubscriber()) OpenPopup("coming-soon");
    });
}

// Only scrollToRestaurant is registered as an action; the truck and the end of the path are
// reached through OpenTab.
void UINaviagteButtonHandle::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("tabs", tabs);
    f("content", content);
    f.Action("scrollToRestaurant", &UINaviagteButtonHandle::scrollToRestaurant);
}
