// The tutorials of a restaurant or of the maps, from content/tutorials: when each starts, what its panels show,
// and which panel follows an event.
//
// Conditions are words: "2" is true in level 2, "1 guest 2" in level 1 while the second guest is the last who came,
// "F4" in the level that unlocks food 4, "Speed", "Patience", "FastCook" and "Cupcake" in those that unlock these
// boosters and cupcakes, "Rule2" in levels with rule 2 (nothing burnt, see LevelSetting::Condition_Level), "any"
// always. Commas mean "or".
//
// If no event leads to the panel that a guest's order needs next, TutorialHC chooses it with the help of Recipes.h.
// The tutorials of the maps start without conditions: the screens there start them by key.
#pragma once
#include <array>
#include <map>
#include <string>
#include <utility>
#include <vector>

class Json;

struct TutorialStart {
    std::string when;          // conditions
    std::string key;           // stored when the player has completed it; "": TutorialKeyOfLevel()
    int panel = -1;            // shown at once; -1: the first panel comes later
    bool bringsGuest = false;  // a guest comes in
    // Guests who are at their places from the start: {node of the walking grid, route that ends there}.
    std::vector<std::array<int, 2>> guests;
    bool areGuestsImpatient = false;                 // `guests` have little patience left
    std::vector<std::pair<std::string, int>> trays;  // {tray, dish on it from the start}
};

struct TutorialPanel {
    std::string textKey{};
    std::string tapTarget{};  // what to tap: a place of the kitchen, a button or "anywhere"; "wait": nothing
    // What follows a tap: a panel's number or a word such as "end", see TutorialHC::ContinueWith. "twice": the
    // target needs a double tap.
    std::string afterTap{};
    std::string secondHighlight{};  // also highlighted: what the text is about, or a button that leaves the tutorial
};

class TutorialScript {
  public:
    static const TutorialScript& Current();  // of the current restaurant, or of the maps

    // The tutorial that starts with this level; null if there is none or the player has completed it before.
    const TutorialStart* StartOfLevel() const;
    int FirstPanel(const std::string& key) const;  // of a map tutorial; -1: there is none with this key
    const TutorialPanel* Panel(int number) const;
    // The number of the first panel that has this `tapTarget` and no `afterTap`; -1: there is none.
    int FindPanelFor(const std::string& tapTarget) const;
    // What follows an event, for TutorialHC::ContinueWith. Events are "chef POINT1" (the chef has used this place),
    // "cooked 0" (a pan or machine whose ClockManage::eventKind is 0 is done) and others. `guest` is the number
    // of the last guest who came, from 1. With 0, conditions such as "1 guest 2" are false.
    std::string NextStepAfter(const std::string& event, int guest) const;

  private:
    explicit TutorialScript(const Json& file);
    std::vector<TutorialStart> starts;
    std::map<int, TutorialPanel> panels;
    // For each event: pairs of conditions and what follows if they are true.
    std::map<std::string, std::vector<std::pair<std::string, std::string>>> events;
};

std::string TutorialKeyOfLevel();  // "Tutorial12": world 1, level 2
