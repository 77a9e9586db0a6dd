// Carries the few signals of the login and of the sync with the game server, by name:
// "HasAnotherDeviceLogined". An observer ends with its owner.
#pragma once
#include <map>
#include <string>

#include "platform/base/Json.h"
#include "state/Listeners.h"

struct NotificationCenterState {
    void AddObserver(Removable& observer, const std::string& name, std::function<void(const Json&)> handler) {
        observers[name].Add(observer, std::move(handler), 0);
    }
    void RemoveObserver(const Removable& observer, const std::string& name) {
        observers[name].Remove(observer);
    }
    void PostNotification(const std::string& name, const Json& data = {}) { observers[name].Call(data); }

  private:
    std::map<std::string, Listeners<Json>> observers;
};

extern NotificationCenterState NotificationCenter;
