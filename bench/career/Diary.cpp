/*
 * Collects the figures of a career while writing its events line by line. Note sets the number of
 * levels played and the last level, and Close measures both kinds of gap against them, so a level
 * must be noted before its news and purchases. SumUp turns the collected figures into the final
 * report without changing them.
 */
#include "Diary.h"

#include <algorithm>
#include <cstdio>
#include <vector>

#include "state/GameConstan.h"

namespace {
constexpr double SecondsBetweenLevels = 25;  // on the map and in screens
constexpr int ManyTries = 4;
}

std::string Tried::Name() const {
    return std::to_string(world) + "-" + std::to_string(level) + std::string(static_cast<size_t>(star), '*');
}

void Diary::Write(const std::string& event) const {
    std::printf("day %-3d %5.1f h %6d coins %4d gems  %s\n", day, hours, GameConstan.GetCoin(),
                GameConstan.GetGem(), event.c_str());
}

void Diary::Note(const Tried& level) {
    ++played;
    hours += (level.seconds + SecondsBetweenLevels) / 3600;
    last = level.Name();
    // The value is the latest try number, not a sum: after the third try at a level, its entry is
    // 3.
    tries[last] = level.times;
    // Only a first try counts here, so replaying a level later doesn't change the star's success
    // rate.
    if (level.times == 1) ++first[level.star], firstWon[level.star] += level.won;
    Write(last + (level.won ? " won" : " LOST") + ", try " + std::to_string(level.times) + ", " +
          std::to_string(level.reached) + " of " + std::to_string(level.goal));
}

int Diary::TriesOf(const Tried& level) const {
    auto found = tries.find(level.Name());
    return found == tries.end() ? 0 : found->second;
}

void Diary::Close(Gap& gap) const {
    // The level that has just been played belongs to the gap that ends: from 4 to 9 levels played,
    // the gap is 5 long.
    if (played - gap.since > gap.longest) gap.longest = played - gap.since, gap.until = last;
    gap.since = played;
}

void Diary::News(const std::string& event) {
    // The set remembers each text for the whole career, and a known text leaves the current gap
    // open.
    if (!logged.insert(event).second) return;
    Close(dull);
    Write("  " + event);
}

void Diary::Bought(const std::string& item) {
    // Comes first because News ignores a text it already knows, but buying something must still
    // end this gap.
    Close(poor);
    News(item);
}

void Diary::WaitedForHeart() {
    ++waited;
    Write("  waits for a heart");
}

void Diary::Stop(const std::string& reason) const {
    Write("! " + reason + ", after " + last);
    std::exit(1);
}

void Diary::SumUp() const {
    std::printf("\n%d levels played in %.1f hours on %d days; waited for a heart %d times\n", played, hours,
                day, waited);
    // A star that was never tried has no rate, and dividing by its count would fail.
    for (int star : {1, 2, 3})
        if (first[star])
            std::printf("star %d: %d %% of %d first tries won\n", star, 100 * firstWon[star] / first[star],
                        first[star]);
    std::printf("longest without anything new: %d levels, until %s\n", dull.longest, dull.until.c_str());
    std::printf("longest without an upgrade or outfit: %d levels, until %s\n", poor.longest, poor.until.c_str());
    std::vector<std::pair<int, std::string>> hard;
    for (auto& [level, times] : tries)
        if (times >= ManyTries) hard.emplace_back(times, level);
    // Pairs compare by the number of tries first, so the hardest levels lead the list.
    std::ranges::sort(hard, std::greater());
    std::printf("levels that took %d tries or more: %zu\n", ManyTries, hard.size());
    for (auto& [times, level] : hard) std::printf("  %s %d\n", level.c_str(), times);
}
