#include "meta/FeedbackMail.h"

#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/net/UrlEncode.h"
#include "platform/storage/KeyValueStore.h"
#include "state/LevelProgress.h"
#include "state/StoredKeys.h"
#include "state/UserDataSyncTask.h"

namespace {
constexpr const char* BuildCode = "10106";  // a fixed text; the real version is AppVersion()

int HighestEnteredWorld() {
    int world = 1;
    while (LevelProgress::HasEnteredWorld(world + 1)) ++world;
    return world;
}

std::string Body() {
    const int world = HighestEnteredWorld();
    constexpr int NoLevel = 0;  // sent if the player hasn't entered any world yet
    std::string spaceForMessage;
    for (int line = 0; line < 10; ++line) spaceForMessage += " \n";
    // GetUserID() is the id on the game server. GetUserName() is also an id, of the social network or the device;
    // GetUserNameCloud() is the name. "VipUser" tells how much money the player has spent; "KM" stands for none. The
    // mail says "Android" on every system.
    return spaceForMessage + std::string(81, '-') + "\nPlease keep this user infomation:\n[UserID:]" +
           UserDataSyncTask.GetUserID() + " -- " + UserDataSyncTask.GetUserName() + " -- " +
           UserDataSyncTask.GetUserNameCloud() + "\n[User:]" + Storage().GetString(BuyerGroupKey, "KM") +
           "\n[Current Level:]" + std::to_string(LevelProgress::CurrentLevel(world, NoLevel)) +
           "\n[Current World:]" + std::to_string(world) + "\n[Version:]" + TheDevice().AppVersion() +
           "\n[Build code:]" + BuildCode + "\n[Platform:]Android Version " + TheDevice().SystemInfo() +
           "\n[DeviceID:] " + TheDevice().Id() + "\n" + std::string(82, '-') + "\n\n\n\n\n";
}
}  // namespace

std::string FeedbackMailLink() {
    return "mailto:" + TheSettings().supportAddress + "?subject=" + UrlEncode("Skillet Legend_Feedback.") +
           "&body=" + UrlEncode(Body());
}
