#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <optional>
#include <string>

#include "app/DataAnanlytics.h"
#include "platform/device/Device.h"
#include "platform/net/Digest.h"
#include "platform/net/HttpClient.h"
#include "support/EmptyStage.h"

namespace {
// The web host has one table, with two unused gift codes for this device: one for all devices, and one for it alone.
// Spreadsheet stores changes in the data folder.
class SpreadsheetTest : public EmptyStage {
  protected:
    SpreadsheetTest() {
        Http().fakeServer = [](const std::string& url, const HttpForm&) {
            if (!url.ends_with("/tables/GiftCode.json")) return HttpResponse{404, "", ""};
            return HttpResponse{200, "",
                                R"([
                {"code": "DONUT2026", "amountCoin": 300, "amountGem": 0, "state": 0, "deviceID": "THIS DEVICE"},
                {"code": "SKILLET10", "amountCoin": 200, "amountGem": 3, "state": 0, "deviceID": ")" +
                                    Sha256(TheDevice().Id()) + "\"}]"};
        };
    }
    ~SpreadsheetTest() override {
        Http().fakeServer = nullptr;
        std::filesystem::remove_all(TheDevice().DataFolder() / "tables");
    }

    static constexpr int TableUnreadable = -1, NeverCalledBack = -2;

    // Returns how many rows with this gift code are unused, or one of the constants above.
    int CountUnused(const std::string& code) {
        constexpr int Unused = 0;  // a value of ModelGiftCode::state
        int count = NeverCalledBack;
        DataAnanlytics::OnGetGiftCode(code, root, [&](auto& codes) {
            count = codes ? static_cast<int>(std::ranges::count(*codes, Unused, &ModelGiftCode::state))
                          : TableUnreadable;
        });
        Advance(0.2);
        return count;
    }
};
}  // namespace

TEST_F(SpreadsheetTest, GiftCodesAreUsedUpEvenIfTheirScreenCloses) {
    EXPECT_EQ(CountUnused("DONUT2026"), 1);
    EXPECT_EQ(CountUnused("UNKNOWN"), 0);
    Node& screen = root.AddChild("screen");
    DataAnanlytics::OnUpdateGiftCode(  // marks the code as used
        "DONUT2026", screen, [](bool) { ADD_FAILURE() << "a removed screen should not get the response"; });
    screen.Remove();
    Advance(0.2);
    EXPECT_EQ(CountUnused("DONUT2026"), 0);
    EXPECT_EQ(CountUnused("SKILLET10"), 1);

    int codesForThisDevice = 0;
    DataAnanlytics::OnCheckGiftCode(
        TheDevice().Id(), root, [&](auto& codes) { codesForThisDevice = static_cast<int>(codes->size()); });
    Advance(0.2);
    EXPECT_EQ(codesForThisDevice, 2);  // used codes count, too
}

TEST_F(SpreadsheetTest, ReportsWhetherARowWasSaved) {
    std::optional<bool> isSaved;
    auto save = [&] {
        DataAnanlytics::OnSaveUserData({.email = "mia@example.com", .level = 70}, root,
                                       [&](bool success) { isSaved = success; });
        Advance(0.2);
    };
    Http().offline = true;
    save();
    EXPECT_EQ(isSaved, false);
    EXPECT_EQ(CountUnused("DONUT2026"), TableUnreadable);
    Http().offline = false;
    save();
    EXPECT_EQ(isSaved, true);
    size_t rows = 0;
    TheSpreadsheet()->FindRows("UserInfo", "email", "mia@example.com", root,
                               [&](auto& found) { rows = found->size(); });
    Advance(0.2);
    EXPECT_EQ(rows, 1);
}
