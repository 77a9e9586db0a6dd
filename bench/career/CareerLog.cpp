/*
 * Keeps the totals of a career and prints events as they happen. LogAttempt moves the level count,
 * the hours and lastLevel forward, and the other methods build on these, so an attempt has to be
 * logged before the news and purchases that follow it. Each purchase also passes through LogNews,
 * while the summary only reads what has been collected.
 */
#include "CareerLog.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <utility>
#include <vector>

#include "state/GameConstan.h"

namespace {
constexpr double SecondsBetweenLevels = 25;  // on the map and in screens
constexpr int ManyAttempts = 4;
}

std::string AttemptResult::LevelName() const {
    return std::to_string(world) + "-" + std::to_string(level) + std::string(static_cast<size_t>(star), '*');
}

void CareerLog::Print(const std::string& event) const {
    std::printf("day %-3d %5.1f h %6d coins %4d gems  %s\n", day, hours, GameConstan.GetCoin(),
                GameConstan.GetGem(), event.c_str());
}

void CareerLog::LogAttempt(const AttemptResult& result) {
    ++levelsPlayed;
    // A level of 95 seconds counts as 95 + 25 = 120 seconds, which adds 0.033 hours.
    hours += (result.seconds + SecondsBetweenLevels) / 3600;
    lastLevel = result.LevelName();
    // Replaces the old value instead of adding to it, because the number already includes the
    // earlier attempts.
    attempts[lastLevel] = result.number;
    if (result.number == 1) {
        ++firstAttempts[result.star];
        firstAttemptsWon[result.star] += result.won;
    }
    Print(lastLevel + (result.won ? " won" : " LOST") + ", attempt " + std::to_string(result.number) + ", " +
          std::to_string(result.reached) + " of " + std::to_string(result.goal));
}

// Only world, level and star of the argument matter, since they form the key. The result is 0 for
// a level that was never logged.
int CareerLog::AttemptsAt(const AttemptResult& level) const {
    auto found = attempts.find(level.LevelName());
    return found == attempts.end() ? 0 : found->second;
}

void CareerLog::EndGap(Gap& gap) const {
    // With a start of 10, 25 levels played and a longest series of 12, the new series has 15
    // levels and replaces it. Of equally long series, the first one is kept.
    if (levelsPlayed - gap.start > gap.longest) {
        gap.longest = levelsPlayed - gap.start;
        gap.longestEnd = lastLevel;
    }
    gap.start = levelsPlayed;
}

void CareerLog::LogNews(const std::string& event) {
    // A repeated event returns here, so it neither prints a line nor ends the series without news.
    if (!news.insert(event).second) return;
    EndGap(withoutNews);
    Print("  " + event);
}

void CareerLog::LogPurchase(const std::string& item) {
    // Must not depend on LogNews, which returns early for a repeated text, whereas each purchase
    // ends this series.
    EndGap(withoutPurchase);
    LogNews("buys " + item);
}

void CareerLog::LogWaitForHeart() {
    ++heartWaits;
    Print("  waits for a heart");
}

void CareerLog::Abort(const std::string& reason) const {
    Print("ERROR after " + lastLevel + ": " + reason);
    std::exit(1);
}

void CareerLog::PrintSummary() const {
    std::printf("\n%d levels played in %.1f hours on %d days; waited for a heart %d times\n", levelsPlayed,
                hours, day, heartWaits);
    // Stars without a first attempt are skipped, which also avoids a division by zero.
    for (int star : {1, 2, 3})
        if (firstAttempts[star])
            std::printf("star %d: %d %% of %d first attempts won\n", star,
                        100 * firstAttemptsWon[star] / firstAttempts[star], firstAttempts[star]);
    std::printf("longest series without anything new: %d levels, until %s\n", withoutNews.longest,
                withoutNews.longestEnd.c_str());
    std::printf("longest series without buying an upgrade or outfit: %d levels, until %s\n",
                withoutPurchase.longest, withoutPurchase.longestEnd.c_str());
    std::vector<std::pair<int, std::string>> hardLevels;
    for (auto& [level, count] : attempts)
        if (count >= ManyAttempts) hardLevels.emplace_back(count, level);
    // Puts the highest count first. Equal counts are ordered by name as text, backwards, so "2-9*"
    // comes before "2-45*".
    std::ranges::sort(hardLevels, std::greater());
    std::printf("levels that took %d attempts or more: %zu\n", ManyAttempts, hardLevels.size());
    for (auto& [count, level] : hardLevels) std::printf("  %s %d\n", level.c_str(), count);
}
