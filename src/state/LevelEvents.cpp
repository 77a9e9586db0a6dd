#include "state/LevelEvents.h"

#include "state/Listeners.h"

static std::map<LevelEvent, Listeners<LevelNews>> hearers;

void Hear(LevelEvent event, Removable& owner, std::function<void(const LevelNews&)> handler) {
    hearers[event].Add(owner, std::move(handler), 0);
}

void Tell(LevelEvent event, const LevelNews& news) { hearers[event].Call(news); }
