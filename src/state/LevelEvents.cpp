#include "state/LevelEvents.h"

#include "state/Listeners.h"

static std::map<LevelEvent, Listeners<LevelNews>> listeners;

void Hear(LevelEvent event, Removable& owner, std::function<void(const LevelNews&)> handler) {
    listeners[event].Add(owner, std::move(handler), 0);
}

void Tell(LevelEvent event, const LevelNews& data) { listeners[event].Call(data); }
