// The tutorials of a restaurant or of the maps, from content/tutorials: when each starts, what its panels show,
// and which panel follows an event in the kitchen.
//
// Conditions are words: "2" is true in level 2, "1 guest 2" for the second guest of level 1, "F4" and "Speed" in the
// levels that unlock food 4 and the speed booster, "Rule2" in levels with that rule, "any" always. Commas mean "or".
//
// The events cover the usual order of steps; a player who does something else is guided by Recipes.h. The
// tutorials of the maps have no conditions: the screens there start them by key.
#pragma once
#include <array>
#include <map>
#include <string>
#include <utility>
#include <vector>

class Json;

struct TutorialStart {
    std::string when;  // conditions
    std::string key;   // stored once the player has learnt it; "": the key of the level
    int panel = -1;
    bool bringsGuest = false;                // a guest comes in
    std::vector<std::array<int, 2>> guests;  // guests who are at their places from the start: node and route
    bool areGuestsImpatient = false;         // `guests` have little patience left
    std::vector<std::pair<std::string, int>> trays;  // dishes that are on trays from the start
};

struct TutorialPanel {
    std::string textKey{};
    std::string tap{};  // what to tap: a place of the kitchen, a button or "anywhere"; "wait": nothing
    // The next step after a tap: a panel's number, "guest", "end" or "wait". "twice": the target needs a double tap.
    std::string afterTap{};
    std::string alsoLit{};  // a second button, which leaves the tutorial, or what the text is about
};

class TutorialScript {
  public:
    static const TutorialScript& Current();  // of the current restaurant, or of the maps

    const TutorialStart* StartOfLevel() const;  // the tutorial of this level; null if it has none or it was learnt
    int FirstPanel(const std::string& key) const;  // of a map tutorial; -1: there is none with this key
    const TutorialPanel* Panel(int number) const;
    int FindPanelFor(const std::string& tap) const;  // the first one without a special `afterTap`; -1: none
    // The next step after an event such as "chef POINT1" or "cooked 0": a panel's number, "end", "guest" or "".
    std::string NextStepAfter(const std::string& event, int guest) const;

  private:
    explicit TutorialScript(const Json& file);
    std::vector<TutorialStart> starts;
    std::map<int, TutorialPanel> panels;
    // For each event: pairs of conditions and the next step if they are true.
    std::map<std::string, std::vector<std::pair<std::string, std::string>>> events;
};

std::string TutorialKeyOfLevel();  // "Tutorial12": world 1, level 2
