// Sends notifications between parts of the game by name, such as "HasAnotherDeviceLogined" or "PackArrived", with
// any JSON data. (EventDispatcher asks screens to open or refresh; LevelEvents.h has the events of a running
// level.) An observer has at most one handler for each name: a second one is ignored. Destroying the observer
// removes its handlers.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <utility>

#include "platform/base/Json.h"
#include "state/Listeners.h"

struct NotificationCenterState {
    void AddObserver(Removable& observer, const std::string& name, std::function<void(const Json&)> handler) {
        observers[name].Add(observer, std::move(handler), /*priority=*/0);
    }
    void RemoveObserver(const Removable& observer, const std::string& name) {
        observers[name].Remove(observer);
    }
    void PostNotification(const std::string& name, const Json& data = {}) { observers[name].Call(data); }

  private:
    std::map<std::string, Listeners<Json>> observers;
};

extern NotificationCenterState NotificationCenter;
