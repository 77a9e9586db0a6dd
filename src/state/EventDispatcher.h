// Events that screens and popups send to each other:
//
//     EventDispatcher.AddListener(EventName::SwitchScene, *this, [this](int) { HidePopup(); });
//     EventDispatcher.Dispatch(EventName::SwitchScene);
//
// All listeners have run when Dispatch returns. An owner can have one listener per event, which is removed when
// the owner is destroyed. (LevelEvents.h has the events of a running level, NotificationCenter.h those that carry
// JSON data.)
#pragma once
#include <functional>
#include <map>
#include <span>
#include <string_view>

#include "state/Listeners.h"

// The game dispatches only MoreGemIAP (the shop shows all its packs), ClickBuyHeart and SwitchScene, without data.
// clang-format off
enum class EventName {
    NONE, MoreGemIAP, PassAchievement, ClickBuyHeart, HideCombo, SwitchScene, ShowRewardMSB, ShowLevelScreen,
    ShowFindKey, ShowCustomerAds, ShowAchievementNotice, ShowHelpPerPack, ShowUnlockLevel, ShowTuslevel7,
    ShowTusCupcakeMap, ShowTusDecorate, ShowTusDailybonus
};
// clang-format on
// Returns the names of all events. The parameter only selects this overload of NamesOf(); its value is ignored.
std::span<const std::string_view> NamesOf(EventName);

struct EventDispatcherState {
    bool Paused = false;  // while this is true, dispatched events are lost; only tests set it

    // Listeners with a lower priority number run first.
    void AddListener(EventName event, Removable& owner, std::function<void(int)> handler, int priority = 0);
    void RemoveListener(EventName event, const Removable& owner);
    void Dispatch(EventName event, int data = 0);

  private:
    std::map<EventName, Listeners<int>> listeners;
};

extern EventDispatcherState EventDispatcher;
