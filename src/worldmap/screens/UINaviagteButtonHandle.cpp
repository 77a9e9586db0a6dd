#include "worldmap/screens/UINaviagteButtonHandle.h"

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/text/Language.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Layout.h"
#include "platform/widgets/ScrollView.h"
#include "popups/Note.h"
#include "popups/Parts.h"
#include "popups/Tabs.h"
#include "state/Cupcakes.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "worldmap/DragSelectLevel.h"
#include "worldmap/ManageLevel.h"

REGISTER_COMPONENT(UINaviagteButtonHandle);

namespace {
constexpr const char *Truck = "tab-4", *End = "tab-5";

std::vector<const Restaurant*> OfWorld(int world) {
    std::vector<const Restaurant*> found;
    for (const Restaurant& one : Restaurants)
        if (one.world == world) found.push_back(&one);
    return found;
}
std::string Tab(size_t index) { return "tab-" + std::to_string(index + 1); }
}  // namespace

void UINaviagteButtonHandle::OnShow() {
    const auto now = WorldProgress::Of(GameSetting.IDWorldMap);
    const auto places = OfWorld(now.world);
    const Restaurant* here = RestaurantOfLevel(now.world, now.newest);
    std::string chosen = Tab(0);
    for (size_t i = 0; i < places.size(); ++i) {
        ShowPicture(*this, Tab(i) + "/picture",
                    Landmark(*places[i], now.openRestaurants.contains(places[i]->id)));
        SayTerm(*this, Tab(i) + "/words", "ResName" + std::to_string(places[i]->id));
        if (places[i] == here) chosen = Tab(i);
    }
    tabs->onChosen = [this](const std::string& tab) { Choose(tab); };
    if (tabs->Chosen() == chosen) Choose(chosen);
    else tabs->Choose(chosen);
}

void UINaviagteButtonHandle::Choose(const std::string& tab) {
    if (tab == Truck) return scrollToIceCreamTruck();
    if (tab == End) return scrollToComingSoon();
    const auto now = WorldProgress::Of(GameSetting.IDWorldMap);
    const Restaurant& its = *OfWorld(now.world).at(static_cast<size_t>(tab.back() - '1'));
    restaurant = its.id;
    tabOfRestaurant = tab;
    FitPicture(*this, "landmark-breakfast", Landmark(its, now.openRestaurants.contains(restaurant)), {0, 90},
               {290, 255});
    int stars = 0;
    for (int level = its.firstLevel; level <= its.lastLevel; ++level) stars += now.Stars(level);
    Say(*this, "place-stars",
        std::to_string(stars) + "/" + std::to_string(3 * (its.lastLevel - its.firstLevel + 1)));
    ShowLevels();
}

// Shows the same level buttons as the map.
void UINaviagteButtonHandle::ShowLevels() {
    const Restaurant& its = *FindRestaurant(restaurant);
    const auto now = WorldProgress::Of(its.world);
    for (Node* old : content->Children()) old->Remove();
    Ref<Node> newest;
    for (int number = its.firstLevel; number <= its.lastLevel; ++number) {
        Node& node = TheStage().Spawn("map/level", *content);
        auto* level = node.Get<DragSelectLevel>();
        level->idLevel = number;
        level->Show(now, true);
        node.Get<Button>()->OnClick.Set([this, number] {
            Leave([number] {
                if (auto path = ManageLevel::Instance()) path->Scrollmap1(number, 1);
            });
        });
        if (number == now.newest) newest = &node;
    }
    content->Get<Layout>()->Arrange();
    auto* rowsView = Part(*this, "levels").Get<ScrollView>();
    rowsView->SetPosition({0, 0});
    if (newest) rowsView->Show(*newest);
}

void UINaviagteButtonHandle::Leave(std::function<void()> then) {
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    onClosed = std::move(then);
    HidePopup();
}

void UINaviagteButtonHandle::scrollToRestaurant() {
    Leave([its = restaurant] {
        if (auto path = ManageLevel::Instance()) path->ShowRestaurant(its, 1);
    });
}

void UINaviagteButtonHandle::scrollToIceCreamTruck() {
    if (!Cupcakes::AreOffered()) {
        tabs->Choose(tabOfRestaurant);
        ShowNote(Translate("Unlockatlevel1", {std::to_string(GameSetting._openCupcake)}), Part(*this, Truck));
        return;
    }
    Leave([] {
        if (auto path = ManageLevel::Instance()) path->ShowPlace("cupcake-truck", 1);
    });
}

void UINaviagteButtonHandle::scrollToComingSoon() {
    Leave([] {
        auto path = ManageLevel::Instance();
        if (!path) return;
        path->Scrollmap1(WorldProgress::Of(GameSetting.IDWorldMap).levels + 1, 1);
        if (!GameData.IsSubscriber()) OpenPopup("coming-soon");
    });
}

void UINaviagteButtonHandle::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("tabs", tabs);
    f("content", content);
    f.Action("scrollToRestaurant", &UINaviagteButtonHandle::scrollToRestaurant);
}
