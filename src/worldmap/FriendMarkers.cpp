#include "worldmap/FriendMarkers.h"

#include <map>
#include <utility>

#include "platform/scene/Stage.h"
#include "platform/widgets/Button.h"
#include "popups/Tooltip.h"
#include "social/Avatar.h"
#include "social/MyFacebookUtil.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/NotificationCenter.h"
#include "worldmap/DragSelectLevel.h"
#include "worldmap/ManageLevel.h"

REGISTER_COMPONENT(FriendMarkers);

namespace {
constexpr int MinFriendLevel = 2;  // friends who are still at the first level have no marker

// All markers of a level are in a row above it. Marker 0 is in the middle, 1 and 2 are to the right and left of
// marker 0. All others peek out from behind 1 and 2.
Vec2 MarkerOffset(int number) {
    constexpr float above = 80, beside = 58, behind = 22;
    int pair = (number + 1) / 2;
    float x = pair == 0 ? 0 : beside + behind * static_cast<float>(pair - 1);
    return {number % 2 == 1 ? x : -x, above};
}
}  // namespace

void FriendMarkers::OnStart() {
    NotificationCenter.AddObserver(*this, "FacebookLoginSuccess", [this](const Json&) { LoadFriends(); });
    LoadFriends();
}

void FriendMarkers::LoadFriends() {
    if (!MyFacebookUtil::IsLoginFB()) return;
    ShowMarkers();  // the friends that were loaded earlier, until the reply arrives
    MyFacebookUtil::Instance()->DoGetFriendsInfo([self = Ref(this)](bool loaded) {
        if (self && loaded) self->ShowMarkers();
    });
}

void FriendMarkers::ShowMarkers() {
    for (auto& marker : std::exchange(markers, {}))
        if (marker) marker->Remove();
    auto map = ManageLevel::Instance();
    int currentLevel = GameData.OnGetLevel();
    std::vector<const InfoFriends*> visible;
    // The number of markers at each level. The player's avatar counts as marker 0 of the current level.
    std::map<int, int> markerCounts{{currentLevel, 1}};
    for (const InfoFriends& info : MyFacebookUtil::Instance()->friends) {
        if (info.bestLevel.world != GameSetting.IDWorldMap || info.bestLevel.level < MinFriendLevel ||
            info.bestLevel.level > currentLevel)
            continue;
        visible.push_back(&info);
        ++markerCounts[info.bestLevel.level];
    }
    // At each level, the marker with the highest number is added first, so that the others are drawn over it.
    for (const InfoFriends* info : visible) {
        Ref<DragSelectLevel> level = map ? map->LevelButton(info->bestLevel.level) : nullptr;
        if (!level) continue;
        Node& marker = TheStage().Spawn("map/friend-marker", node());
        const int number = --markerCounts[info->bestLevel.level];
        marker.position = level->mapPosition + MarkerOffset(number);
        marker.Find("face")->Get<Avatar>()->Show(info->person.photo);
        marker.Get<Button>()->OnClick.Add(
            [name = info->person.name, target = Ref<Node>(marker)] { ShowTooltip(name, *target); });
        markers.emplace_back(marker);
    }
}
