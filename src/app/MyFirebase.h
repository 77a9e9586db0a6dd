// The game's way to the service that counts what players do. Until the service is ready events are lost, and
// whoever sends one asks it to start again: nothing in the game ever waits for statistics.
#pragma once
#include <string>

#include "platform/base/Json.h"

struct MyFirebaseState {
    bool firebaseInitialized = false;
    bool firebaseIniting = false;

    bool IsFirebaseReady();
    // Whole and decimal numbers are sent as such, everything else as its text.
    void TrackEvent(const std::string& eventName, const Json& parameters = {});
    void TrackScreen(const std::string& screenName);
    void SetUserProperty(const std::string& name, const std::string& value);
};

extern MyFirebaseState MyFirebase;
