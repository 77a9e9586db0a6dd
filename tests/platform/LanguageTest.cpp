#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <string>
#include <vector>

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/text/Translations.h"
#include "support/TempFolder.h"

namespace {
struct TextFolder : TempFolder {
    TextFolder() {
        std::ofstream(path / "en.json")
            << R"({"Play": "Play", "Time up": "Time is up", "UP1": "Pan", "Up1": "Better", "Tip1": "Hurry"})";
        std::ofstream(path / "de.json") << R"({"Play": "Los", "Time up": "Zeit um"})";
        std::ofstream(path / "id.json") << R"({"Play": "Main"})";
    }
};
struct LanguageTest : testing::Test {
    TextFolder folder;
    Translations texts{folder.path};
};
}

TEST_F(LanguageTest, FallsBackToEnglishThenToTheTextKey) {
    ASSERT_TRUE(texts.SetLanguage("GERMAN"));
    const char* cases[][2] = {{"Play", "Los"},        {"Tip1", "Hurry"}, {"Time up", "Zeit um"},
                              {"time UP", "Zeit um"}, {"Up1", "Better"}, {"UP1", "Pan"},
                              {"up1", "up1"},  // ambiguous: matches two text keys if case is ignored
                              {"Nowhere", "Nowhere"}, {"", ""}};
    for (auto& [textKey, text] : cases) EXPECT_EQ(texts.Get(textKey), text);
    EXPECT_EQ(texts.Get("Nowhere"), "Nowhere");  // logged only once, because texts may be looked up in every frame
    EXPECT_EQ(TakeLoggedErrors(), (std::vector<std::string>{"there is no text up1; the nearest is UP1",
                                                            "there is no text Nowhere"}));
    EXPECT_TRUE(texts.Has("Tip1"));
    EXPECT_FALSE(texts.Has("Nowhere"));
}

TEST_F(LanguageTest, AcceptsOnlyKnownLanguages) {
    texts.SetLanguage("German");
    int versionBefore = texts.version;
    EXPECT_FALSE(texts.SetLanguage("Klingon"));
    EXPECT_FALSE(texts.SetLanguage(""));
    EXPECT_EQ(texts.CurrentLanguage(), "German");
    EXPECT_EQ(texts.version, versionBefore) << "visible texts should not be looked up again";
    for (const char* spelling : {"Indonesian", "INDIONESIA"}) {  // the misspelt name is stored in players' settings
        EXPECT_TRUE(texts.SetLanguage(spelling));
        EXPECT_EQ(texts.CurrentLanguageCode(), "id");
        EXPECT_EQ(texts.Get("Play"), "Main");
    }
    EXPECT_EQ(Translations::LanguageOfCode("zh_TW"), "Chinese");
    EXPECT_EQ(Translations::LanguageOfCode("pt-BR"), "");
}

TEST(Language, FormatFillsEachPlaceholderOnce) {
    struct Case {
        const char* text;
        std::vector<std::string> values;
        const char* filled;
    } cases[] = {
        {"{0} of {1}", {"3", "5"}, "3 of 5"},
        {"{1}, {0}!", {"{1}", "{0}"}, "{0}, {1}!"},  // a player's name may look like a placeholder
        {"{0}{1} coins{7}", {"9"}, "9 coins"},
        {"no placeholder", {"9"}, "no placeholder"},
        {"{ {} {x} {0", {"9"}, "{ {} {x} {0"},
        {"{99999999999999999999}", {"9"}, "{99999999999999999999}"},  // too large for an integer
        {"Пончики: {0}", {"21"}, "Пончики: 21"},
    };
    for (auto& [text, values, filled] : cases) EXPECT_EQ(Translations::Format(text, values), filled);
}

// Tests that open a screen notice most missing texts. This one also finds some that are rarely shown: it searches
// the code for Translate("KEY"), text.SetTextKey("KEY") and SetTextKey(*this, "part", "KEY").
TEST(Language, TextKeysInCallsHaveTexts) {
    const std::regex calls(R"re((?:\.|->|\b)(?:SetTextKey\((?:\*\w+, "[^"]+", )?|Translate\()"([^"]+)"[,)}])re");
    int callCount = 0;
    for (auto& file : std::filesystem::recursive_directory_iterator("src")) {
        if (file.path().extension() != ".cpp") continue;
        std::string code = ReadFile(file.path()).value();
        for (std::sregex_iterator call(code.begin(), code.end(), calls), end; call != end; ++call, ++callCount)
            EXPECT_TRUE(Texts().Has(call->str(1))) << file.path() << ": " << call->str(1);
    }
    EXPECT_GT(callCount, 10) << "the regular expression should still match the calls";
}
