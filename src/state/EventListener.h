// Lets a scene react to an event without code: "EventListener": {"eventName": "SwitchScene", "handler": "..."}. It
// doesn't react while it is hidden.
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
