#include "worldmap/DragSelectLevel.h"

#include "app/AudioManage.h"
#include "app/LevelSetup.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/Note.h"
#include "state/GameSetting.h"
#include "state/Hearts.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "worldmap/TopBarMap.h"
#include "worldmap/UIMapHandle.h"
#include "worldmap/screens/LevelScreen.h"

REGISTER_COMPONENT(DragSelectLevel);

namespace {
struct Stars {
    const char* picture;
    float scale, below;
};
constexpr Stars StarPictures[] = {
    {"map1/parts/stars-1", 0.55f, 26}, {"map1/parts/stars-2", 0.5f, 25}, {"map1/parts/stars-3", 0.45f, 15}};

constexpr const char* Gates[] = {"map1/parts/node-end", "map1/parts/node-end-open"};
}  // namespace

LevelLook LookOf(const WorldProgress& now, int level) {
    if (level > now.levels) return LevelLook::End;
    if (level == now.lock) return LevelLook::Lock;
    if (level > now.lock) return LevelLook::Hidden;
    if (now.WaitsForFirstRestaurant() && level > 1) return LevelLook::Hidden;
    if (level == now.newest) return now.Stars(level) > 0 ? LevelLook::Won : LevelLook::Newest;
    return level < now.newest ? LevelLook::Won : LevelLook::Closed;
}

void DragSelectLevel::Fields(FieldList& f) {
    f("idLevel", idLevel);
    f("halo", halo);
    f("imageButton", imageButton);
    f("star", star);
    f("markKey", markKey);
    f("markCard", markCard);
    f("txtLevel", txtLevel);
    f.Action("ClickButton", &DragSelectLevel::ClickButton);
}

void DragSelectLevel::Show(const WorldProgress& now, bool beyondLock) {
    look = LookOf(now, idLevel);
    if (beyondLock && look == LevelLook::Hidden) look = LevelLook::Closed;
    const Restaurant& kitchen = *RestaurantOfLevel(now.world, idLevel);
    bool isLevel = look == LevelLook::Won || look == LevelLook::Newest || look == LevelLook::Closed;
    std::string won = "map" + std::to_string(now.world) + "/parts/node-done-" + std::string(kitchen.theme);
    node().SetActive(look != LevelLook::Hidden);
    imageButton->Get<Image>()->Show(look == LevelLook::Lock     ? "map1/parts/node-lock"
                                    : look == LevelLook::End    ? Gates[now.HasAllKeys()]
                                    : look == LevelLook::Newest ? "map1/parts/node-current"
                                    : look == LevelLook::Closed ? "map1/parts/node-closed"
                                                                : won);
    halo->SetActive(idLevel == now.newest);
    if (auto* button = Get<Button>())
        button->interactable = look != LevelLook::Closed && (look != LevelLook::End || idLevel == now.lock);

    int stars = isLevel ? now.Stars(idLevel) : 0;
    star->SetActive(stars > 0);
    if (stars > 0) {
        const Stars& shape = StarPictures[stars - 1];
        star->Get<Image>()->Show(shape.picture);
        star->scale = {shape.scale, shape.scale};
        star->at = {0, -shape.below};
    }
    txtLevel->node().SetActive(isLevel);
    txtLevel->node().at.y = stars > 0 ? 2 : -1;
    txtLevel->outline = Color::Hex(look == LevelLook::Newest   ? "#2f6d10"
                                   : look == LevelLook::Closed ? "#84739c"
                                                               : kitchen.outline);
    txtLevel->Say(std::to_string(idLevel));
    markKey->SetActive(IsOpen() && !LevelProgress::HasKey(now.world, idLevel));
    markCard->SetActive(IsOpen() && !LevelProgress::HasCard(now.world, idLevel));
}

void DragSelectLevel::Reveal(Vec2 from, float after) {
    StopTweens(node());
    node().at = from;
    node().scale = {0, 0};
    Animate(node())
        .ScaleTo(0.5f)
        .Over(0.2f)
        .Delay(after)
        .Then(&AudioManage::PlayButtonNormalClick)
        .Next()
        .MoveTo(place)
        .Over(0.5f)
        .Next()
        .ScaleTo(1)
        .Over(0.2f)
        .Ease(Ease::OutBack)
        .RealTime();
}

void DragSelectLevel::ClickButton() {
    AudioManage::PlayLvBtnClick();
    auto now = WorldProgress::Of(GameSetting.IDWorldMap);
    auto hub = UIMapHandle::Instance();
    if (!hub) return;
    if (idLevel == now.lock) {
        if (now.HasAllKeys() && !LevelProgress::WasEntered(now.world + 1)) hub->OnShowUnlockWorld();
        else if (now.HasAllKeys()) hub->OnShowPopupWorldMap();
        else if (now.HasKeysForLock()) hub->OnShowPopupUnlock();
        else hub->OnShowFindKey();
        return;
    }
    if (!IsOpen()) return;
    const Restaurant* kitchen = RestaurantOfLevel(now.world, idLevel);
    bool allWon = now.Stars(idLevel) == 3;
    if (!allWon && !MayPlay()) {
        if (auto bar = TopBarMap::Instance()) bar->BuyHeart();
        if (UIPopup* offer = TopPopup())
            offer->onClosed = [self = Ref(this)] {
                if (self && MayPlay()) self->ClickButton();
            };
        return;
    }
    if (allWon) {
        GameSetting.IDRestaurant = kitchen->id;
        GameSetting.Num_Levels = idLevel;
        GameSetting.RankLevel = 3;
    } else if (!PrepareAttempt(kitchen->id, idLevel, now.Stars(idLevel) + 1)) {
        return ShowSoon(node());
    }
    LevelScreen::Open(!allWon);
}
