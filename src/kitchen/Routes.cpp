// All routes of the chef and the guests over the walking grid, whose rows have 28 nodes. "68-72 100 128" stands for
// the nodes 68, 69, 70, 71, 72, 100 and 128, and "|" separates routes. Most routes leave out the node where the walk
// starts. Where a route skips every other node, guests walk twice as fast.
#include "kitchen/Routes.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <sstream>
#include <string>
#include <utility>

#include "state/Restaurants.h"

namespace {
// Names for the guest table that say where the walk leads. Target::PAYMENT has none and no entries
// either, so CustomerRoute returns an empty route for it.
constexpr Target ToEntrance = Target::START, ToBar = Target::GOTOBAR, ToTable = Target::TAKEACHAIR,
                 ToExit = Target::DONTSERVE, OutOfSight = Target::COMPLETE;

// One entry of a route table, kept as text until a Routes object parses it. Restaurant and key
// together identify an entry. If two entries had the same pair, the later one would replace the
// earlier.
template <class Key>
struct RouteTable {
    // Lookups pass the result of FloorPlanOf, so a restaurant that shares a plan needs no entries
    // of its own.
    int restaurant;  // also for restaurants that share its floor plan
    Key key;         // guests: where they are going; chef: the zone where her routes begin
    // The position between the bars is the index that callers pass. A route inserted in the middle
    // therefore shifts the later ones, while one added at the end leaves the existing numbers
    // alone.
    const char* routes;
};

// Seats and doors (level/Seats.h) refer to the routes in an entry by index, from 0.
constexpr RouteTable<Target> GuestRoutes[] = {
    {1, ToEntrance, "250-239 | 243-239"},
    {1, ToBar, "211 183 155 153 151 149 | 211 183 155 153"},
    {1, ToTable, "211 210 182-187 | 211 210 182 154-159"},
    {1, ToExit, "178-173 | 181-173 | 215-212 | 159-155 183 | 238-226"},
    {1, OutOfSight, "172-170 | 172-170 | 211 239-226 | 211 239-226 | 225"},
    {2, ToEntrance, "218 216 214 212 210 208"},
    {2, ToBar, "207 206 178 150-147 | 207 179 151 150"},
    {2, ToTable, "180 152-157 | 180 152-161 | 180 152 153 | 180 152-156"},
    {2, ToExit, "147-142 | 150-142 | 186-193 | 162-165 | 151-165 | 182-193 | 159 160 162-165"},
    {3, ToEntrance, "221 220 218 216 214 212 210 208 | 210-208"},
    {3, ToBar, "206 204 148 147 | 206 204 148-150"},
    {3, ToTable, "210 212 184 | 210 212 214 216 217 189 | 209 181 | 210 212 214 186"},
    {3, ToExit, "147 175 203-199 | 150-147 175 203-199 | 184-191 | 162 163 | 207-198 | 181-191 | 186-191"},
    {4, ToEntrance, "219 218 216 214 212 210 208 | 210-208"},
    {4, ToBar, "206 204 148 | 206 204 148-151"},
    {4, ToTable, "210 212 184 156 | 210 212 214 216 188 160"},
    {4, ToExit, "147-142 | 150-142 | 157 186-193 | 161-165 | 207-198"},
    {5, ToEntrance, "248-239 | 240 239"},
    {5, ToBar, "210 182 154-151 | 210 182 154"},
    {5, ToTable, "210 182 154-146 | 210 182 154-161"},
    {5, ToExit, "150-141 | 155-165 | 145-141 | 162-165 | 238-226"},
    {6, ToEntrance, "250-239"},
    {6, ToBar, "238 182 154 152 150 149 | 238 182 154 153"},
    {6, ToTable, "238 210 182-187 | 238 210 182 154-159"},
    {6, ToExit, "178-173 | 181-173 | 215-212 | 159-155 183 | 238-226"},
    {6, OutOfSight, "172-170 | 172-170 | 211 239-226 | 211 239-226 | 225"},
    {7, ToEntrance, "168-175 | 168-175"},
    {7, ToBar, "147 | 176-179 151"},
    {7, ToTable, "176 177 176 179 | 176-180 152-156 | 148-157 | 176-180 152-159"},
    {7, ToExit, "146-142 | 149-142 | 146-142 | 157-161 | 158-161 | 160 161 | 178-173"},
    {7, OutOfSight, "141 140 | 141 140 | 141 140 | 163-167 | 163-167 | 162-164"},
    {8, ToEntrance, "248-238 | 241-238 | 0 28 56 84 112-114"},
    {8, ToBar, "210 182 154 153 | 210 182 154-156"},
    {8, ToTable, "115-117 145 146 | 151-155 | 86 58-61 | 151-159"},
    {8, ToExit,
     "182 210 238-231 | 156 155 183 182 210 238-231 | 145-140 | 60-56 | 237-231 | 114-112 | 178 206-201"},
    {9, ToEntrance, "220 218 216 214 212 210 208"},
    {9, ToBar, "180 152 150 148 | 180 152 151"},
    {9, ToTable, "180 152-156 184 | 180 152-160 188"},
    {9, ToExit, "147-141 | 150-141 | 156-165 | 160-165 | 207-198"},
    {9, OutOfSight, "142 141 | 142 141 | 166 167 | 166 167 | 197 196"},
    {10, ToEntrance, "250-241 | 247-241"},
    {10, ToBar, "213 185-178 150 | 213 185-182 154"},
    {10, ToTable, "213 185-174 | 213 185-189"},
    {10, ToExit, "178-185 213 241 | 182-185 213 241 | 175-185 213 241 | 188-185 213 241 | 240-225"},
    {10, OutOfSight, "242-251 | 240-224 | 240-224 | 242-251 | 224"},
};

// The chef works at a few spots, numbered from 0. Zone 0 is where she starts the level, zone 1 is spot 0, zone 2 is
// spot 1, and so on. Each entry lists the routes from one zone to all spots, in the order of their numbers.
constexpr RouteTable<int> ChefRoutes[] = {
    {1, 0, "69 | 68 67 | 70-72 | 70-74 | 70-72 100 128 156"},
    {1, 1, "69 | 68 67 | 70-72 | 70-74 | 70-72 100 128 156"},
    {1, 2, "68 69 | 67 | 68-72 | 68-74 | 68-72 100 128 156"},
    {1, 3, "71-69 | 71-67 | 72 | 73 74 | 100 128 156"},
    {1, 4, "73-69 | 73-67 | 73 72 | 74 | 73 72 100 128 156"},
    {1, 5, "128 100 72-69 | 128 100 72-67 | 128 100 72 | 128 100 72-74 | 156"},
    {2, 0, "71-67 | 72 | 100 128 129"},
    {2, 1, "67 | 68-72 | 68-72 100 128 129"},
    {2, 2, "71-67 | 72 | 100 128 129"},
    {2, 3, "128 100 72-67 | 128 100 72 | 129"},
    {3, 0, "101 | 100-97 | 129 | 129"},
    {3, 1, "101 | 100-97 | 129 | 129"},
    {3, 2, "98-101 | 97 | 98-100 128 129 | 98-100 128 129"},
    {3, 3, "101 | 128 100-97 | 129 | 129"},
    {3, 4, "101 | 128 100-97 | 129 | 129"},
    {4, 0, "101 | 100-97 | 129"},
    {4, 1, "101 | 100-97 | 129"},
    {4, 2, "98-101 | 97 | 98-100 128 129"},
    {4, 3, "101 | 128 100-97 | 129"},
    {5, 0, "94 | 95-101 | 95 96 | 95-99"},
    {5, 1, "94 | 95-101 | 95 96 | 95-99"},
    {5, 2, "100-94 | 101 | 100-96 | 100 99"},
    {5, 3, "95 94 | 97-101 | 96 | 97-99"},
    {5, 4, "98-94 | 100 101 | 98-96 | 99"},
    {6, 0, "101 | 100-96 | 129 157"},
    {6, 1, "101 | 100-96 | 129 157"},
    {6, 2, "97-101 | 96 | 97-100 128 156 157"},
    {6, 3, "129 101 | 156 128 100-96 | 157"},
    {7, 0, "100 | 99-95 | 128 156-158 | 99 98"},
    {7, 1, "100 | 99-95 | 128 156-158 | 99 98"},
    {7, 2, "96-100 | 95 | 96-100 128 156-158 | 96-98"},
    {7, 3, "157 156 128 100 | 157 156 128 100-95 | 158 | 157 156 128 100-98"},
    {7, 4, "99 100 | 97-95 | 99 100 128 156-158 | 98"},
    {8, 0, "101 | 100-94"},
    {8, 1, "101 | 100-94"},
    {8, 2, "95-101 | 94"},
    {9, 0, "68 67 | 70 71 | 70-72 100 128 129"},
    {9, 1, "67 | 68-71 | 68-72 100 128 129"},
    {9, 2, "70-67 | 71 | 72 100 128 129"},
    {9, 3, "128 100 72-67 | 128 100 72 71 | 129"},
    {10, 0, "38 | 39 | 40-45 | 38-36 64 92 120 | 40-46 74 102 130"},
    {10, 1, "38 | 39 | 39-45 | 37 36 64 92 120 | 39-46 74 102 130"},
    {10, 2, "38 | 39 | 40-45 | 38-36 64 92 120 | 40-46 74 102 130"},
    {10, 3, "44-38 | 44-39 | 45 | 44-36 64 92 120 | 46 74 102 130"},
    {10, 4, "92 64 36-38 | 92 64 36-39 | 92 64 36-45 | 120 | 92 64 36-46 74 102 130"},
    {10, 5, "102 74 46-38 | 102 74 46-39 | 102 74 46 45 | 102 74 46-36 64 92 120 | 130"},
};

// The node where the chef starts the level, for restaurants 1, 2 ...
constexpr int ChefStarts[] = {69, 72, 101, 101, 94, 101, 101, 101, 69, 39};
// Passes the number of restaurants, which is also the number of the last one, and stops the build
// if its floor plan has no start node. Entries in the two route tables aren't checked here: if
// they are missing, lookups return empty routes at run time.
static_assert(FloorPlanOf(std::size(Restaurants)) <= std::ssize(ChefStarts),
              "a new restaurant needs routes, or the floor plan of another one");

// Splits at whitespace, so a bar needs a space on both sides: "69|68" would be read as the single
// node 69. A token that doesn't begin with a number makes std::stoi throw.
std::vector<Route> ParseRoutes(const std::string& table) {
    // Begins with one empty route, because the text has no bar before its first route. "69 | 68
    // 67" thus gives two routes, {69} and {68, 67}.
    std::vector<Route> routes(1);
    std::istringstream stream(table);
    for (std::string token; stream >> token;) {
        if (token == "|") {
            routes.emplace_back();
            continue;
        }
        size_t dash = token.find('-');
        // std::stoi stops at the dash, so "182-187" gives 182 for `first`, and the text after the
        // dash gives 187 for `last`. A single node is a range whose ends are equal.
        int first = std::stoi(token), last = dash == token.npos ? first : std::stoi(token.substr(dash + 1));
        // Counts up or down, depending on which end is larger, and stops before `last`, which the
        // next line adds. "215-212" becomes 215, 214, 213, 212, and for a single node the loop
        // doesn't run at all.
        for (int node = first; node != last; node += last > first ? 1 : -1) routes.back().push_back(node);
        routes.back().push_back(last);
    }
    return routes;
}

// Parses a whole table once and then answers lookups from the result. Both template arguments are
// deduced from the table given to the constructor, so guests and chef can share the code although
// their keys differ in type.
template <class Key, size_t count>
class Routes {
  public:
    explicit Routes(const RouteTable<Key> (&tables)[count]) {
        for (auto& [restaurant, key, routes] : tables) parsed[{restaurant, key}] = ParseRoutes(routes);
    }
    // Returns an empty route for an unknown restaurant or key and for an index out of range,
    // negative ones included. Callers can therefore try indexes until they get an empty route, as
    // ChefZone does.
    const Route& Find(int restaurant, Key key, int index) const {
        // Static, because the function returns a reference and a local route would be gone by
        // then.
        static const Route none;
        auto table = parsed.find({restaurant, key});
        bool exists = table != parsed.end() && index >= 0 && index < std::ssize(table->second);
        return exists ? table->second[static_cast<size_t>(index)] : none;
    }

  private:
    // Doesn't change after the constructor, so references returned by Find stay valid as long as
    // the object lives.
    std::map<std::pair<int, Key>, std::vector<Route>> parsed;
};
}  // namespace

const Route& CustomerRoute(int restaurant, Target to, int index) {
    // The table is parsed on the first call. The object then lasts until the program ends, so
    // callers may keep the returned reference.
    static const Routes routes(GuestRoutes);
    return routes.Find(FloorPlanOf(restaurant), to, index);
}

// On floor plan 1, zone 3 is spot 2 at node 72, and its route to spot 4 is 100, 128, 156. The
// route from a zone to its own spot holds just that spot's node, here 72, and isn't empty, since
// empty means that there is no such route.
const Route& ChefRoute(int restaurant, int zone, int spot) {
    static const Routes routes(ChefRoutes);
    return routes.Find(FloorPlanOf(restaurant), zone, spot);
}

int ChefStart(int restaurant) {
    // Plans count from 1 and the array from 0, so plan 3 reads ChefStarts[2], which is 101.
    // Clamping keeps the index inside the array: a plan below 1 gets the first start node, and one
    // above 10 the last.
    return ChefStarts[std::clamp(FloorPlanOf(restaurant), 1, static_cast<int>(std::size(ChefStarts))) - 1];
}

// Every route to a spot ends at the spot's node, so the routes from zone 0 show where the spots are.
int ChefZone(int restaurant, int node) {
    // The first empty route ends the search, so spots need consecutive numbers, and back() is
    // called only on a route that has nodes. On floor plan 1 the routes from zone 0 end at 69, 67,
    // 72, 74 and 156, so node 72 gives zone 3. If two spots share a node, as spots 2 and 3 do at
    // node 129 on floor plan 3, the lower zone is returned. That works because both zones list the
    // same routes.
    for (int zone = 1; !ChefRoute(restaurant, 0, zone - 1).empty(); ++zone)
        if (ChefRoute(restaurant, 0, zone - 1).back() == node) return zone;
    return 0;
}
