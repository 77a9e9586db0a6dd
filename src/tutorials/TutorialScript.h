// What a restaurant explains to a new player, from content/tutorials: when a tutorial starts, what its panels show, and
// which panel follows an event in the kitchen.
//
// Conditions are words: "2" means level 2, "1 guest 2" the second guest of level 1, "F4" the level that unlocks
// food 4, "Rule2" a level with that rule, "any" always. If there are several, separated by commas, one must hold.
//
// The events cover the usual order of steps; a player who does something else is guided by Recipes.h. The tutorials
// of the map have no conditions: its screens start them by key.
#pragma once
#include <array>
#include <map>
#include <string>
#include <utility>
#include <vector>

class Json;

struct TutorialStart {
    std::string when;
    std::string key;  // stored once the tutorial is learnt; "": the key of the level
    int panel = -1;
    bool guest = false;                      // a guest comes in
    std::vector<std::array<int, 2>> guests;  // or guests are at their places from the start: node and route
    bool impatient = false;                  // these guests have little patience left
    std::vector<std::pair<std::string, int>> trays;  // dishes that are already there
};

struct TutorialPanel {
    std::string textKey{};
    std::string tap{};  // a place of the kitchen, a button, "anywhere" or "wait"
    std::string then{};  // what follows a tap: "guest", "end", "wait" or a panel; "twice": it takes a double tap
    std::string leave{};  // also lit: a second button, which leaves the tutorial, or what the text is about
};

class TutorialScript {
  public:
    static const TutorialScript& Current();  // for the restaurant whose level runs, or for the map

    const TutorialStart* Start() const;  // the tutorial of this level; null if it has none or it was learnt
    int FirstPanel(const std::string& key) const;  // of a map tutorial; -1: there is none with this key
    const TutorialPanel* Panel(int number) const;
    int PanelAt(const std::string& tap) const;  // the first panel for this place that needs no special tap; -1: none
    // What follows an event such as "chef POINT1", "bar" or "cooked 0": a panel, "end", "guest" or "".
    std::string After(const std::string& event, int guest) const;

  private:
    explicit TutorialScript(const Json& file);
    std::vector<TutorialStart> starts;
    std::map<int, TutorialPanel> panels;
    std::map<std::string, std::vector<std::pair<std::string, std::string>>> events;
};

std::string TutorialKeyOfLevel();  // "Tutorial12": world 1, level 2
