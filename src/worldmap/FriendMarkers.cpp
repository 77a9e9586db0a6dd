#include "worldmap/FriendMarkers.h"

#include <algorithm>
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

// All markers of a level are in a row above it. Marker 0 is in the middle and 1 beside it. The others peek out from
// behind 1, but no further than `MaxBehind` markers do. The row goes to the side where the road is lower; on the other
// side, it would hide the next level or the previous one.
Vec2 MarkerOffset(int number, Vec2 previousLevel, Vec2 nextLevel) {
    constexpr float Above = 80, Beside = 58, Behind = 22;
    constexpr int MaxBehind = 4;
    if (number == 0) return {0, Above};
    const Vec2 road = nextLevel - previousLevel;
    const float side = road.x * road.y > 0 ? -1 : 1;
    return {side * (Beside + Behind * static_cast<float>(std::min(number - 1, MaxBehind))), Above};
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
        // Every level with markers has neighbours: level 1 has no markers, and after the last level comes a gate.
        marker.position =
            level->mapPosition + MarkerOffset(number, map->LevelButton(info->bestLevel.level - 1)->mapPosition,
                                              map->LevelButton(info->bestLevel.level + 1)->mapPosition);
        marker.Find("face")->Get<Avatar>()->Show(info->person.photo);
        marker.Get<Button>()->OnClick.Add(
            [name = info->person.name, target = Ref<Node>(marker)] { ShowTooltip(name, *target); });
        markers.emplace_back(marker);
    }
}
