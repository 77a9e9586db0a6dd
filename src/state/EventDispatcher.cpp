/*
 * Gives each event its own list of listeners, which is created on first use; adding, removing and
 * dispatching then work on that list alone.
 */
#include "state/EventDispatcher.h"

#include <string>
#include <utility>

#include "platform/base/Log.h"

EventDispatcherState EventDispatcher;

// In the order of EventName
std::span<const std::string_view> NamesOf(EventName) {
    // clang-format off
    static constexpr std::string_view names[] = {
        "NONE", "MoreGemIAP", "PassAchievement", "ClickBuyHeart", "HideCombo", "SwitchScene", "ShowRewardMSB",
        "ShowLevelScreen", "ShowFindKey", "ShowCustomerAds", "ShowAchievementNotice", "ShowHelpPerPack",
        "ShowUnlockLevel", "ShowTuslevel7", "ShowTusCupcakeMap", "ShowTusDecorate", "ShowTusDailybonus"};
    // clang-format on
    return names;
}

void EventDispatcherState::AddListener(EventName event, Removable& owner, std::function<void(int)> handler,
                                       int priority) {
    // Add() returns false if the owner already listens to this event, and the new handler is
    // dropped. The event's number is the index of its name, so the enum and the names must keep
    // the same order.
    if (!listeners[event].Add(owner, std::move(handler), priority))
        LogWarning("EventDispatcher: ignored a second listener of the same owner for " +
                   std::string(NamesOf(event)[static_cast<size_t>(event)]));
}

void EventDispatcherState::RemoveListener(EventName event, const Removable& owner) {
    listeners[event].Remove(owner);
}

void EventDispatcherState::Dispatch(EventName event, int data) {
    if (!Paused) listeners[event].Call(data);
}
