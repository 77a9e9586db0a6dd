// Plays the game as a finger does: through the real input path, in fixed steps, without waiting.
//
//     Playthrough play({.scene = "Start", .seed = 7});
//     play.Tap("button-agree");
//     play.Advance(2s);
//     EXPECT_TRUE(play.Find<GameWin>("win"));
//
// Everything a run depends on starts the same each time: chance, calendar, stored values, global state.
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
        std::string scene{};                      // "" opens none
        int restaurant = 0, level = 1, rank = 1;  // a level instead
        std::function<void()> before{};           // what the player did before that level
        unsigned seed = 1;
        DateTime now = DateTime::Of(2026, 6, 1, 12);
    };
    explicit Playthrough(const Start& start);
    ~Playthrough();

    void Tap(const std::string& node);  // in its middle; fails the test if something else lies there
    void Tap(Vec2 place);
    void Drag(Vec2 from, Vec2 to, std::chrono::duration<double> over = 0.3s);
    void Type(const std::string& text);
    void Advance(std::chrono::duration<double> time);
    bool AdvanceUntil(const std::function<bool()>& holds, std::chrono::duration<double> most);
    bool AwaitWeb(const std::function<bool()>& holds);  // a web server needs real time, however fast the game is played

    Node* Find(const std::string& path) const { return TheStage().Find(path); }
    template <class T>
    T* Find(const std::string& path) const {
        Node* node = Find(path);
        return node ? node->Get<T>() : nullptr;
    }
    bool IsShown(const std::string& path) const {
        Node* node = Find(path);
        return node && node->IsActive();
    }

    DateTime now;  // the calendar goes on with Advance; tests may set it
};

std::string Popup();  // the topmost screen that is open, "" if there is none
