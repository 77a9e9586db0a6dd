// Sends events to the analytics service. The game never waits for it: an event is lost if the service isn't ready,
// but it makes the service start. MyFirebaseTracking.h has a function for most events.
#pragma once
#include <string>

#include "platform/base/Json.h"

struct MyFirebaseState {
    bool firebaseInitialized = false;
    bool firebaseIniting = false;  // the service is starting

    bool IsFirebaseReady();  // if it isn't ready, starts the service
    // Sends parameters that aren't numbers as text.
    void TrackEvent(const std::string& eventName, const Json& parameters = {});
    void TrackScreen(const std::string& screenName);
    void SetUserProperty(const std::string& name, const std::string& value);
};

extern MyFirebaseState MyFirebase;
