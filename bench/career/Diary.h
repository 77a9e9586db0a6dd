// Writes down what a career brings, a line each, and sums up where it was hard, poor or dull.
#pragma once
#include <map>
#include <set>
#include <string>

struct Tried {
    int world = 1, level = 1, star = 1;
    int times = 1;  // with this one
    bool won = false;
    int reached = 0, goal = 0;
    double seconds = 0;

    std::string Name() const;  // "2-45*"
};

class Diary {
  public:
    int day = 1;

    void Note(const Tried& level);
    void News(const std::string& what);  // the player has never seen it before; told once
    void Bought(const std::string& what);
    void WaitedForHeart();
    [[noreturn]] void Stop(const std::string& what) const;  // a fault of the game or of this program

    const std::string& Last() const { return last; }  // level
    int TriesOf(const Tried& level) const;
    void SumUp() const;

  private:
    struct Gap {  // levels without something
        int since = 0, longest = 0;
        std::string until{};
    };
    void Close(Gap& gap) const;
    void Write(const std::string& what) const;

    int played = 0, waited = 0;
    double hours = 0;
    std::string last;  // level
    std::set<std::string> told;
    std::map<std::string, int> tries;  // by level and star
    int first[4]{}, firstWon[4]{};     // tries by star
    Gap dull, poor;
};
