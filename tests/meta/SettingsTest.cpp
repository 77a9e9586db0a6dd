
/*
 * Drives the settings screen through simulated taps on a quiet map, and checks what each tap
 * leaves in game state, in stored data and in the list of opened links. The fixture replaces the
 * browser with a recorder, so a test can count links without opening any. Most tests open the map
 * first and then the screen; the mail and push message tests call their functions directly. The
 * game state is global, so tests compare with values read at their start or reset them before each
 * case.
 */
#include <gtest/gtest.h>

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "app/AudioManage.h"
#include "app/NotificationSwitch.h"
#include "meta/FeedbackMail.h"
#include "meta/PushMessage.h"
#include "platform/base/Files.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/net/HttpClient.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "state/GameConstan.h"
#include "support/QuietMap.h"

struct SettingsScreen : QuietMap {
    SettingsScreen() {
        TheDevice().fakeBrowser = [this](const std::string& link) { openedLinks.push_back(link); };
    }
    // The recorder captures this fixture, so it has to be detached before openedLinks is
    // destroyed. The language is shared as well, and a test that ends in German would change the
    // texts that later tests expect.
    ~SettingsScreen() override {
        TheDevice().fakeBrowser = nullptr;
        Texts().SetLanguage("ENGLISH");
    }
    std::vector<std::string> openedLinks;
};

TEST_F(SettingsScreen, SwitchesSoundAndNotifications) {
    OpenQuietMap();
    play.Tap("tab-settings");
    play.Advance(1s);
    ASSERT_EQ(TopPopupName(), "settings");
    // The starting state is read and not assumed, so the checks hold whether the sound starts on
    // or off.
    bool wasSoundOn = AudioManage::IsSoundOn();
    play.Tap("switch-sound");
    EXPECT_NE(AudioManage::IsSoundOn(), wasSoundOn);
    EXPECT_EQ(play.Find<Image>("sound-state")->picture.Name(),
              AudioManage::IsSoundOn() ? "screens/parts/switch-on" : "screens/parts/switch-off");
    play.Tap("sound-state");
    EXPECT_EQ(AudioManage::IsSoundOn(), wasSoundOn) << "the switch below the icon should do the same";
    EXPECT_TRUE(AreNotificationsOn());
    play.Tap("switch-notices");
    EXPECT_FALSE(AreNotificationsOn());
    // The first tap has to write the OFF tag to the file. After the second tap no OFF may be left
    // anywhere in it, so adding a new line below the old one wouldn't be enough.
    EXPECT_NE(ReadFile(TheDevice().DataFolder() / "notifications.txt")->find("tag User: OFF"), std::string::npos);
    play.Tap("switch-notices");
    EXPECT_EQ(ReadFile(TheDevice().DataFolder() / "notifications.txt")->find("OFF"), std::string::npos);
}

TEST_F(SettingsScreen, FollowingTheGameOnlineGivesGemsOnce) {
    OpenQuietMap();
    OpenScreen("settings");
    const int gems = GameConstan.GetGem();
    // Only the tap itself happens offline. This is the first of four taps: offline, with a bad
    // address, with the real page, and once more after the reward.
    Http().offline = true;
    play.Tap("button-like");
    Http().offline = false;
    play.Advance(1s);
    ASSERT_EQ(TopPopupName(), "no-internet");
    EXPECT_TRUE(openedLinks.empty());
    play.Tap("no-internet/button-close");
    play.Advance(1s);
    // std::exchange puts in an address that can't be opened and returns the real one, which is put
    // back right after the tap.
    const std::string page = std::exchange(TheSettings().pageLink, "not a web address");
    play.Tap("button-like");
    TheSettings().pageLink = page;
    EXPECT_EQ(ValueIfKilledNow(&GameConstanState::GetGem), gems)
        << "there should be no gems if the page hasn't opened";
    play.Tap("button-like");
    // The three gems must already survive a sudden end of the game here, before their flight to
    // the wallet is over.
    EXPECT_EQ(ValueIfKilledNow(&GameConstanState::GetGem), gems + 3);
    play.Tap("button-like");
    play.Advance(6s);  // until the gems have flown to the wallet
    // One link for four taps: the two failed attempts and the repeated one must not reach the
    // browser.
    EXPECT_EQ(openedLinks.size(), 1u);
    EXPECT_EQ(GameConstan.GetGem(), gems + 3);
}

TEST_F(SettingsScreen, ThePlayerRatesTheGameOnce) {
    OpenQuietMap();
    OpenScreen("settings");
    play.Tap("button-rate");
    EXPECT_EQ(openedLinks.size(), 1u);
    EXPECT_FALSE(play.IsShown("button-rate"));
}

// In the mail, "KM" means that the player has never spent real money.
TEST_F(SettingsScreen, FeedbackMailsDescribeThePlayer) {
    // The current levels in worlds 1 and 2
    Storage().SetInt("Levels1", 70);
    // World 2 counts as the current one although its level is lower, so the mail must name level
    // 12 and world 2, not level 70.
    Storage().SetInt("Levels2", 12);
    std::string mail = FeedbackMailLink();
    for (const char* part : {"?subject=Skillet%20Legend_Feedback.&body=%20%0A%20%0A", "%5BUser%3A%5DKM%0A",
                             "%5BCurrent%20Level%3A%5D12%0A%5BCurrent%20World%3A%5D2%0A"})
        EXPECT_NE(mail.find(part), std::string::npos) << part;
    // Spaces and line breaks have to be percent-encoded in a link. A plus sign isn't a space in a
    // mailto link, so it would show up in the mail.
    EXPECT_EQ(mail.find_first_of("+ \n"), std::string::npos);
}

// A parent may want to read what a child has accepted at the first start.
TEST_F(SettingsScreen, ThePrivacyPolicyCanBeReadAgain) {
    OpenQuietMap();
    OpenScreen("settings");
    play.Tap("privacy-link");
    EXPECT_EQ(openedLinks, std::vector{TheSettings().privacyLink});
}

TEST_F(SettingsScreen, ANewLanguageChangesAllTextsAtOnce) {
    OpenQuietMap();
    // Maps the path of each text node to what it shows now. If two nodes share a path, the later
    // one wins.
    auto textsByPath = [] {
        std::map<std::string, std::string> texts;
        for (auto* text : TheStage().Root().GetAll<Text>()) texts[text->node().Path()] = text->CurrentText();
        return texts;
    };
    // The screens are opened without closing the earlier ones, so the switch has to reach texts
    // that are already there. The language screen comes last because the next tap is on it.
    auto openScreens = [this] {
        for (const char* screen :
             {"daily-bonus", "achievements", "spin-wheel", "outfits", "settings", "language"})
            OpenScreen(screen);
    };
    openScreens();
    play.Tap("language-4");
    EXPECT_EQ(Texts().CurrentLanguage(), "German");
    EXPECT_TRUE(play.IsShown("language-4/chosen"));
    auto afterSwitching = textsByPath();
    EXPECT_EQ(play.Find<Text>("button-language/language")->PlainText(), "Sprache: Deutsch");
    // Screens built anew in German are the reference for those that were switched while open.
    // Paths that exist in only one of the two maps are not compared.
    OpenQuietMap();
    openScreens();
    auto afterReopening = textsByPath();
    for (auto& [path, text] : afterReopening)
        if (afterSwitching.contains(path)) {
            EXPECT_EQ(afterSwitching[path], text) << path;
        }
    // Keeps the test from passing when hardly any texts were found.
    EXPECT_GT(afterReopening.size(), 200u);
}

// If a message has several fields, only one counts: gems, coins, iap or upgrade, in this order.
TEST_F(SettingsScreen, PushMessagesGiveOnlyValidRewards) {
    struct Case {
        const char* data;
        int coins, gems;
        const char* screen;
    };
    // A number in quotes counts if all of it is a whole number: "70" gives 70 coins, but "5 or 6"
    // gives nothing. Negative, fractional and too large numbers give nothing either. An unknown
    // iap value still uses up the message, so the upgrade field beside it opens no screen.
    for (auto [data, coins, gems, screen] : {Case{R"({"gems": 50, "coins": 9})", 0, 50, ""},
                                             {R"({"coins": "70"})", 70, 0, ""},
                                             {R"({"gems": -5})", 0, 0, ""},
                                             {R"({"gems": "5 or 6"})", 0, 0, ""},
                                             {R"({"gems": 2.5})", 0, 0, ""},
                                             {R"({"coins": 99999999999})", 0, 0, ""},
                                             {R"({"iap": "coins"})", 0, 0, "shop"},
                                             {R"({"iap": "other", "upgrade": 1})", 0, 0, ""},
                                             {R"({"upgrade": 1})", 0, 0, "upgrade"}}) {
        GameConstan.SetCoin(0);
        GameConstan.SetGem(0);
        // The screen is a global that keeps its value between cases, so a case that expects none
        // would otherwise see the one before.
        pushMessageScreen = {};
        HandlePushMessage(Json::Parse(data));
        EXPECT_EQ(GameConstan.GetCoin(), coins) << data;
        EXPECT_EQ(GameConstan.GetGem(), gems) << data;
        EXPECT_EQ(pushMessageScreen, screen) << data;
    }
    pushMessageScreen = {};
}

TEST_F(SettingsScreen, OtherGamesAppearIfTheTableListsAny) {
    OpenQuietMap();
    OpenScreen("settings");
    EXPECT_FALSE(play.IsShown("button-more-games"));
    TopPopup()->HidePopup();
    play.Advance(1s);
    GameSetting.LstAppName = {"Teapot Regatta", "Snail Post"};
    // The two lists belong together by position. The buttons count from 1, so play-1 opens the
    // link at index 0.
    GameSetting.LstLinkGoodglePlay = {"https://teapot.example", "https://snail.example"};
    OpenScreen("settings");
    play.Tap("button-more-games");
    play.Advance(1s);
    ASSERT_EQ(TopPopupName(), "more-games");
    play.Tap("games/game/play-1");
    EXPECT_EQ(openedLinks, std::vector<std::string>{"https://teapot.example"});
}
