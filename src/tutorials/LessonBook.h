// What a restaurant explains to a new player, from content/lessons: when a lesson starts, what its panels show, and
// which panel follows what happened in the kitchen. Conditions are words: "2" is the level, "F4" the level that opens
// food 4, "Rule2" a level with that rule, "1 guest 2" the second guest of level 1, "any" always; of several, split by
// commas, one must hold. The events tell the words of the straight way; who goes another one is led by Recipes.h. The
// lessons of the map have no conditions: its screens begin them by their keys.
#pragma once
#include <array>
#include <map>
#include <string>
#include <utility>
#include <vector>

class Json;

struct LessonStart {
    std::string when;
    std::string key;  // what is stored when it was learnt; "": that of the level
    int panel = -1;
    bool guest = false;                              // one comes in
    std::vector<std::array<int, 2>> guests;          // or they stand there: node and route
    bool impatient = false;                          // they have not much patience left
    std::vector<std::pair<std::string, int>> trays;  // dishes that lie ready
};

struct LessonPanel {
    std::string term{};
    std::string tap{};  // a place of the kitchen, a button, "anywhere" or "wait"
    std::string then{};  // after a tap: "guest", "end", "wait" or a panel; "twice": the place is tapped two times
    std::string leave{};  // lit, too: a second button that leaves the lesson, or what the words speak of
};

class LessonBook {
  public:
    static const LessonBook& Current();  // of the restaurant whose level runs, or of the map

    const LessonStart* Start() const;              // that of this level, unless it was learnt
    int FirstPanel(const std::string& key) const;  // of a lesson of the map
    const LessonPanel* Panel(int number) const;
    int PanelAt(const std::string& tap) const;  // the first that points there; -1: none
    // "chef POINT1", "bar", "cooked 0": a panel, "end", "guest" or nothing.
    std::string After(const std::string& event, int guest) const;

  private:
    explicit LessonBook(const Json& file);
    std::vector<LessonStart> starts;
    std::map<int, LessonPanel> panels;
    std::map<std::string, std::vector<std::pair<std::string, std::string>>> events;
};

std::string LessonKeyOfLevel();  // "Tutorial12": world 1, level 2
