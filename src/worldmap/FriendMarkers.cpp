#include "worldmap/FriendMarkers.h"

#include <map>

#include "platform/scene/Stage.h"
#include "platform/widgets/Button.h"
#include "popups/Note.h"
#include "social/Avatar.h"
#include "social/MyFacebookUtil.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/NotificationCenter.h"
#include "worldmap/DragSelectLevel.h"
#include "worldmap/ManageLevel.h"

REGISTER_COMPONENT(FriendMarkers);

namespace {
constexpr int FirstLevel = 2;  // being at a world's first level says nothing about a friend

// The first marker stands above the level, the next two to its right and left. All others peek out from
// behind those.
Vec2 PlaceOf(int number) {
    constexpr float above = 80, beside = 58, behind = 22;
    int pair = (number + 1) / 2;
    float aside = pair == 0 ? 0 : beside + behind * static_cast<float>(pair - 1);
    return {number % 2 == 1 ? aside : -aside, above};
}
}  // namespace

void FriendMarkers::OnStart() {
    NotificationCenter.AddObserver(*this, "FacebookLoginSuccess", [this](const Json&) { Bring(); });
    Bring();
}

void FriendMarkers::Bring() {
    if (!MyFacebookUtil::IsLoginFB()) return;
    Show();
    MyFacebookUtil::Instance()->DoGetFriendsInfo([self = Ref(this)](bool answered) {
        if (self && answered) self->Show();
    });
}

void FriendMarkers::Show() {
    for (auto& old : std::exchange(markers, {}))
        if (old) old->Remove();
    auto map = ManageLevel::Instance();
    int newest = GameData.OnGetLevel();
    std::vector<const InfoFriends*> here;
    std::map<int, int> standing{{newest, 1}};  // markers at each level, including the player's own
    for (const InfoFriends& one : MyFacebookUtil::Instance()->friends) {
        if (one.best.world != GameSetting.IDWorldMap || one.best.level < FirstLevel || one.best.level > newest)
            continue;
        here.push_back(&one);
        ++standing[one.best.level];
    }
    for (const InfoFriends* one : here) {  // the rearmost marker is added first
        DragSelectLevel* level = map ? map->Level(one->best.level) : nullptr;
        if (!level) continue;
        Node& marker = TheStage().Spawn("map/friend-marker", node());
        marker.at = level->place + PlaceOf(--standing[one->best.level]);
        marker.Find("face")->Get<Avatar>()->Show(one->person.photo);
        marker.Get<Button>()->OnClick.Add(
            [name = one->person.name, on = Ref<Node>(marker)] { ShowNote(name, *on); });
        markers.emplace_back(marker);
    }
}
