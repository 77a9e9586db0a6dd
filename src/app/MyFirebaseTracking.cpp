/*
 * Builds the names and parameters of analytics events from the current game state and hands them
 * to MyFirebase. Many functions share one of three helpers: Track() adds the fields of the level,
 * TrackResult() the goal and the boosters used, TrackPackDownload() the source of a download. The
 * state is read at the moment of the call, so an event about a level has to be sent while
 * GameSetting still holds that level. The functions for coins, gems and watched ads also change
 * the game's own numbers, so they must be called once per change.
 */
#include "app/MyFirebaseTracking.h"

#include <algorithm>
#include <cstdint>
#include <initializer_list>
#include <utility>

#include "app/MyFirebase.h"
#include "platform/device/Device.h"
#include "platform/scene/SceneLoader.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "state/AppHooks.h"
#include "state/BoosterTable.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"
#include "state/Restaurants.h"

namespace {
using Text = const std::string&;  // not the widget of this name

// An underscore goes before each number except the first, which is recognized by the text still
// being empty: {3, 2} gives "3_2", and {3} gives "3".
std::string Join(std::initializer_list<int> numbers) {
    std::string joined;
    for (int number : numbers) joined += (joined.empty() ? "" : "_") + std::to_string(number);
    return joined;
}

std::string LevelCode() {  // restaurant, star to win, level: "3_2_0045"
    return Join({GameSetting.IDRestaurant, GameSetting.RankLevel}) + "_" +
           GetLevelTrackingFormat(GameSetting.Num_Levels);
}

// The fields of `more` are set last, so they win if both objects have a field of the same name.
Json Merge(Json parameters, const Json& more) {
    for (auto& [name, value] : more.Fields()) parameters.Set(name, value);
    return parameters;
}

Json LevelFields() {
    return Json::Object{{"level", GameSetting.Num_Levels}, {"res_id", GameSetting.IDRestaurant}};
}

// Used for pack downloads, which are reported without "res_level_id".
Json LevelAndSceneFields() {
    return Merge(LevelFields(), Json::Object{{"sceneName", TheStage().SceneName()}});
}

// "res_level_id" is the level's number within its restaurant, "level" the one within the world.
Json AllLevelFields() {
    return Merge(LevelFields(), Json::Object{{"res_level_id", std::to_string(CheckLevelRest())},
                                             {"sceneName", TheStage().SceneName()}});
}

// The level's fields are merged in last, so a caller can't replace "level", "res_id",
// "res_level_id" or "sceneName" through `parameters`.
void Track(const std::string& event, const Json& parameters = {}) {
    MyFirebase.TrackEvent(event, Merge(parameters, AllLevelFields()));
}

// For names that become part of an event's name: "Free Gems" gives "Free_Gems".
std::string ReplaceSpaces(std::string name) {
    std::ranges::replace(name, ' ', '_');
    return name;
}

// "MAP" on maps and in the resort, "GAMEPLAY" in a level, "" elsewhere.
std::string Location() {
    if (IsPlayerOnMap() || TheStage().SceneIndex() == GameConstan.id_scene_Resort) return "MAP";
    return IsPlayerInKitchen() ? "GAMEPLAY" : "";
}

// `before` must be the balance before the change, because the new one is calculated here, not
// read. With 500 coins and a change of -120, "value_after" is 380.
void TrackChange(const std::string& event, int before, Text changeType, Text desc, Text detail, int change) {
    Json parameters = Json::Object{{"change_type", changeType}, {"desc", desc}, {"detail", detail}};
    // A negative change is sent as text, a positive one as a number.
    parameters.Set("value_change", change < 0 ? Json(std::to_string(change)) : Json(change));
    // Widened to 64 bits before the addition, because the sum of two ints could overflow.
    parameters.Set("value_after", int64_t{before} + change);
    parameters.Set("value_before", before);
    // Outside maps, the resort and levels, the field is left out.
    if (std::string location = Location(); !location.empty()) parameters.Set("location", location);
    MyFirebase.TrackEvent(event, parameters);
}

// `more` holds what only the caller knows: the sources of the coins after a win, or the reason for
// a loss. Flags are converted with int{} to arrive as 0 or 1, because TrackEvent() would send a
// bool as a word.
void TrackResult(const std::string& event, const Json& more) {
    auto& level = GameSetting;
    // "target_type" joins three numbers: mode 1, type 0 and condition 2 give "1_0_2".
    Json parameters =
        Json::Object{{"current_lvl", LevelCode()},
                     {"point", GoalProgress()},
                     {"target_type", Join({level.Mode_Level, level.Type_Level, level.Condition_Level})},
                     {"target_value", std::to_string(level.GOAL)}};
    // The boosters used in this level. NMC: more guests, NMT: more time.
    Json boostersAndScene = Json::Object{{"bstNofire", int{level.isNofire}},
                                         {"bstTimer", int{level.isNoTimer}},
                                         {"bstPrice", int{level.isNoPrice}},
                                         {"bstSpeed", level.Count_Speed},
                                         {"bstPatience", level.Count_Pacitence},
                                         {"bstFastcook", int{level.isUsingFaskcook}},
                                         {"bstNMC", level.Count_NMC},
                                         {"bstNMT", level.Count_NMT},
                                         {"bst2nd", level.Count_2nd},
                                         {"res_id", level.IDRestaurant},
                                         {"sceneName", TheStage().SceneName()}};
    MyFirebase.TrackEvent(event, Merge(Merge(parameters, more), boostersAndScene));
}

// Here "location" is the source that the caller passes, such as DownloadHandle::AnalyticsSource(),
// not the result of Location().
void TrackPackDownload(const std::string& event, Text location, const Json& more) {
    MyFirebase.TrackEvent(event, Merge(Merge(more, Json::Object{{"location", location}}), LevelAndSceneFields()));
}

// Shared by the tap on an item and the completed purchase, so that both events describe the item
// with the same fields.
Json ItemForSale(Text id, Text name, bool isPremium) {
    return Json::Object{{"StoreName", ""}, {"isPremium", isPremium}, {"item_id", id}, {"item_name", name}};
}
}  // namespace

namespace MyFirebaseTracking {
// Also pays or charges the player, so the caller must not change the coins itself. The report
// comes first, while GetCoin() still returns the old balance. The coins change even if the event
// is lost.
void TrackCoinChange(Text changeType, Text desc, Text detail, int value_change, bool refresh) {
    TrackChange("CoinChange", GameConstan.GetCoin(), changeType, desc, detail, value_change);
    GameConstan.AddCoin(value_change, refresh);
}

// Keeps the same order as for coins: AddGem() must come after the report.
void TrackGemChange(Text changeType, Text desc, Text detail, int value_change, bool refresh) {
    TrackChange("GemChange", GameConstan.GetGem(), changeType, desc, detail, value_change);
    GameConstan.AddGem(value_change, refresh);
}

// The level is part of the event's name, so each star of each level has its own event, such as
// "LevelStart_3_2_0045".
void LevelStart(Json more) {
    Track("LevelStart_" + LevelCode(), more);
    SetUserProperties("LAST_LEVEL_PLAY", LevelCode());
}
void EndLevel(Json more) { Track("EndLevel_" + LevelCode(), more); }
void LevelQuit(Json more) { Track("LevelQuit_" + LevelCode(), more); }
// For level 45 of restaurant 3, the event is "LevelStartShowTarget_3_0045".
void LevelStartShowTarget(Json more) {
    // Unlike LevelCode(), this name leaves out the star to win, and counts levels within the restaurant.
    Track("LevelStartShowTarget_" + Join({GameSetting.IDRestaurant}) + "_" +
              GetLevelTrackingFormat(CheckLevelRest()),
          more);
}
// Only the coins are passed in. The goal, progress and boosters come from GameSetting, so this
// must be called before another level is loaded.
void TrackLevelGamewin(int coinByFood, int coinByCombo, int coinByTip) {
    TrackResult(
        "LevelWin",
        Json::Object{{"coin_by_food", coinByFood}, {"coin_by_combo", coinByCombo}, {"coin_by_tip", coinByTip}});
}
void TrackLevelGameLost(Text lose_by) { TrackResult("LevelLose", Json::Object{{"lose_by", lose_by}}); }
// TrackLevelGamewin() doesn't set this property, so a win needs both calls to be fully reported.
void SetLastLevelWin() { SetUserProperties("LAST_LEVEL_WIN", LevelCode()); }
void SetLastLevelLose() { SetUserProperties("LAST_LEVEL_LOSE", LevelCode()); }
void SkipLevel() { Track("SkipLevel"); }

void CompleteTutorial(Text name) {
    std::string shortName = ReplaceSpaces(name);
    Track("CompleteTutorial_" + shortName, Json::Object{{"tutorialName", shortName}});
}
void UseBoost(int id) { Track("UseBoost_" + std::to_string(id), Json::Object{{"boost_id", id}}); }
// Booster::UseOne() lowers the stored number before it calls this, so the counts are those after
// the use.
void UserBoost() {  // unlike UseBoost, reports how many boosters the player has
    Json counts = Json::Object{};
    for (const BoosterRow& row : BoosterRows)
        counts.Set(row.analyticsName, int{GameData.BoosterCount(row.number)});
    // A user property holds a single text, so all counts are packed into one JSON object.
    SetUserProperties("BOOST", counts.Serialize());
}
void UseCharactor(int id, Text name) {  // an outfit of the chef
    Track("UseCharactor_" + std::to_string(id) + "_" + name,
          Json::Object{{"fashion", name}, {"charactor_id", id}});
}

void StoreOpened(Text storeName, bool isPremium) {
    Track("StoreOpened", Json::Object{{"StoreName", storeName}, {"isPremium", isPremium}});
}
void ClickBuyItem(Text id, Text name, bool isPremium) {
    Track("ClickBuyItem", ItemForSale(id, name, isPremium));
}
void BuyItemSucessfully(Text id, Text name, bool isPremium, double price, int offer, int gems) {
    // The price is sent as text, unlike the whole number in TrackBuyIAP().
    Json purchase = Json::Object{{"isOffer", offer}, {"gem", gems}, {"price", Json(price).Serialize()}};
    Track("BuyItemSucessfully", Merge(ItemForSale(id, name, isPremium), purchase));
}
// Bypasses Track(), so the event has the price but no fields of the level. The caller chooses its
// name.
void TrackBuyIAP(Text eventName, int price) {
    MyFirebase.TrackEvent(eventName, Json::Object{{"price", price}});
}
void ShowStarterPack() { Track("ShowStarterPack"); }
void ClickViewRewardAds(Text name) {
    std::string shortName = ReplaceSpaces(name);
    Track("RewardAds_" + shortName, Json::Object{{"ad_name", shortName}});
}
void CoundAds() {  // counts an ad that the player has watched
    // Counts on from the stored number, not from the one in memory. If 7 is stored, GameSetting,
    // the user property and the storage all get 8.
    GameSetting.Count_Ads = Storage().GetInt("Count_Ads") + 1;
    SetUserProperties("COUND_ADS", std::to_string(GameSetting.Count_Ads));
    Storage().SetInt("Count_Ads", GameSetting.Count_Ads);
}

// For each pack, DownloadHandle reports this first, then TrackDownloading() when data starts to
// arrive, and at the end TrackDownloadDone() or TrackDownloadFail(). TrackFreezeDownload() comes
// in between if nothing arrives for too long.
void TrackClickDownload(Text location, Json more) {
    TrackPackDownload("ClickDownload_Bundle", location, more);
}
void TrackDownloading(Text location, Json more) { TrackPackDownload("Downloading_Bundle", location, more); }
void TrackDownloadDone(Text location, Json more) { TrackPackDownload("DownloadDone_Bundle", location, more); }
// `detail` is a short reason such as "No Internet" or "Damaged". DownloadHandle writes the HTTP
// status to the log instead.
void TrackDownloadFail(Text location, Text detail, Json more) {
    TrackPackDownload("DownloadFail_Bundle", location, Merge(std::move(more), Json::Object{{"detail", detail}}));
}
void TrackCloseDownload(Text location, Text detail, Json more) {
    TrackPackDownload("Close_Download", location, Merge(std::move(more), Json::Object{{"detail", detail}}));
}
void TrackFreezeDownload(Text location, Text detail, Json more) {
    // "Treo" is Vietnamese for "frozen".
    TrackPackDownload("TreoDownload", location, Merge(std::move(more), Json::Object{{"detail", detail}}));
}

// `scene` must be a valid index into SceneList().
void ScreenVisit(int scene) { MyFirebase.TrackScreen(SceneLoader::SceneList()[scene]); }
void SetUserProperties(Text name, Text value) { MyFirebase.SetUserProperty(name, value); }
void SetStartVersion() {
    // Returns without storing the key while the service isn't ready, so a later call can try
    // again. Once the key is stored, an update of the game can't replace the reported version.
    if (Storage().HasKey("START_VERSION") || !MyFirebase.IsFirebaseReady()) return;
    SetUserProperties("START_VERSION", TheDevice().AppVersion());
    // Only the key's existence is checked above, not its value.
    Storage().SetString("START_VERSION", "ok");
}
}  // namespace MyFirebaseTracking
