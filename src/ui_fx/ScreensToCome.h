// Screens that buttons and the map ask for, but that nobody has built yet: what leads to them is hidden until their template
// exists, and its name may go from here. Any other name without a template is misspelt.
#pragma once
#include <string_view>

inline constexpr std::string_view ScreensToCome[]{
    "achievements",  "daily-bonus",     "free-film",  "friends",        "gems-short",      "guest-gift",
    "helper-pack",   "limited-offer",   "more-cards", "new-start",      "outfits",         "piggy-bank",
    "places",        "purchase-reward", "rate",       "reward",         "saved-elsewhere", "settings",
    "shop",          "shop-boosters",   "shop-daily", "special-offer",  "spin-wheel",      "starter-kits",
    "starter-offer", "starter-pack",    "upgrade",    "world-complete", "worlds",
};
