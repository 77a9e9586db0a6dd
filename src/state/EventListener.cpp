/*
 * Ties the listener's registration to enabling and disabling the component, and passes no event
 * data to the actions.
 */
#include "state/EventListener.h"

REGISTER_COMPONENT(EventListener);

void EventListener::Fields(FieldList& f) {
    f("eventName", eventName);
    f("handler", handler);
}

void EventListener::OnEnable() {
    EventDispatcher.AddListener(eventName, *this, [this](int /*data*/) { handler(); });
}
void EventListener::OnDisable() { EventDispatcher.RemoveListener(eventName, *this); }
