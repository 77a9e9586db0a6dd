/*
 * Turns polling of the HTTP client's network state into notifications by comparing each result
 * with the previous one.
 */
#include "app/SkeletonIRVExample.h"

#include <utility>

#include "platform/net/HttpClient.h"
#include "state/NotificationCenter.h"

REGISTER_COMPONENT(SkeletonIRVExample);

bool SkeletonIRVExample::HasInternet() { return Http().HasNetwork(); }

void SkeletonIRVExample::OnEnable() {
    // Only recorded, not posted: listeners that need the state at the start must call
    // HasInternet().
    isOnline = HasInternet();
    auto postChange = [this] {
        const bool wasOnline = std::exchange(isOnline, HasInternet());
        if (wasOnline == isOnline) return;
        NotificationCenter.PostNotification("NetworkStatus", Json::Object{{"online", isOnline}});
    };
    Every(RealSeconds(1), "check connection", postChange);
}
