// The predefined routes of the chef and the guests.
#include <gtest/gtest.h>

#include <cmath>
#include <cstddef>
#include <fstream>
#include <iterator>
#include <sstream>
#include <string>
#include <vector>

#include "kitchen/Routes.h"
#include "level/Seats.h"

namespace {
bool AreNeighbours(int a, int b) {  // nodes of the walking grid
    constexpr int NodesPerRow = 28;
    return std::abs(a - b) == NodesPerRow || (std::abs(a - b) == 1 && a / NodesPerRow == b / NodesPerRow);
}

TEST(Routes, NodesAreNumberedFromTheLowerLeft) {
    struct Case {
        int node;
        Vec2 position;
    };
    for (auto [node, position] :
         {Case{0, {-1036.8f, -396}}, Case{27, {1036.8f, -396}}, Case{28, {-1036.8f, -324}},
          Case{101, {268.8f, -180}}, Case{335, {1036.8f, 396}}})
        EXPECT_NEAR((NodePosition(node) - position).Length(), 0, 0.001) << node;
}

TEST(Routes, TheChefReachesEverySpotFromAnywhere) {
    struct Kitchen {
        int start;
        std::vector<int> spots;  // the nodes where the chef works
    };
    const Kitchen kitchens[] = {{69, {69, 67, 72, 74, 156}}, {72, {67, 72, 129}},
                                {101, {101, 97, 129, 129}},  {101, {101, 97, 129}},
                                {94, {94, 101, 96, 99}},     {101, {101, 96, 157}},
                                {101, {100, 95, 158, 98}},   {101, {101, 94}},
                                {69, {67, 71, 129}},         {39, {38, 39, 45, 120, 130}}};
    // Routes lead from a zone to a spot. Zone 0 is the chef's start, zone n is spot n - 1.
    for (int restaurant = 1; restaurant <= 10; ++restaurant) {
        auto& [start, spots] = kitchens[restaurant - 1];
        int count = static_cast<int>(spots.size());
        EXPECT_EQ(ChefStart(restaurant), start);
        EXPECT_TRUE(ChefRoute(restaurant, count + 1, 0).empty())
            << "a zone that doesn't exist should have no routes";
        for (int zone = 0; zone <= count; ++zone) {
            EXPECT_TRUE(ChefRoute(restaurant, zone, count).empty())
                << "no route should lead to a spot that doesn't exist";
            for (int spot = 0; spot < count; ++spot) {
                SCOPED_TRACE(testing::Message()
                             << "restaurant " << restaurant << ", from zone " << zone << " to spot " << spot);
                Route route = ChefRoute(restaurant, zone, spot);
                int from = zone ? spots[static_cast<size_t>(zone - 1)] : start;
                int to = spots[static_cast<size_t>(spot)];
                ASSERT_FALSE(route.empty());
                EXPECT_EQ(route.back(), to);
                EXPECT_TRUE(from != to || route.size() == 1);
                // In restaurant 7, routes from zone 0 begin as if the chef already stood at spot 0, one step away.
                const bool maySkipFirstNode = restaurant == 7 && zone == 0;
                EXPECT_TRUE(from == to || maySkipFirstNode || AreNeighbours(from, route.front()));
                for (size_t i = 1; i < route.size(); ++i) EXPECT_TRUE(AreNeighbours(route[i - 1], route[i]));
                EXPECT_EQ(spots[static_cast<size_t>(ChefZone(restaurant, to) - 1)], to);
            }
        }
    }
    EXPECT_EQ(ChefZone(2, 100), 0) << "the chef never works at this node";
}

// A guest may skip one node in a step, but only in a straight line.
bool IsRegularStep(int a, int b) {
    return AreNeighbours(a, b) ||
           ((a + b) % 2 == 0 && AreNeighbours(a, (a + b) / 2) && AreNeighbours((a + b) / 2, b));
}

TEST(Routes, OnlyTwoGuestStepsAreIrregular) {
    // For each restaurant, the number of routes to each of the targets below.
    constexpr int routeCounts[10][5] = {{2, 2, 2, 5, 5}, {1, 2, 4, 7, 0}, {2, 2, 4, 7, 0}, {2, 2, 2, 5, 0},
                                        {2, 2, 2, 5, 0}, {1, 2, 2, 5, 5}, {2, 2, 4, 7, 6}, {3, 2, 4, 7, 0},
                                        {1, 2, 2, 5, 5}, {2, 2, 2, 5, 5}};
    int irregularSteps = 0;
    for (int restaurant = 1; restaurant <= 10; ++restaurant)
        for (int kind = 0; kind < 5; ++kind) {
            constexpr Target targets[]{Target::START, Target::GOTOBAR, Target::TAKEACHAIR, Target::DONTSERVE,
                                       Target::COMPLETE};
            int index = 0;
            for (;; ++index) {
                const Route& route = CustomerRoute(restaurant, targets[kind], index);
                if (route.empty()) break;
                for (size_t i = 1; i < route.size(); ++i)
                    irregularSteps += !IsRegularStep(route[i - 1], route[i]);
            }
            EXPECT_EQ(index, routeCounts[restaurant - 1][kind])
                << "restaurant " << restaurant << ", target " << kind;
        }
    EXPECT_EQ(irregularSteps, 2)
        << "only the steps 157 to 186 in restaurant 4 and 176 to 179 in restaurant 7 should be irregular";
    EXPECT_EQ(CustomerRoute(7, Target::TAKEACHAIR, 0), (Route{176, 177, 176, 179}));
    EXPECT_EQ(CustomerRoute(8, Target::START, 2), (Route{0, 28, 56, 84, 112, 113, 114}));
}

// kitchens.txt repeats how many steps guests walk to the door and to their places. The balance tools simulate levels
// with these numbers.
TEST(Routes, TheBalanceTablesMatchHowFarGuestsWalk) {
    std::ifstream kitchens("content/balance/kitchens.txt");
    int restaurant = 0;
    for (std::string line; std::getline(kitchens, line);) {
        std::istringstream words(line);
        std::string key, kind;
        words >> key;
        auto steps = [&](Target to, int route) { return std::ssize(CustomerRoute(restaurant, to, route)); };
        if (key == "kitchen") words >> restaurant;
        if (key == "street") {
            int usualSteps = 0, firstGuestSteps = 0;
            words >> usualSteps >> firstGuestSteps;
            EXPECT_EQ(usualSteps, steps(Target::START, DoorOf(restaurant).route)) << "restaurant " << restaurant;
            EXPECT_EQ(firstGuestSteps, steps(Target::START, DoorOf(restaurant).firstGuestRoute))
                << "restaurant " << restaurant;
        }
        if (key != "places") continue;
        // "places bar 67 6, table 156 8": the kind of place, the node where the chef serves it, the guest's steps.
        std::vector<std::ptrdiff_t> listedSteps, actualSteps;
        for (int node = 0, stepCount = 0; words >> kind >> node >> stepCount; words.ignore())  // skips the comma
            listedSteps.push_back(stepCount);
        for (Target place : {Target::GOTOBAR, Target::TAKEACHAIR})
            for (int route = 0; route < 4; ++route)
                // kitchens.txt leaves out seats that are only for a companion.
                if (auto* seat = FindSeat(restaurant, place, route); seat && seat->companionOf < 0)
                    actualSteps.push_back(steps(place, route));
        EXPECT_EQ(listedSteps, actualSteps) << "restaurant " << restaurant;
    }
    EXPECT_GE(restaurant, 9) << "kitchens.txt should contain at least the nine restaurants on the maps";
}
}  // namespace
