// Plays the game by simulated touches, which take the same path as real ones, in fixed steps and at full speed.
//
//     Playthrough play({.scene = "Loading", .seed = 7});
//     play.Advance(3s);
//     play.Tap("button-accept");
//     EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Donut"; }, 6s));
//
// Everything a run depends on starts out the same: random numbers, date, stored values and global state.
#pragma once
#include <chrono>
#include <functional>
#include <string>

#include "platform/base/Calendar.h"
#include "platform/scene/Stage.h"

using namespace std::chrono_literals;

class Playthrough {
  public:
    struct Start {
        std::string scene{};  // "" opens none
        // If `restaurant` is set, its level opens instead of `scene`. `rank` is the star to win.
        int restaurant = 0, level = 1, rank = 1;
        std::function<void()> setUp{};  // changes stored values before the level is loaded
        unsigned seed = 1;
        DateTime now = DateTime::Of(2026, 6, 1, 12);
    };
    explicit Playthrough(const Start& start);
    ~Playthrough();

    void Tap(const std::string& node);  // in its centre; fails the test if something covers it
    void Tap(Vec2 position);
    void Drag(Vec2 from, Vec2 to, std::chrono::duration<double> time = 0.3s);
    void Type(const std::string& text);
    void Advance(std::chrono::duration<double> time);
    // Returns false if the condition doesn't hold within this time.
    bool AdvanceUntil(const std::function<bool()>& condition, std::chrono::duration<double> timeout);
    // The same for results from a web server: the game runs in real time, for a minute at most.
    bool AwaitWeb(const std::function<bool()>& condition);

    Node* Find(const std::string& path) const { return TheStage().Find(path); }
    template <class T>
    T* Find(const std::string& path) const {
        Node* node = Find(path);
        return node ? node->Get<T>() : nullptr;
    }
    bool IsShown(const std::string& path) const {  // active, although other nodes may cover it
        Node* node = Find(path);
        return node && node->IsActive();
    }

    DateTime now;  // the game's date and time: advances with the game, and tests may set it
};

std::string TopPopupName();  // the name of the topmost popup, "" if none is open
