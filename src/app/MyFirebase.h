// Sends events to the analytics service. Until the service is ready, events are lost, and each one tries to start the
// service again: nothing in the game ever waits for analytics.
#pragma once
#include <string>

#include "platform/base/Json.h"

struct MyFirebaseState {
    bool firebaseInitialized = false;
    bool firebaseIniting = false;

    bool IsFirebaseReady();
    // Numbers are sent as numbers, everything else as text.
    void TrackEvent(const std::string& eventName, const Json& parameters = {});
    void TrackScreen(const std::string& screenName);
    void SetUserProperty(const std::string& name, const std::string& value);
};

extern MyFirebaseState MyFirebase;
