// Screens that buttons and the map ask for, but that nobody has built yet: what leads to them is hidden until their template
// exists, and its name may go from here. Any other name without a template is misspelt.
#pragma once
#include <string_view>

inline constexpr std::string_view ScreensToCome[]{
    "friends",         "gems-short",   "helper-pack",     "limited-offer", "more-cards",    "piggy-bank",
    "purchase-reward", "reward",       "saved-elsewhere", "shop",          "shop-boosters", "shop-daily",
    "special-offer",   "starter-kits", "starter-offer",   "starter-pack",
};
