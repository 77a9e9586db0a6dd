// Logs the events of a career, one per line, and sums up where it was hard, dull or without purchases.
#pragma once
#include <map>
#include <set>
#include <string>

struct Tried {
    int world = 1, level = 1, star = 1;
    int times = 1;  // tries so far, including this one
    bool won = false;
    int reached = 0, goal = 0;
    double seconds = 0;

    std::string Name() const;  // "2-45*"
};

class Diary {
  public:
    int day = 1;

    void Note(const Tried& level);
    void News(const std::string& event);  // something new to the player; logged only once
    void Bought(const std::string& item);
    void WaitedForHeart();
    [[noreturn]] void Stop(const std::string& reason) const;  // after an error in the game or in this program

    const std::string& Last() const { return last; }  // the last level played
    int TriesOf(const Tried& level) const;
    void SumUp() const;

  private:
    struct Gap {  // levels in a row without something
        int since = 0, longest = 0;
        std::string until{};
    };
    void Close(Gap& gap) const;
    void Write(const std::string& event) const;

    int played = 0, waited = 0;
    double hours = 0;
    std::string last;  // the last level played
    std::set<std::string> logged;
    std::map<std::string, int> tries;  // by level and star
    int first[4]{}, firstWon[4]{};     // first tries and those won, by star
    Gap dull, poor;
};
