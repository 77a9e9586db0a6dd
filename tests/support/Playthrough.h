// Plays the game by simulated touches, which take the same path as real ones, in fixed steps and at full speed.
//
//     Playthrough play({.scene = "Loading", .seed = 7});
//     play.Advance(3s);
//     play.Tap("button-accept");
//     EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Donut"; }, 6s));
//
// Each run starts with the same random numbers and date, empty storage and a fresh GameSetting.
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
        std::function<void()> setUp{};  // if `restaurant` is set, called before its level is loaded
        unsigned seed = 1;
        DateTime now = DateTime::Of(2026, 6, 1, 12);
    };
    explicit Playthrough(const Start& start);
    ~Playthrough();

    void Tap(const std::string& node);  // in its centre; fails the test if the tap doesn't reach it
    void Tap(Vec2 position);
    void Drag(Vec2 from, Vec2 to, std::chrono::duration<double> time = 0.3s);
    void Type(const std::string& text);
    void Advance(std::chrono::duration<double> time);
    // Returns false if the condition doesn't hold within this time.
    bool AdvanceUntil(const std::function<bool()>& condition, std::chrono::duration<double> timeout);
    // The same for results from a web server: keeps the game running for up to a minute of real time.
    bool AwaitWeb(const std::function<bool()>& condition);
    void MarkDailyGiftTaken();  // today's, so that the map doesn't open it by itself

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
