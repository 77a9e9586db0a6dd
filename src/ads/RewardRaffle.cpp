#include "ads/RewardRaffle.h"

#include <algorithm>
#include <iterator>
#include <string>

#include "app/Boosters.h"
#include "state/GameSetting.h"
#include "state/ImmortalHeart.h"

std::vector<Reward> MakeTickets(const std::vector<WeightedReward>& rewards, const Reward& fallback) {
    constexpr int TotalTickets = 99;  // not 100: the balance tables count the chances out of 99
    int ticketsLeft = TotalTickets;
    std::vector<Reward> tickets;
    for (const WeightedReward& weighted : rewards) {
        int count = std::clamp(weighted.ticketCount, 0, ticketsLeft);
        ticketsLeft -= count;
        if (weighted.isAvailable) tickets.insert(tickets.end(), static_cast<size_t>(count), weighted.reward);
    }
    tickets.insert(tickets.end(), static_cast<size_t>(ticketsLeft), fallback);
    // Empty if all tickets belong to rewards that aren't available.
    if (tickets.empty()) tickets.push_back(fallback);
    return tickets;
}

std::vector<Reward> TicketsForMapAd() {
    constexpr int AmountCount = 4;  // the ad gives one of four numbers of gems
    auto gemReward = [](int i) { return Reward{.gems = GameSetting.videoGem[i], .reason = "WATCH_ADS"}; };
    std::vector<WeightedReward> rewards;
    // ConnectDB.LoadRewardWatchVideoPer() stores the chance of amount i in Per_gems[i + 1].
    for (int i = 1; i < AmountCount; ++i) rewards.push_back({GameSetting.Per_gems[i + 1], gemReward(i)});
    return MakeTickets(rewards, gemReward(AmountCount));
}

// Leaves out the boosters for the start of a level until they have been introduced.
std::vector<Reward> TicketsForGuestAd() {
    constexpr int BoosterNumbers[]{1, 2, 3, 4, 5, 6, 8, 7};  // in the configuration's order
    constexpr int LastPreLevelBooster = 3;
    const auto& setting = GameSetting;
    const std::string reason = "Customer_ads";
    std::vector<WeightedReward> rewards{
        {setting.Per_customerAds_coins, {.coins = setting.Customerads_coins, .reason = reason}},
        {setting.Per_customerAds_gem, {.gems = setting.Customerads_gems, .reason = reason}}};
    for (int i = 1; i <= std::ssize(BoosterNumbers); ++i) {
        const int booster = BoosterNumbers[i - 1];
        rewards.push_back({setting.Per_customerAds_boost[i],
                           {.boosters = {{booster, setting.Customerads_Boost[i]}}, .reason = reason},
                           booster > LastPreLevelBooster || GetBooster(booster).IsIntroduced()});
    }
    // All remaining tickets win unlimited hearts.
    return MakeTickets(rewards,
                       {.heartMinutes = HeartMinutesToGrant(std::max(1, setting.Customerads_HeartIntinifi)),
                        .reason = reason});
}
