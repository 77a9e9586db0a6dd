// The game with a test store, whose prices have arrived.
#pragma once
#include <gtest/gtest.h>

#include <chrono>
#include <string>

#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Button.h"
#include "popups/UIPopup.h"
#include "state/GameSetting.h"
#include "state/StorePrices.h"
#include "support/Playthrough.h"

struct ShopPlaythrough : Playthrough {
    explicit ShopPlaythrough(const Start& start = {}) : Playthrough(start) {
        EXPECT_TRUE(AdvanceUntil(&ArePricesKnown, 10s)) << "the store should send its prices";
    }

    bool WaitFor(const std::string& name, std::chrono::duration<double> timeout = 8s) {
        bool isShown = AdvanceUntil([&] { return IsShown(name); }, timeout);
        if (isShown) Advance(1s);  // until the opening animation is over
        return isShown;
    }

    // Buys the pack on a card and collects its contents.
    void Buy(const Node& card) {
        card.Find("buy")->Get<Button>()->Press();
        Advance(1s);
        Tap("test-shop/buy");
        ASSERT_TRUE(WaitFor("purchase-reward/button-collect"));
        Advance(2s);
        Tap("purchase-reward/button-collect");
        Advance(5s);
    }
};
