// Every purchase arrives exactly once, even if the game is killed or the disk is full.
#include <gtest/gtest.h>

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "app/PendingRewards.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/services/TestStore.h"
#include "popups/UIPopup.h"
#include "shop/GroupRewardIAP.h"
#include "shop/IAPControler.h"
#include "shop/LoadingIAP.h"
#include "shop/ShopController.h"
#include "state/ConnectDB.h"
#include "state/StorePrices.h"
#include "support/Devices.h"

namespace {
class Payments : public Devices {
  protected:
    // A store that copies the data folder before and after it finishes a purchase.
    struct CopyingStore : TestStore {
        explicit CopyingStore(Payments& owner) : payments(owner) {}
        void Finish(const std::string& transactionId) override {
            payments.CopyFolder("granted");
            TestStore::Finish(transactionId);
            payments.CopyFolder("finished");
        }
        Payments& payments;
    };
    ~Payments() override { TheProductStore() = std::make_unique<TestStore>(); }

    void StartProgram() {
        GameSetting = {};
        GroupRewardIAP::AddGranted(PendingRewards::GrantAll());
        ConnectDB.LoadDataGame();
        TheProductStore() = std::make_unique<CopyingStore>(*this);
        IAPControler::Instance();
        play.AdvanceUntil(&ArePricesKnown, 10s);
        play.Advance(1s);
    }
    void CopyFolder(const std::string& moment) {
        if (!isCopying) return;
        copy(folder / "phone", folder / moment, std::filesystem::copy_options::recursive);
        moments.push_back(moment);
    }
    static std::string GemsAndSpending() {  // the money spent is rounded to dollars
        return std::to_string(GameConstan.GetGem()) + " gems, " + std::to_string(Storage().GetInt("Money")) +
               " spent";
    }

    bool isCopying = false;
    std::vector<std::string> moments;  // names of the copied folders, oldest first
};
}  // namespace

TEST_F(Payments, PurchasesArriveOnceDespiteAKill) {
    SwitchTo("phone");
    StartProgram();
    GameConstan.SetGem(10);
    Storage().Flush();
    isCopying = true;
    auto deliver = TheProductStore()->onPurchase;
    TheProductStore()->onPurchase = [&](const StorePurchase& purchase) {
        CopyFolder("paid");
        deliver(purchase);
    };
    ShopController::Open(TAB_IAP::GEM);
    play.Advance(1s);
    play.Tap("pack-3/buy");  // 140 gems for $4.99
    play.Advance(1s);
    EXPECT_FALSE(LoadingIAP::IsShown())
        << "the progress bar should disappear when the store asks for confirmation";
    play.Tap("test-shop/buy");
    play.Advance(3s);
    play.Tap("purchase-reward/button-collect");
    play.Advance(1s);
    Storage().Flush();
    CopyFolder("flying");  // the gems are on their way to the wallet
    play.Advance(4s);
    Storage().Flush();
    CopyFolder("landed");
    isCopying = false;
    EXPECT_EQ(GemsAndSpending(), "150 gems, 5 spent");
    EXPECT_EQ(moments, (std::vector<std::string>{"paid", "granted", "finished", "flying", "landed"}));

    // Starts the game from each copy, as if it had been killed at that moment.
    for (const std::string& moment : moments)
        for (int start : {1, 2}) {
            SwitchTo(moment);
            StartProgram();
            EXPECT_EQ(GemsAndSpending(), "150 gems, 5 spent")
                << moment << ", start " << start << ": the purchase should count exactly once";
            EXPECT_EQ(GroupRewardIAP::HasQueuedRewards(), start == 1 && moment != "landed")
                << moment << ": gems that hadn't reached the wallet should be shown again, but only once";
            if (GroupRewardIAP::HasQueuedRewards()) GroupRewardIAP::Open();
            Storage().Flush();
        }
}

TEST_F(Payments, PurchasesStayUnfinishedWhileTheDiskIsFull) {
    SwitchTo("phone");
    StartProgram();
    GameConstan.SetGem(10);
    Storage().Flush();
    // Two unfinished purchases, whose transaction ids are "approved" and "unknown". The product "gems_125" brings
    // 140 gems.
    auto paymentsFile = folder / "phone" / "test-payments.json";
    WriteFileAtomically(paymentsFile, R"({"approved":"gems_125","unknown":"of_a_later_version"})");
    create_directories(folder / "phone" / "values.new" / "in the way");  // local storage can no longer be written
    for (bool isFull : {true, false}) {
        if (!isFull) remove_all(folder / "phone" / "values.new");
        GameSetting.localPriceDictionary.clear();  // otherwise the game wouldn't connect to the store again
        IAPControler::Instance()->InitializePurchasing();
        play.Advance(2s);
        // The gems arrive even while the disk is full, and only once.
        EXPECT_EQ(GemsAndSpending(), "150 gems, 5 spent");
        std::string unfinishedPurchases = ReadFile(paymentsFile).value_or("");
        EXPECT_EQ(unfinishedPurchases.find("approved") != unfinishedPurchases.npos, isFull)
            << "the purchase should be finished as soon as it can be saved";
        EXPECT_NE(unfinishedPurchases.find("unknown"), unfinishedPurchases.npos)
            << "a purchase should not be lost because this version doesn't know the product";
    }
    EXPECT_EQ(TakeLoggedErrors().size(), 2u) << "the unknown product should be reported at each connection";
    GroupRewardIAP::Open();  // empties the queue of rewards
}
