// The island of the resort: jobs, styles, presents and downloads. Job 1 rebuilds piece 1, the hotel, and so on.
// Until a job is done, Missions::Style() is 0 for its piece. Jobs cost cards, which are stored as "CurentCard". The
// list of jobs is the popup "missions". A long press on a piece opens the popup "decorate", which offers its styles.
#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <filesystem>
#include <string>
#include <utility>
#include <vector>

#include "app/AudioManage.h"
#include "app/Packs.h"
#include "app/PendingRewards.h"
#include "app/ProcessLoading.h"
#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/draw/Layers.h"
#include "platform/net/Digest.h"
#include "platform/net/HttpClient.h"
#include "platform/services/ProductStore.h"
#include "platform/sound/Sound.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/ProgressBar.h"
#include "platform/widgets/Text.h"
#include "popups/UIDownload.h"
#include "resort/ManageResort.h"
#include "resort/ManageResortItem.h"
#include "resort/Presents.h"
#include "shop/Products.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/NotificationCenter.h"
#include "state/Restaurants.h"
#include "support/OnTheIsland.h"
#include "support/SaveScreenshot.h"
#include "support/ScopedEnvVar.h"
#include "support/TempFolder.h"
#include "support/WebServer.h"
#include "worldmap/Stroll.h"

// Plays the island through taps and simulated time, then checks the top popup, the stored values
// and the pictures in the scene. Most tests let OpenWithPieces() build the first few pieces, act
// through the fixture's "play", and advance the clock until animations and delayed popups have had
// their turn. Storage(), Http(), the settings and the game's balances are global, so a test
// prepares them itself and puts back what would disturb a later one. Positions of buttons are
// often saved before a tap, because the tap may close the popup that holds them.
static void MarkAllPresentsClaimed() {
    // The island has 12 presents, the number that TheWholeIslandCanBeRebuilt counts at its end.
    // One that is due but unclaimed could open by itself and cover the popup that a test expects.
    for (int present = 1; present <= 12; ++present)
        Storage().SetInt("BigMission" + std::to_string(present) + "strClaim", 1);
}
// Writes the values of a finished island straight to the storage instead of playing the jobs. Both
// callers do this before they open the resort.
static void FinishIsland() {
    MarkAllPresentsClaimed();
    Storage().SetString("RewardMission", "OK");  // the reward for the finished island is claimed, too
    // Each piece needs both values: the first says that it is built and shows style 1, the second
    // that this style was chosen. Without the second, the choice would count as unfinished, as in
    // AFreeStyleThatWasNeverChosenIsStillFree.
    for (int piece = 1; piece <= Missions::JobCount; ++piece) {
        Storage().SetInt("UnlockResortItem" + std::to_string(piece), 1);
        Storage().SetString("BuyResortItem" + std::to_string(piece) + "_1", "OK");
    }
    for (const char* tutorial : {"TusD", "ChangeD", "TusDecorate"}) Storage().SetString(tutorial, "Ok");
}

// Previews style 3 and cancels it, then buys it, returns to the first style and takes style 3
// again. At the end, a style that is too expensive must leave no trace.
TEST_F(OnTheIsland, ANewStyleOfAPieceIsPaidForOnce) {
    GameConstan.SetGem(7);  // a new style costs 5
    OpenWithPieces(6);
    LongPressPiece(1);
    ASSERT_EQ(TopPopupName(), "decorate");
    EXPECT_EQ(TopPopup()->node().opacity, 1);
    // A style swaps the picture inside this one Image, so the same reference shows both the
    // preview and its undoing.
    const Image& image = *ManageResort::Instance()->Item(1)->node().Child(0).Get<Image>();
    const std::string firstStyle = image.picture.Name();
    play.Tap("style-3");
    play.Advance(0.5s);
    EXPECT_EQ(play.Find<Text>("price-3/gems-3")->PlainText(), "5");
    // The arrival of a pack can make the island refresh its pictures. The preview has to survive
    // that, although the stored style is still 1.
    NotificationCenter.PostNotification("PackArrived", Json::Object{{"pack", "resort4"}});  // in the background
    EXPECT_NE(image.picture.Name(), firstStyle) << "the island should show the style before it is paid for";
    play.Tap("button-cancel");
    play.Advance(1s);
    EXPECT_EQ(image.picture.Name(), firstStyle);
    EXPECT_EQ(Missions::Style(1), 1);
    // Only the first round costs gems: 7 - 5 = 2. Style 1 was owned from the start and style 3 is
    // owned by the third round, so the balance stays at 2.
    for (int style : {3, 1, 3}) {
        LongPressPiece(1);
        play.Tap("style-" + std::to_string(style));
        // Saved before the first tap, which closes the popup. The second tap then lands on the
        // same spot, where the island may already be uncovered.
        const Vec2 button = play.Find("button-confirm")->CanvasPosition();
        for (int tap = 0; tap < 2; ++tap) {
            play.Tap(button);
            play.Advance(0.2s);
        }
        EXPECT_FALSE(play.IsShown("note"))
            << "the second tap should not open the tooltip of the piece behind";
        play.Advance(1s);
        EXPECT_EQ(Missions::Style(1), style);
        EXPECT_EQ(GameConstan.GetGem(), 2);
    }
    LongPressPiece(1);
    play.Tap("style-2");
    play.Tap("button-confirm");
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "gems-short")
        << "the player should be offered gems: the style costs more than they have";
    // Back closes one popup at a time: first the offer of gems, then the styles. Style 2 was only
    // previewed, so the stored style is still 3 and no purchase of style 2 is recorded.
    TheInput().onBack();
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "decorate");
    EXPECT_EQ(Missions::Style(1), 3);
    EXPECT_FALSE(Storage().HasKey("BuyResortItem1_2"));
    TheInput().onBack();
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "");
}

TEST_F(OnTheIsland, TheMusicPausesOnlyForFireworks) {
    // Exactly the price of one new style, so the confirmation below succeeds and sets off the
    // fireworks.
    GameConstan.SetGem(5);
    AudioManage::PlayMusic("donut");  // the player comes from the donut shop
    OpenWithPieces(1);
    EXPECT_EQ(TheSound().MusicClip(), "music/map");
    LongPressPiece(1);
    play.Tap("style-2");
    TheSound().TakePlayedClips();  // forgets earlier sounds
    play.Tap("button-confirm");
    play.Advance(1s);
    EXPECT_EQ(std::ranges::count(TheSound().TakePlayedClips(), std::string("rewards/fireworks")), 1);
    // One second after the purchase the music must be silent, and five seconds later it must be
    // playing again without any action by the player.
    EXPECT_FALSE(TheSound().IsMusicPlaying());
    play.Advance(5s);
    EXPECT_TRUE(TheSound().IsMusicPlaying());
}

TEST_F(OnTheIsland, TheMapButtonWorksWhileTheListOfJobsOpens) {
    OpenWithPieces(1);
    ManageResort::Instance()->ReOpenMission(0.5f);  // opens the list in half a second
    ASSERT_TRUE(WaitForPopup("missions", 2s));
    play.Advance(0.1s);
    // The tap follows just after the list became the top popup, when it could already catch taps
    // that are meant for the tabs.
    play.Tap(play.Find("tab-map")->CanvasPosition());
    EXPECT_TRUE(ProcessLoading::IsLoading());
}

TEST_F(OnTheIsland, TheListOfJobsReopensAfterAStyleIsConfirmed) {
    OpenWithPieces(2);
    // No style is tapped here, so confirming keeps the current one. Cancelling must leave the
    // island without a popup, while confirming must bring the list back within four seconds.
    for (const char* button : {"button-cancel", "button-confirm"}) {
        LongPressPiece(1);
        play.Tap(button);
        play.Advance(4s);
        // The conversion to std::string makes this compare the texts. Two plain char pointers
        // would be compared by address.
        EXPECT_EQ(TopPopupName(), button == std::string("button-confirm") ? "missions" : "");
    }
    play.Tap("button-close");
    play.Advance(1s);
    LongPressPiece(1);
    play.Tap("button-confirm");
    // The list is due soon but not open yet. The long press on piece 2 has to keep it from coming
    // up over the styles.
    play.Advance(1.2s);
    LongPressPiece(2);
    EXPECT_EQ(TopPopupName(), "decorate")
        << "the list should not open while the camera is moving to the next piece that the player restyles";
}

TEST_F(OnTheIsland, TheListOfJobsOpensTwoSecondsAfterANewPieceAppears) {
    Storage().SetInt("CurentCard", 100);
    Storage().SetInt("BigMission1strClaim", 1);  // otherwise the first present opens
    for (int job : {5, 7}) {  // piece 5 drops into place, piece 7 appears when the plants that cover it vanish
        // The scene is opened anew for each job, so the picture has to be looked up again inside
        // the loop.
        OpenWithPieces(job - 1);
        const Image& image = *ManageResort::Instance()->Item(job)->node().Child(0).Get<Image>();
        const std::string before = image.picture.Name();
        play.Tap("button-missions");
        play.Advance(1s);
        play.Tap("mission-" + std::to_string(job) + "/do");
        // The change of the picture marks the moment when the piece appears, and the two seconds
        // are counted from there.
        ASSERT_TRUE(play.AdvanceUntil([&] { return image.picture.Name() != before; }, 5s)) << job;
        // The list must still be closed after 1.9 s and open after 2.1 s, which pins the delay to
        // two seconds with a tolerance of 0.1 s.
        play.Advance(1.9s);
        EXPECT_EQ(TopPopupName(), "") << job;
        play.Advance(0.2s);
        EXPECT_EQ(TopPopupName(), "missions") << job;
    }
}

TEST_F(OnTheIsland, APresentIsShownEvenIfThePlayerClosesTheListMeanwhile) {
    // The first present is due after three jobs, so it is ready when the list opens.
    OpenWithPieces(3);
    play.Tap("button-missions");
    play.Advance(1.5s);  // the present is flying out of the list
    play.Tap("button-close");
    EXPECT_TRUE(WaitForPopup("reward"));
}

// The list of jobs may open just as the player leaves. Behind the loading screen, they would miss the present.
TEST_F(OnTheIsland, APresentWaitsWhileThePlayerLeaves) {
    OpenWithPieces(3);
    play.Tap("tab-map");
    // The list is requested after the tap on the map, so its delay runs out while the scene is
    // being left.
    ManageResort::Instance()->ReOpenMission(0.1f);
    ASSERT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map1"; }, 20s));
    // A present that had been handed out would no longer be the next one that is ready. Still
    // being ready means that the player has not lost it.
    EXPECT_TRUE(Missions::NextPresent().IsReady());
}

TEST_F(OnTheIsland, NoDownloadOpensWhileAPieceIsDecorated) {
    // Nothing has been downloaded, so the packs count as missing and the island offers download
    // buttons.
    Packs::UseDownloaded();
    OpenWithPieces(10);
    Http().offline = true;  // a tap on the download button opens "no-internet"
    LongPressPiece(10);
    // The same tap is made twice. While the styles are open, it must do nothing. After they are
    // cancelled, it must open "no-internet", which proves that the first tap was aimed at a
    // working button.
    for (const char* popup : {"decorate", "no-internet"}) {
        play.Tap(play.Find("download-resort6")->CanvasPosition());
        play.Advance(1s);
        EXPECT_EQ(TopPopupName(), popup);
        if (popup == std::string("decorate")) {
            play.Tap("button-cancel");
            play.Advance(1s);
        }
    }
    // Http() is shared by all tests, so a later one would otherwise start offline.
    Http().offline = false;
}

TEST_F(OnTheIsland, TheListOfJobsOpensWhenTheDownloadPopupCloses) {
    OpenWithPieces(1);
    // Any download popup will do: it only has to be open when a pack with pictures of the island arrives.
    UIDownload::OpenForRestaurant(*FindRestaurant(7));
    play.Advance(1s);
    NotificationCenter.PostNotification("PackArrived", Json::Object{{"pack", "resort4"}});
    // Long enough for the list to have opened if nothing stood in its way. It has to wait for the
    // open popup instead of covering it or being dropped.
    play.Advance(4s);
    ASSERT_EQ(TopPopupName(), "download") << "the download popup should still be open";
    TopPopup()->HidePopup();
    EXPECT_TRUE(WaitForPopup("missions", 4s));
}

TEST_F(OnTheIsland, ACardFliesToAJobThatCostsOne) {
    Storage().SetInt("CurentCard", 10);
    // Job 1 is free, and alone in the list. After it, the list shows jobs 2 to 4, which fit without scrolling.
    for (int job : {1, 2}) {
        OpenWithPieces(job - 1);
        play.Tap("button-missions");
        play.Advance(1s);
        EXPECT_FLOAT_EQ(play.Find<ProgressBar>("missions/progress-bar")->Value(),
                        static_cast<float>(job - 1) / 3);  // the first present comes after three jobs
        // The price is read from the label, so the test also holds if the price of a job changes.
        const int price =
            std::stoi(play.Find<Text>("mission-" + std::to_string(job) + "/cards-needed")->PlainText());
        play.Tap("mission-" + std::to_string(job) + "/do");
        bool hasFlown = false, isScrollable = false;
        // The flying card exists only for a moment, so the condition looks for it at each step and
        // remembers whether it was ever there. The wait ends when the list has closed.
        play.AdvanceUntil(
            [&] {
                hasFlown |= play.Find("flying") != nullptr;
                isScrollable |= play.Find("scroll-track")->opacity > 0;
                return TopPopup() == nullptr;
            },
            5s);
        EXPECT_EQ(hasFlown, job == 2);
        // Job 1 costs nothing, so both rounds start with 10 cards and 10 - price is right for
        // each. The label can still be read after the popup has closed.
        EXPECT_EQ(play.Find<Text>("missions/cards")->PlainText(), std::to_string(10 - price));
        EXPECT_FALSE(isScrollable);
    }
}

TEST_F(OnTheIsland, NothingOpensByItselfOnAFinishedIsland) {
    FinishIsland();
    TheStage().Open("Resort");
    play.Advance(6s);
    EXPECT_EQ(TopPopupName(), "");
    // On an unfinished island, confirming a style brings the list of jobs back. Without any jobs
    // left, it must stay closed.
    LongPressPiece(Missions::JobCount);  // the last piece
    play.Tap("button-confirm");
    play.Advance(4s);
    EXPECT_EQ(TopPopupName(), "");
    play.Tap("button-missions");
    EXPECT_TRUE(WaitForPopup("resort-complete"));
}

// If two jobs ran at once, the player would miss how one of the pieces appears.
TEST_F(OnTheIsland, TwoFingersStartOnlyOneJob) {
    // Ten cards pay for jobs 2 and 3 together, so a lack of cards can't be what stops the second
    // job.
    Storage().SetInt("CurentCard", 10);
    OpenWithPieces(1);
    play.Tap("button-missions");
    play.Advance(1.5s);
    // Both positions are needed before a finger goes down, because the list may start to close as
    // soon as the first one is lifted.
    Vec2 first = play.Find("mission-2/do")->CanvasPosition(),
         second = play.Find("mission-3/do")->CanvasPosition();
    TheInput().Down(first, 1);
    TheInput().Down(second, 2);
    play.Advance(0.05s);
    TheInput().Up(first, 1);
    play.Advance(0.05s);
    // An earlier purchase arrives, which the open popup is told about.
    TheProductStore()->onPurchase({.transactionId = "late", .productId = ProductOf(PACK_IAP::GEMS_PACK1).id});
    // The second finger is lifted after the first has started its job. The purchase in between
    // must not make the other button work again.
    TheInput().Up(second, 2);
    ASSERT_TRUE(WaitForPopup("decorate"));
    // Each comparison counts as 0 or 1, so the sum is the number of jobs that were done. Which of
    // the two it was doesn't matter.
    EXPECT_EQ((Missions::Style(2) > 0) + (Missions::Style(3) > 0), 1);
}

TEST_F(OnTheIsland, APlayerWithoutCardsIsSentToTheMap) {
    OpenWithPieces(1);
    GameSetting.IDWorldMap = 2;
    Packs::UseDownloaded();  // the map of world 2 is missing, so that of world 1 opens
    // "No" keeps the player on the island and "yes" takes them to the map. In neither case may the
    // job be done.
    for (const char* button : {"more-cards-no", "more-cards-yes"}) {
        // The list may still be open after the first answer, and then it must not be opened a
        // second time.
        if (TopPopupName() != "missions") {
            play.Tap("button-missions");
            play.Advance(1s);
        }
        play.Tap("mission-2/later");  // the grey "Do it" button, shown if the player has too few cards
        ASSERT_TRUE(WaitForPopup("more-cards"));
        play.Advance(1s);
        play.Tap(button);
        play.Advance(1s);
        EXPECT_EQ(Missions::Style(2), 0);
    }
    EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map1"; }, 20s));
}

TEST_F(OnTheIsland, AFreeStyleThatWasNeverChosenIsStillFree) {
    OpenWithPieces(1);
    Storage().DeleteKey("BuyResortItem1_1");  // as if the game had been closed before the choice was confirmed
    LongPressPiece(1);
    ASSERT_EQ(TopPopupName(), "decorate");
    // Without a chosen style there is nothing to return to, so cancelling is only offered once a
    // choice has been confirmed, as the end of this test checks.
    EXPECT_FALSE(play.IsShown("button-cancel"));
    play.Tap("style-2");
    play.Tap("button-confirm");
    play.Advance(1s);
    EXPECT_EQ(Missions::Style(1), 2);
    // The player has no gems, so a style with a price would have led to "gems-short" instead of
    // being taken.
    EXPECT_EQ(GameConstan.GetGem(), 0);
    LongPressPiece(1);
    EXPECT_TRUE(play.IsShown("button-cancel"));
}

TEST_F(OnTheIsland, TheListOfJobsStaysClosedWhileTheStylesOfANewPieceSlideIn) {
    Storage().SetInt("CurentCard", 10);
    OpenWithPieces(1);
    // Saved while the button is in place, because it slides away once the styles open.
    const Vec2 missions = play.Find("button-missions")->CanvasPosition();
    play.Tap(missions);
    play.Advance(1s);
    play.Tap("mission-2/do");
    ASSERT_TRUE(WaitForPopup("decorate"));
    play.Tap(missions);  // the button is still sliding away
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "decorate") << "the next job would replace the styles, before one is chosen";
}

// Whatever the last write to the disk was, the player has paid for exactly the pieces and styles that they own.
TEST_F(OnTheIsland, KillingTheGameNeitherLosesNorDoublesAnything) {
    constexpr int Cards = 10, Gems = 50;
    TempFolder folder;
    Storage().Open(folder / "values");
    Storage().SetString("Decorate", "Ok");  // the player has seen the story of the resort
    Storage().SetInt("CurentCard", Cards);
    Storage().SetInt("PlayerGems1", Gems);
    // Read before the game starts, because NextPresent() moves on to another one after this has
    // been claimed.
    const Reward present = RewardOf(Missions::NextPresent());
    std::vector<std::filesystem::path> snapshots;
    std::string lastContent;
    // Writes all changes to the disk after each step, and keeps a copy of each version.
    auto advance = [&](std::chrono::duration<double> time) {
        play.AdvanceUntil(
            [&] {
                Storage().Flush();
                auto content = ReadFile(folder / "values").value_or("");
                // std::exchange stores the new content and returns the old one, so a copy is made
                // only when the file has changed. The copies are named "0", "1" and so on, because
                // the name is built before the vector grows.
                if (content != std::exchange(lastContent, content))
                    copy(folder / "values", snapshots.emplace_back(folder / std::to_string(snapshots.size())));
                // The condition is never met, so AdvanceUntil() runs for the whole time and saves
                // at each step.
                return false;
            },
            time);
    };
    auto confirmTwice = [&] {
        const Vec2 button = play.Find("button-confirm")->CanvasPosition();
        play.Tap(button);
        play.Tap(button);
    };
    OpenWithPieces(0);
    play.Tap("button-missions");
    for (int job : {1, 2, 3, 4}) {
        advance(1s);
        Vec2 button = play.Find("mission-" + std::to_string(job) + "/do")->CanvasPosition();
        // Impatient taps on the same spot must not pay for the job again or start another one.
        for (int tap = 0; tap < 3; ++tap) {
            play.Tap(button);
            advance(0.1s);
        }
        advance(3.5s);
        if (job < 4) {  // the fourth piece appears in its first style
            play.Tap("style-2");
            confirmTwice();
        }
        advance(job == 3 ? 8s : 4s);  // after the third job, a present opens
        if (job == 3) {
            play.Tap("button-collect");
            play.Tap("button-collect");
            advance(4s);
        }
    }
    play.Tap("button-close");
    advance(1s);
    LongPressPiece(4);
    // Only the last style is confirmed. The two before it are previews and must not be charged.
    for (const char* style : {"style-3", "style-1", "style-2"}) play.Tap(style);
    confirmTwice();
    advance(2s);

    // With few or no copies, the loop below would pass without having checked anything.
    EXPECT_GT(snapshots.size(), 8u);
    for (auto& file : snapshots) {
        Storage().Open(file);
        // A present may be recorded as claimed before all of its contents have been credited. The
        // rest is handed out here, as the comparison below counts a claimed present in full.
        PendingRewards::GrantAll();
        bool hasTakenPresent = Storage().GetInt("BigMission1strClaim") == 1;
        int expectedCards = Cards, expectedGems = Gems + (hasTakenPresent ? present.gems : 0);
        for (int piece = 1; piece <= Missions::JobCount; ++piece) {
            // A piece that isn't built must not have cost anything, so it leaves the expected
            // balances alone.
            if (Missions::Style(piece) == 0) continue;
            expectedCards -= Missions::FindJob(piece).cards;
            int styles = 0;  // the first one is free
            for (const char* style : {"_1", "_2", "_3"})
                styles += Storage().HasKey("BuyResortItem" + std::to_string(piece) + style);
            // Two recorded styles mean one payment. A piece that was built before its style was
            // confirmed has none, and without the max() it would add its price to the expected
            // gems: 0 - 1 = -1.
            expectedGems -= std::max(0, styles - 1) * Missions::FindJob(piece).gems;
        }
        EXPECT_EQ(Storage().GetInt("CurentCard"), expectedCards) << file;
        EXPECT_EQ(GameConstan.GetGem(), expectedGems) << file;
        EXPECT_EQ(GameConstan.GetCoin(), hasTakenPresent ? present.coins : 0) << file;
    }
    // The storage is global, so the values of the last copy must not reach the next test.
    Storage().DeleteAll();
    Storage().Open("");
}

TEST_F(OnTheIsland, ThePlayerCanLeaveIfResortJsonIsMissingOrInvalid) {
    TempFolder assets;
    // Builds a second asset folder from links, so that resort.json can be replaced there without
    // touching the real one. The targets are absolute because a relative one would be resolved
    // from the folder of the link.
    for (auto& entry : std::filesystem::directory_iterator(TheDevice().AssetFolder()))
        if (entry.path().filename() != "resort.json")
            std::filesystem::create_symlink(std::filesystem::absolute(entry.path()),
                                            assets / entry.path().filename());
    // Read before the variable below redirects the assets to the folder that lacks this file.
    auto island = Json::Parse(*ReadFile(TheDevice().AssetFolder() / "resort.json"));
    ScopedEnvVar assetsVariable("SKILLET_ASSETS", assets.path);
    Packs::UseDownloaded();  // there are none, so all packs are missing
    // resort.json is missing, cut off, or names pictures that don't exist.
    const std::string valid = island.Serialize();
    std::string withoutPictures = valid;
    for (const char* picture : {"item1_1", "item2_1"}) {
        const std::string field = "\"picture\":\"" + std::string(picture) + "\"";
        withoutPictures.replace(withoutPictures.find(field), field.size(), "\"picture\":\"lost1_1\"");
    }
    // The order matters: the empty text stands for the missing file, and the folder keeps whatever
    // a previous round has written.
    for (const std::string& text : {std::string(), valid.substr(0, valid.size() / 2), withoutPictures}) {
        if (!text.empty()) WriteFileAtomically(assets / "resort.json", text);
        Storage().SetInt("UnlockResortItem1", 7);   // there are only three styles
        Storage().SetInt("UnlockResortItem96", 1);  // and only 95 pieces
        Storage().SetInt("UnlockResortItem42", 1);  // a bungalow with the pictures of another area
        TheStage().Open("Resort");
        // An unreadable file is reported once. Lost pictures are not an error, because they may
        // belong to a pack that hasn't been downloaded.
        EXPECT_EQ(TakeLoggedErrors().size(), text == withoutPictures ? 0u : 1u);
        play.Advance(5s);
        if (TopPopupName() == "missions") play.Tap("button-close");
        play.Advance(1s);
        if (text == withoutPictures) {
            EXPECT_FALSE(ManageResort::Instance()->Item(1)->IsBuiltAndDownloaded());
            EXPECT_TRUE(ManageResort::Instance()->Item(1)->node().Child(0).IsActive())
                << "the ruin of the hotel should still be there";
            EXPECT_FALSE(ManageResort::Instance()->Item(42)->IsBuiltAndDownloaded())
                << "without the pack of its area, the bungalow would stand in a thicket";
            Storage().SetInt("CurentCard", 5);
            play.Tap("button-missions");
            play.Advance(1s);
            play.Tap("mission-2/do");
            play.Advance(2.5s);
            EXPECT_EQ(Missions::Style(2), 0) << "the player should not pay for a piece without a picture";
            EXPECT_EQ(Storage().GetInt("CurentCard"), 5);
            EXPECT_TRUE(play.IsShown("hint-hand")) << "a hand should point at the download";
        }
        play.Tap("tab-map");
        EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map1"; }, 20s));
    }
}

// Offline, the job is done with the old pictures.
TEST_F(OnTheIsland, OutdatedPicturesAreUpdatedBeforeAJob) {
    constexpr int Job = 30, Cards = 10;
    const auto packs = TheDevice().DownloadFolder() / "packs";
    // The folder of a version is named after the first 12 characters of the SHA-256 digest of its
    // name, so this empty folder makes "old" count as installed.
    std::filesystem::create_directories(packs / "resort4" / Sha256("old").substr(0, 12));  // an installed version
    // With 29 jobs done, several presents would be due and would open instead of leaving the list
    // to the test.
    MarkAllPresentsClaimed();
    Storage().SetInt("CurentCard", Cards);
    Storage().SetString("BundleResort4", "old");
    Packs::UseDownloaded();
    OpenWithPieces(Job - 1);
    GameSetting.versionBundle["Resort4"] = "new";  // the web host has a newer one
    // Online comes first, because that round must leave the job undone. The offline round then
    // does it and spends the cards, so it couldn't be repeated.
    for (bool online : {true, false}) {
        Http().offline = !online;
        play.Tap("button-missions");
        play.Advance(1.5s);
        play.Tap("mission-" + std::to_string(Job) + "/do");
        play.Advance(2.5s);
        EXPECT_EQ(play.IsShown("hint-hand"), online) << "only online, a hand should point at the download";
        EXPECT_EQ(Missions::Style(Job) > 0, !online);
        EXPECT_EQ(Storage().GetInt("CurentCard") == Cards, online);
        SaveScreenshot("outdated");
    }
    Http().offline = false;

    auto resort = ManageResort::Instance();
    for (auto [piece, button] : {std::pair{46, "download-resort5"}, {31, "download-resort4"}}) {
        // This is a copy, so the layout that the island uses keeps its picture.
        ResortPiece pieceWithoutPicture = *resort->IslandLayout().FindPiece(piece);
        pieceWithoutPicture.parts.front().picture = "missing";
        play.Tap(Vec2{-400, 250});  // hides the previous hand
        EXPECT_TRUE(resort->PointAtDownload(pieceWithoutPicture));
        play.Advance(2.5s);
        ASSERT_TRUE(play.IsShown("hint-hand"));
        // The hand is attached to the button that it points at, so its parent tells which download
        // is meant.
        EXPECT_EQ(play.Find("hint-hand")->Parent()->name, button)
            << "the hand should point at the download with the missing picture";
    }
    std::filesystem::remove_all(packs);
}

TEST_F(OnTheIsland, TheDownloadPopupCanBeClosedAndReopened) {
    std::atomic<bool> isTestOver = false;
    // The server holds back its answers until the test is over, so the download stays in progress
    // for as long as the popup is examined. The flag is declared before the server and therefore
    // outlives it.
    WebServer slowServer([&](const std::string&) {
        while (!isTestOver) usleep(1000);
        return "";
    });
    std::string previousAddress = std::exchange(TheSettings().webAddress, slowServer.address);
    Packs::UseDownloaded();
    OpenWithPieces(0);
    Button& download = *play.Find<Button>("download-resort4");
    for (int tap : {1, 2}) {
        download.OnClick();
        play.Advance(1.5s);
        EXPECT_TRUE(play.IsShown("download/popup/loads")) << tap;
        play.Tap("download/popup/loads/button-close");
        play.Advance(1s);
    }
    play.Tap("tab-map");
    EXPECT_TRUE(ProcessLoading::IsLoading());
    TheSettings().webAddress = previousAddress;
    // Lets the waiting requests finish before the server is destroyed at the end of the scope.
    // Otherwise their loops would never end.
    isTestOver = true;
}

// Squares and lawns are left out, because other pieces stand in the middle of them.
TEST_F(OnTheIsland, NoPieceCoversAllOfAnother) {
    FinishIsland();
    TheStage().Open("Resort");
    play.Advance(1.5s);
    auto resort = ManageResort::Instance();
    for (const ResortPiece& piece : resort->IslandLayout().pieces) {
        if (piece.parts.front().layer == Layer::Street) continue;
        // A duration of 0 moves the view at once, so the piece is on the screen when its parts are
        // probed.
        resort->view->MoveMapToElement(piece.position, PichZoom::DefaultZoom, 0);
        const Node& item = resort->Item(piece.id)->node();
        // One part with a free centre is enough. The topmost target there must belong to the same
        // piece; if it is a part of another piece, or nothing, this part counts as covered.
        EXPECT_TRUE(std::ranges::any_of(item.Children(), [&](const Node* part) {
            auto* touched = TheInput().TopmostTargetAt(part->ToCanvas() * part->Bounds().Centre());
            return touched && touched->node().Parent() == &item;
        })) << piece.id;
    }
}

// Does every job by taps, chooses a style where the player may, and takes every present.
TEST_F(OnTheIsland, TheWholeIslandCanBeRebuilt) {
    Storage().SetInt("CurentCard", 217);  // exactly what all jobs cost
    OpenWithPieces(0);
    EXPECT_TRUE(play.Find("world")->GetAllActive<Stroll>().empty())
        << "no visitors should be on the ruined island";
    int coins = 0, gems = 50, presents = 0;  // the finished island earns 50 gems
    auto takePresents = [&] {
        while (Missions::NextPresent().IsReady()) {
            // Has to be read before the popup opens, since claiming the present makes
            // NextPresent() return the following one.
            Reward reward = RewardOf(Missions::NextPresent());
            // Each gift must show up as exactly one kind of reward. Three gifts that give coins,
            // gems and one booster add up to 1 + 1 + 0 + 1 = 3.
            EXPECT_EQ((reward.coins > 0) + (reward.gems > 0) + (reward.heartMinutes > 0) + reward.boosters.size(),
                      Missions::NextPresent().gifts.size())
                << "everything in the present should arrive";
            coins += reward.coins;
            gems += reward.gems;
            ++presents;
            ASSERT_TRUE(WaitForPopup("reward"));  // shows what was in the present
            play.Advance(3s);
            play.Tap("button-collect");
            // Waits until this popup is gone. Otherwise the next round of the loop could take it
            // for the popup of the following present.
            ASSERT_TRUE(play.AdvanceUntil([&] { return TopPopupName() != "reward"; }, 10s));
        }
    };
    play.Tap("button-missions");
    for (int doneJobs = 0; doneJobs < Missions::JobCount; ++doneJobs) {
        ASSERT_TRUE(WaitForPopup("missions")) << "after " << doneJobs << " jobs";
        takePresents();
        play.Advance(0.7s);
        // Takes whatever job the list offers first, so the test doesn't depend on the order in
        // which jobs become available.
        int job = Missions::AvailableJobs().front().id;
        Vec2 button = play.Find("mission-" + std::to_string(job) + "/do")->CanvasPosition();
        play.Tap(button);
        play.Tap(button);
        // The button was tapped twice, but the count may only rise by one.
        ASSERT_EQ(Missions::DoneJobCount(), doneJobs + 1);
        // Other pieces appear without a choice of style. After them the list comes back by itself,
        // which the next round waits for.
        if (ManageResort::Instance()->IslandLayout().FindPiece(job)->reveal != ResortPiece::Reveal::ChooseStyle)
            continue;
        ASSERT_TRUE(WaitForPopup("decorate")) << job;
        play.Advance(0.4s);
        // Spreads the choices over all three styles: job 1 takes style 2, job 2 takes style 3 and
        // job 3 takes style 1. The first choice for a piece is free, so no gems are needed.
        int style = 1 + job % 3;
        play.Tap("style-" + std::to_string(style));
        play.Tap("button-confirm");
        EXPECT_EQ(Missions::Style(job), style);
    }
    ASSERT_TRUE(WaitForPopup("missions"));
    play.Advance(0.1s);
    EXPECT_EQ(play.Find("scroll-track")->opacity, 0) << "without jobs there should be nothing to scroll";
    takePresents();
    ASSERT_TRUE(WaitForPopup("resort-complete"));
    // GetAll() also returns inactive visitors, so one that stayed hidden fails the check. The
    // check at the start uses GetAllActive() for the opposite reason.
    for (auto* visitor : play.Find("world")->GetAll<Stroll>())
        EXPECT_TRUE(visitor->node().IsActive()) << visitor->node().name;
    play.Advance(1s);
    Vec2 collect = play.Find("button-collect")->CanvasPosition();
    // The second tap must not pay the 50 gems for the finished island again, which the comparison
    // of the gems below would reveal.
    play.Tap(collect);
    play.Tap(collect);
    ASSERT_TRUE(WaitForPopup(""));
    EXPECT_EQ(presents, 12);
    EXPECT_EQ(GameConstan.GetCoin(), coins);
    EXPECT_EQ(GameConstan.GetGem(), gems);
    EXPECT_EQ(Storage().GetInt("CurentCard"), 0);
    for (const ResortPiece& piece : ManageResort::Instance()->IslandLayout().pieces)
        EXPECT_TRUE(ManageResort::Instance()->Item(piece.id)->IsBuiltAndDownloaded()) << piece.id;
}
