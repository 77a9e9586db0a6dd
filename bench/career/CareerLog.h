// Prints the events of a career, one per line, and at the end a summary: where the career was hard, where
// nothing new happened for long, and where there was nothing to buy.
#pragma once
#include <map>
#include <set>
#include <string>

struct AttemptResult {
    int world = 1, level = 1, star = 1;
    int number = 1;  // of the attempt at this level and star, from 1
    bool won = false;
    int reached = 0, goal = 0;  // coins, dishes or likes
    double seconds = 0;

    std::string LevelName() const;  // "2-45*": world 2, level 45, star 1
};

class CareerLog {
  public:
    int day = 1;

    void LogAttempt(const AttemptResult& result);
    void LogNews(const std::string& event);  // something new to the player; repeated events are ignored
    void LogPurchase(const std::string& item);
    void LogWaitForHeart();
    [[noreturn]] void Abort(const std::string& reason) const;  // after an error in the game or in this program

    const std::string& LastLevel() const { return lastLevel; }
    int AttemptsAt(const AttemptResult& level) const;  // at the same level and star
    void PrintSummary() const;

  private:
    // Finds the longest series of levels without a certain kind of event.
    struct Gap {
        int start = 0;             // value of `levelsPlayed` at the last event
        int longest = 0;           // number of levels
        std::string longestEnd{};  // the level that ended the longest series
    };
    void EndGap(Gap& gap) const;  // called at each event
    void Print(const std::string& event) const;

    int levelsPlayed = 0, heartWaits = 0;
    double hours = 0;
    std::string lastLevel;
    std::set<std::string> news;                     // all events logged by LogNews
    std::map<std::string, int> attempts;            // number of attempts by LevelName
    int firstAttempts[4]{}, firstAttemptsWon[4]{};  // by star, from 1
    Gap withoutNews, withoutPurchase;
};
