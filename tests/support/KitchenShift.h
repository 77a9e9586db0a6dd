// A level in any restaurant, from the moment the kitchen opens. The player has typical upgrades and has
// seen the tutorials of all levels, see Equip.h. `rank` is the star to win, 1 to 3.
#pragma once
#include <gtest/gtest.h>

#include <algorithm>

#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "state/GameSetting.h"
#include "support/Equip.h"
#include "support/Playthrough.h"

struct KitchenShift : Playthrough {
    KitchenShift(int restaurant, int level, int rank, unsigned seed = 1)
        : Playthrough({.restaurant = restaurant,
                       .level = level,
                       .rank = rank,
                       .setUp = [=] { Equip(restaurant, level, rank); },
                       .seed = seed}) {
        EXPECT_TRUE(AdvanceUntil([] { return GameSetting.isStartGame; }, 20s)) << "the kitchen should open";
    }
    // Whether the level is won, or the result or a rescue offer is open.
    static bool IsOver() {
        auto level = GameManage::Instance();
        return GameSetting.isGamewin || (level && level->_endGame == GameManage::EndState::Shown);
    }
    static bool IsGuestWaiting() {  // for food
        return std::ranges::any_of(GameSetting.LstCustomerCreate,
                                   [](auto& guest) { return guest && guest->isOrder && !guest->isServe; });
    }
};
