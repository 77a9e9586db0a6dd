/*
 * Keeps a separate list of handlers for each event, created empty on first use, so Emit needs no
 * earlier Subscribe.
 */
#include "state/LevelEvents.h"

#include <map>
#include <utility>

#include "state/Listeners.h"

static std::map<LevelEvent, Listeners<LevelEventData>> listeners;

void Subscribe(LevelEvent event, Removable& owner, std::function<void(const LevelEventData&)> handler) {
    listeners[event].Add(owner, std::move(handler), /*priority=*/0);
}

void Emit(LevelEvent event, const LevelEventData& data) { listeners[event].Call(data); }
