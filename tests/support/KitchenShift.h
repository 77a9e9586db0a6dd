// A level in any restaurant, with the equipment that players usually have by then. Begins when the goal has been
// shown and the kitchen opens.
#pragma once
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "state/GameSetting.h"
#include "support/Equip.h"
#include "support/Playthrough.h"

struct KitchenShift : Playthrough {
    KitchenShift(int restaurant, int level, int star, unsigned seed = 1)
        : Playthrough({.restaurant = restaurant,
                       .level = level,
                       .rank = star,
                       .setUp = [=] { Equip(restaurant, level, star); },
                       .seed = seed}) {
        EXPECT_TRUE(AdvanceUntil([] { return GameSetting.isStartGame; }, 20s));
    }
    static bool IsOver() {
        auto shift = GameManage::Instance();
        return GameSetting.isGamewin || (shift && shift->_endGame == GameManage::EndState::Shown);
    }
    static bool IsGuestWaiting() {
        return std::ranges::any_of(GameSetting.LstCustomerCreate,
                                   [](auto& guest) { return guest && guest->isOrder && !guest->isServe; });
    }
};
