// Enums that several folders share, and two records that are read from the configuration tables.
#pragma once

// A goal or rule of a level; NO_RECYLE forbids throwing food away. The numbers differ from GameSetting.Type_Level,
// where dishes are 2 and likes are 3.
enum class LEVEL_TYPE { NONE, COIN, LIKE, DISH, NO_BURN, NO_RECYLE, NO_CUSTOMER_LEAVE };

// Boosters chosen before a level: food doesn't burn, cooking takes half the time, dishes bring double coins.
enum class BOOST_TYPE { NOFIRE, TIMER, PRICE };

enum class TAB_IAP { GEM, BOOST, DAILY };  // the shop's tabs

// A guest of a level, with up to three dishes (0: none) and a kind of seat.
struct InfoCustomer {
    int ID = 0;
    int IDFood1 = 0, IDFood2 = 0, IDFood3 = 0;
    int IDPos = 0;  // where the guest sits: 0 anywhere, 1 bar, 2 chair, 3 chair for two; always 0 outside world 1
};

// The gift of one day in the calendar of daily gifts, see DailyGift.h.
struct InfoDaily {
    int Coin = 0, Gem = 0;
    int Heart = 0;  // minutes of unlimited hearts
};
