#include "app/SkeletonIRVExample.h"

#include "platform/net/HttpClient.h"
#include "state/NotificationCenter.h"

REGISTER_COMPONENT(SkeletonIRVExample);

bool SkeletonIRVExample::HasInternet() { return Http().HasNetwork(); }

// Despite its name, this class only watches the network connection.
void SkeletonIRVExample::OnEnable() {
    online = HasInternet();
    auto postChange = [this] {
        const bool wasOnline = std::exchange(online, HasInternet());
        if (wasOnline == online) return;
        NotificationCenter.PostNotification("NetworkStatus", Json::Object{{"online", online}});
    };
    Every(1, "check connection", postChange, Time::Real);
}
