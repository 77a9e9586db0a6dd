// Runs actions from a scene file when an event is dispatched, as a button does when it is tapped:
// "EventListener": {"eventName": "SwitchScene", "handler": "HidePopup"}. Ignores events while it is inactive. No
// scene uses it at present.
#pragma once
#include "platform/scene/FieldList.h"
#include "state/EventDispatcher.h"

class EventListener : public Component {
  public:
    EventName eventName = EventName::NONE;
    Actions handler;

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnDisable() override;
};
