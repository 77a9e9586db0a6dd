#include "meta/PushMessage.h"

#include <algorithm>
#include <charconv>
#include <string>
#include <system_error>

#include "state/GameConstan.h"

namespace {
int ToAmount(const Json& value) {  // 0 unless it is a positive int
    std::string text = value.Text();
    int amount = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), amount);
    return error == std::errc() && end == text.data() + text.size() ? std::max(0, amount) : 0;
}
}  // namespace

void HandlePushMessage(const Json& data) {
    auto has = [&](const char* key) { return !data[key].IsNull(); };
    if (has("gems")) GameConstan.AddGem(ToAmount(data["gems"]), /*refresh=*/true);
    else if (has("coins")) GameConstan.AddCoin(ToAmount(data["coins"]), /*refresh=*/true);
    else if (has("iap")) {
        std::string tab = data["iap"].Text();
        // The message names a tab of the shop, but the map opens the shop as usual, without choosing the tab.
        if (tab == "gems" || tab == "coins") pushMessageScreen = "shop";
    } else if (has("upgrade")) {
        pushMessageScreen = "upgrade";
    }
}
