/*
 * Passes events, screens and user properties on to the analytics service, which it starts when
 * something is first reported. Each sender asks IsFirebaseReady() first, and whatever comes before
 * a successful start is dropped, not queued.
 */
#include "app/MyFirebase.h"

#include <utility>

#include "platform/services/Analytics.h"

MyFirebaseState MyFirebase;

bool MyFirebaseState::IsFirebaseReady() {
    // Starts the service, unless it is ready or already starting.
    if (!firebaseInitialized && !std::exchange(firebaseIniting, true))
        TheAnalytics()->Start([this](bool ready) {
            // Cleared after a failed start too, so that the next report tries again.
            firebaseIniting = false;
            firebaseInitialized = ready;
        });
    return firebaseInitialized;
}

void MyFirebaseState::TrackEvent(const std::string& eventName, const Json& parameters) {
    if (!IsFirebaseReady()) return;  // the event is lost
    Json payload = Json::Object{};
    for (auto& [name, value] : parameters.Fields()) {
        // Numbers keep their type; booleans become the words True and False.
        if (value.IsInteger() || value.IsFloat()) payload.Set(name, value);
        else payload.Set(name, value == Json(true) ? "True" : value == Json(false) ? "False" : value.Text());
    }
    TheAnalytics()->LogEvent(eventName, payload);
}

void MyFirebaseState::TrackScreen(const std::string& screenName) {
    if (IsFirebaseReady()) TheAnalytics()->LogScreen(screenName);
}

void MyFirebaseState::SetUserProperty(const std::string& name, const std::string& value) {
    if (IsFirebaseReady()) TheAnalytics()->SetUserProperty(name, value);
}
