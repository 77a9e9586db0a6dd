// Enums, and two records from the configuration tables.
#pragma once

// The goals of levels, then their rules; NO_RECYLE forbids throwing food away. The balance tables number them
// differently, see GoalNumber and RuleNumber.
enum class LEVEL_TYPE { NONE, COIN, LIKE, DISH, NO_BURN, NO_RECYLE, NO_CUSTOMER_LEAVE };

// Boosters chosen before a level: food doesn't burn, cooking takes half the time, dishes bring double coins.
enum class BOOST_TYPE { NOFIRE, TIMER, PRICE };

enum class TAB_IAP { GEM, BOOST, DAILY };  // the shop's tabs

enum PlacePreference { AnyPlace, BarPlace, TablePlace, PlaceForTwo };

// A guest of a level, with up to three dishes (0: none).
struct InfoCustomer {
    int ID = 0;
    int IDFood1 = 0, IDFood2 = 0, IDFood3 = 0;
    int IDPos = 0;  // a PlacePreference; always AnyPlace outside world 1
};

// The gift of one day in the calendar of daily gifts.
struct InfoDaily {
    int Coin = 0, Gem = 0;
    int Heart = 0;  // minutes of unlimited hearts
};
