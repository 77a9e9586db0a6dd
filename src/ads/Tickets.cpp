#include "ads/Tickets.h"

#include "app/Boosters.h"
#include "state/GameSetting.h"
#include "state/ImmortalHeart.h"

std::vector<Prize> Tickets(const std::vector<Lot>& lots, const Prize& rest) {
    int left = 99;
    std::vector<Prize> tickets;
    for (const Lot& lot : lots) {
        int its = std::clamp(lot.tickets, 0, left);
        left -= its;
        if (lot.isAllowed) tickets.insert(tickets.end(), static_cast<size_t>(its), lot.prize);
    }
    tickets.insert(tickets.end(), static_cast<size_t>(left), rest);
    if (tickets.empty()) tickets.push_back(rest);
    return tickets;
}

std::vector<Prize> TicketsOfMap() {
    constexpr int Kinds = 4;
    auto gems = [](int kind) { return Prize{.gems = GameSetting.videoGem[kind], .reason = "WATCH_ADS"}; };
    std::vector<Lot> lots;
    for (int kind = 1; kind < Kinds; ++kind) lots.push_back({GameSetting.Per_gems[kind + 1], gems(kind)});
    return Tickets(lots, gems(Kinds));
}

// Leaves out boosters that the player doesn't know yet.
std::vector<Prize> TicketsOfGuest() {
    constexpr int Numbers[]{1, 2, 3, 4, 5, 6, 8, 7};  // the table has the last two swapped
    constexpr int MetBeforeALevel = 3;
    const auto& g = GameSetting;
    const std::string reason = "Customer_ads";
    std::vector<Lot> lots{{g.Per_customerAds_coins, {.coins = g.Customerads_coins, .reason = reason}},
                          {g.Per_customerAds_gem, {.gems = g.Customerads_gems, .reason = reason}}};
    for (int kind = 1; kind <= 8; ++kind) {
        int number = Numbers[kind - 1];
        lots.push_back({g.Per_customerAds_boost[kind],
                        {.boosters = {{number, g.Customerads_Boost[kind]}}, .reason = reason},
                        number > MetBeforeALevel || BoosterNumber(number).IsUnveiled()});
    }
    return Tickets(
        lots, {.heartMinutes = MinutesBegunAnew(std::max(1, g.Customerads_HeartIntinifi)), .reason = reason});
}
