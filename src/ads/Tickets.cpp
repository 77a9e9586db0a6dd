/*
 * Builds lists with one entry per ticket, so a uniform pick from a list gives each reward its
 * chance. Two functions turn the numbers in GameSetting into lots, and Tickets() expands these.
 * The order of the lots matters once their counts exceed 99, because earlier lots are served
 * first.
 */
#include "ads/Tickets.h"

#include "app/Boosters.h"
#include "state/GameSetting.h"
#include "state/ImmortalHeart.h"

std::vector<Reward> Tickets(const std::vector<WeightedReward>& lots, const Reward& rest) {
    int left = 99;
    std::vector<Reward> tickets;
    for (const WeightedReward& lot : lots) {
        // After lots of 60 and 30, a lot of 20 gets only 9, and a negative count gets 0. So `left`
        // never drops below 0, which the cast to size_t relies on.
        int count = std::clamp(lot.tickets, 0, left);
        // Also done for a lot that isn't allowed, or its tickets would go to `rest`. With 40
        // allowed and 20 not, the list has 40 + 39 = 79 entries.
        left -= count;
        if (lot.isAllowed) tickets.insert(tickets.end(), static_cast<size_t>(count), lot.reward);
    }
    tickets.insert(tickets.end(), static_cast<size_t>(left), rest);
    if (tickets.empty()) tickets.push_back(rest);
    return tickets;
}

std::vector<Reward> TicketsOfMap() {
    constexpr int Kinds = 4;
    auto gems = [](int kind) { return Reward{.gems = GameSetting.videoGem[kind], .reason = "WATCH_ADS"}; };
    std::vector<WeightedReward> lots;
    // Kinds 1 to 3 read their chances from entries 2 to 4; kind 4 gets the tickets left over.
    for (int kind = 1; kind < Kinds; ++kind) lots.push_back({GameSetting.Per_gems[kind + 1], gems(kind)});
    return Tickets(lots, gems(Kinds));
}

// Leaves out boosters that the player doesn't know yet.
std::vector<Reward> TicketsOfGuest() {
    constexpr int BoosterNumbers[]{1, 2, 3, 4, 5, 6, 8, 7};  // the table has the last two swapped
    constexpr int LastPreLevelBooster = 3;
    const auto& setting = GameSetting;
    const std::string reason = "Customer_ads";
    std::vector<WeightedReward> lots{
        {setting.Per_customerAds_coins, {.coins = setting.Customerads_coins, .reason = reason}},
        {setting.Per_customerAds_gem, {.gems = setting.Customerads_gems, .reason = reason}}};
    for (int kind = 1; kind <= 8; ++kind) {
        // The settings are indexed from 1, this array from 0: kind 7 is booster 8.
        int number = BoosterNumbers[kind - 1];
        lots.push_back({setting.Per_customerAds_boost[kind],
                        {.boosters = {{number, setting.Customerads_Boost[kind]}}, .reason = reason},
                        number > LastPreLevelBooster || GetBooster(number).IsUnveiled()});
    }
    return Tickets(lots, {.heartMinutes = AtLeastRunningMinutes(std::max(1, setting.Customerads_HeartIntinifi)),
                          .reason = reason});
}
