// Ads on the map and in the shop. Most of them come from the game's simulated ad network.
#include <gtest/gtest.h>

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "ads/AdOffer.h"
#include "ads/MapAd.h"
#include "ads/RewardRaffle.h"
#include "app/Boosters.h"
#include "app/ProcessLoading.h"
#include "platform/sound/Sound.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "popups/RewardPopup.h"
#include "popups/UIPopup.h"
#include "state/AdLimits.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "support/SaveScreenshot.h"
#include "support/ScopedAds.h"
#include "support/ScriptedAds.h"
#include "support/SkipMapTutorials.h"
#include "support/TempFolder.h"

namespace {
// The collect button ignores taps while an ad is still running, so a test has to let this much
// time pass before it taps.
constexpr auto AdTime = 5.5s;  // a little longer than a simulated ad

// Brings the player to the map with the simulated ad network in place. What the map depends on,
// such as the level, is stored before Map1 opens. A test that changes such values later, like the
// guest's win count, opens the map again.
struct MapWithAds : Playthrough {
    // The map shows some buttons only from a certain level on, see MapButtons.cpp.
    explicit MapWithAds(int currentLevel = 5) : Playthrough({}) {
        Storage().SetInt("Levels1", currentLevel);
        SkipMapTutorials();
        MarkDailyGiftTaken();
        GameSetting.FromTitleOrResort() = true;
        TheStage().Open("Map1");
        // The ad button is hidden for some seconds after each ad, even one from the previous test.
        AdvanceUntil([] { return !MapAd::IsCoolingDown(); }, 8s);
        // The result of the wait above isn't checked. If the button were still cooling down after
        // 8 s, the test would go on and fail at its first tap on the button.
        Advance(1.5s);
    }
    // Returns right after the tap, without letting time pass. The checks that follow therefore see
    // the game while the ad is still closing, and a test that needs the finished screen has to
    // advance by itself.
    void WatchToTheEnd() {  // the ad that has just begun
        Advance(AdTime);
        Tap("test-video/button-collect");
    }
    bool IsSilent() const { return TheSound().Volume("Master") < -70; }  // decibels
    // Members are constructed before the constructor's body runs, so the ads are set up by the
    // time the map opens. They are also destroyed before the Playthrough base.
    ScopedAds ads;
};
}  // namespace

// Closing an ad early must give nothing, bring the sound back and leave the offer usable. Watching
// the next one to its end gives one heart.
TEST(Ads, RewardsRequireWatchingToTheEnd) {
    MapWithAds play;
    // Starting from zero makes the single heart of one ad visible as a change from 0 to 1.
    GameConstan.SetHeart(0);
    OpenPopup("out-of-hearts");
    play.Advance(1s);
    play.Tap("button-watch");
    play.Advance(1s);
    SaveScreenshot("ad");
    EXPECT_TRUE(play.IsSilent());
    play.Tap("test-video/button-collect");  // does nothing before the end of the ad
    play.Tap("test-video/button-close");
    play.Advance(1s);
    EXPECT_FALSE(play.IsSilent());
    EXPECT_EQ(GameConstan.GetHeart(), 0);
    // The popup wasn't opened again, so this also shows that an ad closed early leaves its offer
    // open.
    play.Tap("button-watch");
    play.WatchToTheEnd();
    EXPECT_EQ(GameConstan.GetHeart(), 1) << "the heart should arrive while the ad is still closing";
    play.Advance(1s);
    // A newly opened popup must show a different label from the one for an available ad, because
    // an ad has just been watched.
    OpenPopup("out-of-hearts");
    play.Advance(1s);
    EXPECT_NE(play.Find<Text>("watch-label")->PlainText(), Translate("WatchAds"))
        << "the next ad should not be available yet";
}

// Follows three ads: one closed early, one that wins gems and one that doubles them. If the second
// ad wins 10 gems, the tile changes from 10 to 20, and the balance grows by 20 in total, not by
// 30.
TEST(Ads, ASecondAdDoublesTheGemsOfTheFirst) {
    MapWithAds play(9);
    int gems = GameConstan.GetGem();
    // Taken before any ad, while the ad button is visible, to compare the layout with the one
    // after the button has been hidden.
    const Vec2 offersPosition = play.Find("button-offers")->CanvasPosition();
    SaveScreenshot("map");
    play.Tap("button-video");
    play.Advance(1s);
    play.Tap("test-video/button-close");
    play.Advance(1s);
    EXPECT_FALSE(play.Find("reward")) << "the ad was closed too early";
    play.Tap("button-video");
    play.WatchToTheEnd();
    play.Advance(3s);
    SaveScreenshot("reward");
    // The number of gems is drawn in a raffle, so the test reads it from the reward instead of
    // expecting a fixed amount.
    int gemsWon = std::stoi(play.Find<Text>("tile-2/number")->PlainText());
    play.Advance(12s);  // the reward isn't collected automatically while it can be doubled
    play.Tap("button-double");
    // The 12 s also cover the ad's own length, so the collect button already works and
    // WatchToTheEnd isn't needed.
    play.Advance(12s);  // nor during the second ad
    play.Tap("test-video/button-collect");
    play.Advance(1s);
    SaveScreenshot("doubled");
    EXPECT_EQ(play.Find<Text>("tile-2/number")->PlainText(), std::to_string(2 * gemsWon));
    EXPECT_FALSE(play.IsShown("button-double"));
    EXPECT_TRUE(play.AdvanceUntil([&] { return !play.Find("reward"); }, 15s))
        << "the reward should be collected without a tap";
    EXPECT_EQ(GameConstan.GetGem(), gems + 2 * gemsWon);
    // Three ads were begun, but the one closed early doesn't count towards the limit.
    EXPECT_EQ(MapAdLimit.Remaining(), GameSetting.MaxWatchAds - 2);
    play.Advance(2s);
    // The button becomes transparent instead of leaving the layout, which is why its neighbour can
    // keep its position.
    EXPECT_EQ(play.Find("button-video")->opacity, 0)
        << "the button should be hidden for a moment after an ad";
    EXPECT_EQ(play.Find("button-offers")->CanvasPosition(), offersPosition)
        << "no other button should move under the player's finger";
    // A transparent button must not react to taps either.
    play.Tap("button-video");
    EXPECT_FALSE(play.Find("test-video"));
    // With the 2 s above, at least 9 s have passed since the reward closed, which is longer than
    // the button stays hidden.
    play.Advance(7s);
    EXPECT_EQ(play.Find("button-video")->opacity, 1);
}

// A second reward arrives while the first is still on screen. The callback of the first must still
// run once everything has been collected, or whatever waits for it would never go on.
TEST(Ads, AnAdWatchedWhileARewardIsOpenKeepsWhatFollowsThatReward) {
    MapWithAds play(9);
    bool hasClosed = false;
    RewardPopup::Open({.coins = 5}).onClosed = [&] { hasClosed = true; };
    // Starts the ad by a direct call, because the open reward has no button for this one.
    WatchRewardedAd("shop-gems");
    play.WatchToTheEnd();
    // Nothing is tapped here, so the rewards have to collect themselves within the 20 s.
    EXPECT_TRUE(play.AdvanceUntil([&] { return hasClosed; }, 20s));
}

// Uses up the day's map ads shortly before midnight, then moves the clock to the next day and
// expects the full number again, both in the count and on the button.
TEST(Ads, MapAdsAreAvailableAgainAfterMidnight) {
    MapWithAds play;
    // This is 90 s before midnight. The countdown is then between 01:00 and 01:59 for the next
    // half minute, so the check of its first three characters doesn't depend on the exact second.
    play.now = DateTime::Of(2026, 6, 1, 23, 58, 30);
    for (int ad = 0; ad < GameSetting.MaxWatchAds; ++ad) MapAdLimit.RecordWatched();
    // Leaves a count of one for the shop on the old day. The last check of this test needs it.
    ShopAdLimit.RecordWatched();
    play.Advance(1s);
    SaveScreenshot("used-up");
    EXPECT_EQ(play.Find<Text>("video-text")->PlainText().substr(0, 3), "01:")
        << "the button should count down to midnight";
    play.Tap("button-video");
    play.Advance(0.5s);
    SaveScreenshot("tomorrow");
    EXPECT_FALSE(play.Find("test-video"));
    play.now = DateTime::Of(2026, 6, 2);
    // The clock has jumped, but the button needs a moment of play to replace the countdown with
    // its usual label.
    play.Advance(1.1s);
    EXPECT_EQ(MapAdLimit.Remaining(), GameSetting.MaxWatchAds);
    EXPECT_EQ(play.Find<Text>("video-text")->PlainText(), Translate("WatchAds"));
    EXPECT_EQ(play.Find<Text>("videos-left")->PlainText(), std::to_string(GameSetting.MaxWatchAds));
    // This is the first ad recorded on the new day, and it belongs to the map. The shop's count
    // from yesterday must not become valid again when the new day is stored.
    MapAdLimit.RecordWatched();
    EXPECT_EQ(ShopAdLimit.Remaining(), GameSetting.MaxWatchShop)
        << "the first ad of a day should not bring back old counts";
}

// Counts recorded under a future date must survive the correction of the clock for the rest of
// that day, but not longer.
TEST(Ads, AClockThatWasAheadNeitherAddsNorBlocksMapAds) {
    MapWithAds play;
    play.now = DateTime::Of(2027, 6, 2);  // the device's clock is a year ahead for a while
    for (int ad = 0; ad < 9; ++ad) MapAdLimit.RecordWatched();  // more than the limit
    play.now = DateTime::Of(2026, 6, 2);
    // Nine ads were recorded, more than the limit, so this also checks that the remainder stops at
    // zero instead of becoming negative.
    EXPECT_EQ(MapAdLimit.Remaining(), 0) << "a clock that was ahead should not allow extra ads";
    play.now = DateTime::Of(2026, 6, 3);
    EXPECT_EQ(MapAdLimit.Remaining(), GameSetting.MaxWatchAds)
        << "a clock that was ahead should not block ads for a year";
    // The count must start again at one. If the nine old ads were still included, it would be ten
    // and nothing would remain.
    MapAdLimit.RecordWatched();
    EXPECT_EQ(MapAdLimit.Remaining(), GameSetting.MaxWatchAds - 1)
        << "yesterday's ads should no longer count";
}

// A tap elsewhere must not use up the guest's offer. The first four rounds tap something else,
// briefly or for longer, and the last taps nothing, which leaves the offer open for the ad.
TEST(Ads, AdsOfferedByAGuestGiveAReward) {
    MapWithAds play(8);
    GameSetting._NumberWinAds = GameSetting.Customerads_State;  // enough wins for the guest to come
    // At first, the player is just tapping something else when the guest appears. If they hold it for longer, the offer
    // has opened when they lift the finger.
    struct OtherTap {
        std::string target;
        std::chrono::duration<double> held;
    };
    for (const auto& [target, held] : std::vector<OtherTap>{
             {"level-8", 0.1s}, {"level-8", 0.6s}, {"button-resort", 0.1s}, {"button-resort", 0.6s}, {"", 0s}}) {
        TheStage().Open("Map1");
        // The win count isn't set again inside the loop, so the guest's return in each round shows
        // that the previous tap didn't cost the player the offer.
        ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("guest-gift"); }, 5s)) << "before " << target;
        if (!target.empty()) {
            const Vec2 position = play.Find(target)->CanvasPosition();
            // Down and Up are sent separately because the time between them matters: 0.1 s is an
            // ordinary tap, while after 0.6 s the offer is already open when the finger lifts.
            TheInput().Down(position);
            play.Advance(held);
            TheInput().Up(position);
        }
        play.Advance(4s);  // the way to the resort takes a moment
    }
    SaveScreenshot("guest");
    play.Tap("button-watch");
    play.WatchToTheEnd();
    EXPECT_NE(Storage().GetString("OwedPrizes").find("Customer_ads"), std::string::npos)
        << "the reward should be pending";
    play.Advance(3s);
    SaveScreenshot("guest-reward");
    play.Tap("button-collect");
    play.Advance(5s);
    EXPECT_EQ(Storage().GetString("OwedPrizes").find("Customer_ads"), std::string::npos)
        << "the reward should have been granted";
    // The default of 1 differs from the expected 0, so a missing key would fail the test. The zero
    // must really have been stored.
    EXPECT_EQ(Storage().GetInt("_NumberWinAds", 1), 0);
}

// Closing the offer must set the win count back just as accepting it does, or the guest would
// return at the next visit to the map.
TEST(Ads, AGuestWhoWasSentAwayDoesNotComeBackAfterEachLevel) {
    MapWithAds play(8);
    GameSetting._NumberWinAds = GameSetting.Customerads_State;
    // The fixture opened the map before the win count was set, so it is opened again for the guest
    // to come.
    TheStage().Open("Map1");
    ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("guest-gift"); }, 5s));
    play.Advance(0.3s);  // the offer is still opening
    play.Tap("guest-gift/button-close");
    play.Advance(1s);
    EXPECT_EQ(GameSetting._NumberWinAds, 0);
}

// Copies storage every 0.1 s, from the end of the ad until the gems arrive. Each copy must contain the reward
// exactly once, whether pending or granted.
TEST(Ads, RewardsOfAdsSurviveAKill) {
    TempFolder folder;
    MapWithAds play;
    Storage().Open(folder / "values");
    // Set after the file is opened, so that the copies contain this balance.
    GameConstan.SetGem(100);
    play.Tap("button-video");
    play.Advance(AdTime);
    std::vector<std::filesystem::path> copies;
    // Flushes first, because a copy of the file shows just what has been written by then.
    auto copyStorage = [&] {
        Storage().Flush();
        copies.push_back(folder / ("killed-" + std::to_string(copies.size())));
        copy(folder / "values", copies.back());
    };
    play.Tap("test-video/button-collect");
    // 80 steps of 0.1 s cover 8 s. The first copy is taken before any time passes, so the reward
    // must be in storage as soon as the ad is collected.
    for (int moment = 0; moment < 80; ++moment) {
        copyStorage();
        if (moment == 30) play.Tap("reward/button-collect");  // after 3 s
        play.Advance(0.1s);
    }
    const int gems = GameConstan.GetGem();
    // Without this check, the comparisons below would also hold if no gems had ever arrived.
    EXPECT_GT(gems, 100);
    for (auto& file : copies) {
        Storage().Open(file);
        // With a win of 10, an early copy holds 100 gems and a pending reward, a late one 110 and
        // nothing pending. Both must end at 110.
        PendingRewards::GrantAll();  // as the next start does
        EXPECT_EQ(GameConstan.GetGem(), gems) << file;
        // The ad must be counted in each copy too, or a kill at the right moment would give the
        // player another ad.
        EXPECT_EQ(MapAdLimit.Remaining(), GameSetting.MaxWatchAds - 1) << file;
    }
    Storage().Open("");  // in memory again
}

// Visits each place that has an ad button and expects the same message instead of an ad or
// silence.
TEST(Ads, AdButtonsReportAMissingConnection) {
    MapWithAds play;
    GameConstan.SetHeart(0);
    AppHooks.HasInternet = [] { return false; };
    for (auto [screen, button] : {std::pair{"", "button-video"},  // on the map itself
                                  {"out-of-hearts", "button-watch"},
                                  {"guest-gift", "button-watch"},
                                  {"shop-ad", "watch-coin"}}) {
        // An empty name begins with the terminating zero, so nothing is opened and the button of
        // the map is used.
        if (*screen) OpenPopup(screen);
        play.Advance(1s);
        play.Tap(button);
        play.Advance(1s);
        EXPECT_TRUE(play.IsShown("no-internet")) << button;
        while (UIPopup* open = TopPopup()) open->HidePopup();
        // The message lies on top of the offer that was tapped, which is why the loop above hides
        // popups until none is left.
        play.Advance(1s);
    }
}

// Gems are chosen twice and coins once, so the final balances would show a mix-up of the two
// buttons.
TEST(Ads, ShopAdsOfferCoinsOrGemsAFewTimesADay) {
    MapWithAds play;
    // Set here so that the three ads below use up the day's limit exactly.
    GameSetting.MaxWatchShop = 3;
    int coins = GameConstan.GetCoin(), gems = GameConstan.GetGem();
    for (const char* button : {"watch-gem", "watch-coin", "watch-gem"}) {
        OpenPopup("shop-ad");
        play.Advance(1s);
        SaveScreenshot("choice");
        for (auto [promise, reward] : {std::pair{"reward-gem/number", GameSetting.GemsWatchShop},
                                       {"reward-coin/number", GameSetting.CoinsWatchShop}})
            EXPECT_EQ(std::stoi(play.Find<Text>(promise)->PlainText()), reward);
        play.Tap(button);
        play.WatchToTheEnd();
        play.Advance(0.5s);
        // The choice stays open after an ad, so it is closed before the next round opens a new
        // one.
        TopPopup()->HidePopup();
        play.Advance(1s);
    }
    EXPECT_EQ(GameConstan.GetGem(), gems + 2 * GameSetting.GemsWatchShop);
    EXPECT_EQ(GameConstan.GetCoin(), coins + GameSetting.CoinsWatchShop);
    OpenPopup("shop-ad");
    play.Advance(1s);
    SaveScreenshot("no-choice");
    play.Tap("watch-gem");
    play.Advance(1s);
    EXPECT_FALSE(play.Find("test-video")) << "the shop should offer only three ads a day";
}

// The offer comes a moment after the shop visit. If another screen is open by then, it must be
// dropped, not postponed until that screen closes.
TEST(Ads, NoAdIsOfferedAfterShoppingIfThePlayerOpensAnotherScreen) {
    MapWithAds play;
    AppHooks.OfferAdAfterShop();
    play.Advance(1s);
    OpenPopup("settings");
    play.Advance(3s);
    TopPopup()->HidePopup();
    play.Advance(3s);
    EXPECT_FALSE(play.Find("ad-after-shop"));
}

TEST(Ads, AdsAfterShoppingAreLimitedPerDay) {
    MapWithAds play;
    const int maxOffersPerDay = GameSetting.IAPAds_State;
    int offered = 0;
    // Five visits have to be more than the daily limit, or the test couldn't see the offers stop.
    for (int visit = 0; visit < 5; ++visit) {
        AppHooks.OfferAdAfterShop();
        play.Advance(3s);
        if (!play.IsShown("ad-after-shop")) continue;
        ++offered;
        SaveScreenshot("after-shop");
        play.Tap("watch-gem");
        play.WatchToTheEnd();
        play.Advance(0.5s);
        TopPopup()->HidePopup();
        play.Advance(1s);
    }
    EXPECT_EQ(offered, maxOffersPerDay);
    play.now = play.now + 86400;  // a day later, the limit starts again
    EXPECT_EQ(AfterShopAdLimit::Remaining(), maxOffersPerDay);
}

TEST(Ads, AdsAfterShoppingVanishOnATapElsewhere) {
    MapWithAds play(9);
    AppHooks.OfferAdAfterShop();
    ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("ad-after-shop"); }, 3s));
    // Taps a position, because the offer may lie over the button. This single tap has to dismiss
    // the offer and also open the upgrades.
    play.Tap(play.Find("tab-upgrades")->CanvasPosition());
    play.Advance(1s);
    ASSERT_TRUE(play.IsShown("upgrade"));
    EXPECT_FALSE(play.Find("ad-after-shop"));
}

TEST(Ads, AnAdAfterShoppingStaysOnOfferWithoutAConnection) {
    MapWithAds play(9);
    AppHooks.OfferAdAfterShop();
    ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("ad-after-shop"); }, 3s));
    play.Advance(0.3s);  // the offer is still opening
    // The connection is lost after the offer has appeared, so the check has to happen at the tap.
    AppHooks.HasInternet = [] { return false; };
    play.Tap("watch-gem");
    play.Advance(1s);
    ASSERT_TRUE(play.IsShown("no-internet"));
    EXPECT_TRUE(play.Find("ad-after-shop")) << "the player should be able to try again";
}

TEST(Ads, AnAdIsOfferedForMissingGems) {
    MapWithAds play(9);
    GameConstan.SetGem(0);
    const int gemsPerAd = GameSetting.GemsWatchShop;
    AppHooks.OfferGems(gemsPerAd);  // one ad gives exactly the missing gems
    play.Advance(1s);
    SaveScreenshot("gems-short");
    // The path names the popup as well, because the map has a button of the same name.
    play.Tap("gems-short/button-video");
    play.WatchToTheEnd();
    play.Advance(3s);
    play.Tap("reward/button-collect");
    play.Advance(5s);
    EXPECT_EQ(GameConstan.GetGem(), gemsPerAd);
    EXPECT_FALSE(IsAnyPopupOpen()) << "the offer should close, because the player has the missing gems now";
}

// Opens the ad choice inside the shop, leaves it unwatched and closes the shop. The offer must
// then appear on the map by itself.
TEST(Ads, AnUnwatchedAdOfTheShopIsOfferedAgainAfterIt) {
    MapWithAds play(9);
    OpenPopup("shop");
    play.Advance(1s);
    play.Tap("free-ad");
    play.Advance(1s);
    play.Tap("shop-ad/button-close");
    play.Advance(1s);
    play.Tap("shop/button-close");
    play.Advance(3s);
    SaveScreenshot("shop-closed");
    EXPECT_TRUE(play.IsShown("ad-after-shop"));
}

// No ad is available when one is due. By the time it has loaded, the player may be doing something else.
TEST(Ads, LateInterstitialsNeverInterruptThePlayer) {
    MapWithAds play;
    struct Case {
        const char* meanwhile;
        std::function<void()> action;
        bool shouldShow = false;
    };
    // Shared by two cases: one spawns the tutorial and the next removes it, so their order in the
    // list matters.
    Node* tutorial = nullptr;
    for (auto& [meanwhile, action, shouldShow] : std::vector<Case>{
             {"the player opened a screen", [] { OpenPopup("settings"); }},
             {"a tutorial began", [&] { tutorial = &TheStage().Spawn("tutorial", TheStage().Root()); }},
             {"nothing happened", [&] { tutorial->Remove(); }, true},  // ends the tutorial of the previous case
             {"a payment arrived", [] { Storage().SetInt("NoAds", 1); }},
             {"another scene loads", [] { ProcessLoading::StartLoading(GameConstan.id_scene_Resort, 5); }}}) {
        // Each case gets a new network, so readiness and callbacks of the previous one can't
        // influence it.
        ScriptedAdNetwork* network = ScriptedAds::Install();
        bool hasBegun = false;
        AppHooks.ShowInterstitial("here", [&] { hasBegun = true; });
        play.Advance(1s);
        // No time passes between the ad becoming ready and the action, so the ad can't begin
        // before the player is busy.
        network->isReady = true;
        action();
        play.Advance(3s);
        EXPECT_EQ(hasBegun, shouldShow) << meanwhile;
        EXPECT_EQ(AppHooks.IsAdActive(), shouldShow) << meanwhile;
        // Ends the ad if one was shown. Otherwise it would still be active when the next case
        // begins.
        if (network->onClosed) network->onClosed(AdResult::Watched);
        if (UIPopup* open = TopPopup()) open->HidePopup();
        Storage().DeleteKey("NoAds");
        play.Advance(1s);
    }
}

// Tickets are the chances in a raffle: 99 tickets are shared out among the rewards.
TEST(Tickets, MapTicketsMatchTheTable) {
    MapWithAds play;
    const auto tickets = TicketsForMapAd();
    // Checked with ASSERT, because the indexes below go up to 98. They are the first and last
    // tickets of each reward: the third, for example, begins at 40 + 30 = 70 and ends at 89.
    ASSERT_EQ(tickets.size(), 99u);
    // 40 tickets win the first reward, 30 the second, 20 the third and 9 the fourth.
    for (auto [ticket, reward] : {std::pair{0, 1}, {39, 1}, {40, 2}, {69, 2}, {70, 3}, {89, 3}, {90, 4}, {98, 4}})
        EXPECT_EQ(tickets[static_cast<size_t>(ticket)].gems, GameSetting.videoGem[reward]) << ticket;
}

// The guest's raffle depends on what the player knows. Introducing a booster adds its tickets, and
// if all shares fall away, one ticket for hearts remains, so the draw is never empty.
TEST(Tickets, GuestTicketsOmitUnknownBoosters) {
    MapWithAds play;
    // Counts the boosters in all tickets together, by booster number.
    auto boosters = [] {
        std::map<int, int> counts;
        for (const Reward& reward : TicketsForGuestAd())
            for (auto [number, count] : reward.boosters) counts[number] += count;
        return counts;
    };
    // Boosters 1 to 3 are left out until a tutorial has introduced them.
    EXPECT_EQ(boosters(), (std::map<int, int>{{4, 5}, {5, 5}, {6, 5}, {7, 5}, {8, 5}}));
    Storage().SetInt(GetBooster(2).introducedKey, 1);
    EXPECT_EQ(boosters().count(2), 1u);
    EXPECT_EQ(boosters().count(1), 0u);
    EXPECT_EQ(TicketsForGuestAd().back().heartMinutes, GameSetting.Customerads_HeartIntinifi);

    GameSetting.Customerads_HeartIntinifi = 0;  // counts as one minute
    GameSetting.Per_customerAds_coins = GameSetting.Per_customerAds_gem = 0;
    for (int& tickets : GameSetting.Per_customerAds_boost) tickets = 0;
    GameSetting.Per_customerAds_boost[1] = 120;  // all for a booster that hasn't been introduced
    // No reward is left, so the guest gives unlimited hearts.
    ASSERT_EQ(TicketsForGuestAd().size(), 1u);
    EXPECT_EQ(TicketsForGuestAd()[0].heartMinutes, 1);
}
