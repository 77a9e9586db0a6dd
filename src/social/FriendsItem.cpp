#include "social/FriendsItem.h"

#include <string>

#include "platform/scene/Stage.h"
#include "platform/skeleton/Figures.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Image.h"
#include "popups/Parts.h"
#include "social/Avatar.h"
#include "state/CleanName.h"
#include "state/UserDataSyncTask.h"

REGISTER_COMPONENT(FriendsItem);

FriendsItem& FriendsItem::AddRow(std::string_view rowTemplate, Node& list) {
    return *TheStage().Spawn(rowTemplate, list).Get<FriendsItem>();
}

void FriendsItem::ShowPerson(const Person& person) {
    SetText(*this, "name", person.name);
    Part(*this, "face").Get<Avatar>()->Show(person.photo);
}

// The player is shown as their chef, not with their photo: the chef's head replaces the placeholder for the photo.
void FriendsItem::ShowPlayer() {
    node().Get<Image>()->SetPicture("screens/parts/tile-gold");
    Node& placeholder = Part(*this, "photo");
    // In some row templates, the picture is a child of "photo".
    Node& head = placeholder.Get<Image>() ? placeholder : *placeholder.Children().front();
    head.Get<Image>()->SetPicture("inline/heads/" + Figures::WithOutfit("chef"));
    head.scale = head.scale * 0.88f;  // leaves room for the chef's hat
    std::string name = CleanName(Storage().GetString(SocialNameKey));
    name.empty() ? SetTextKey(*this, "name", "F25") : SetText(*this, "name", name);  // F25: "You"
}

void FriendsItem::SetRank(int rank) {  // 0: none
    bool hasMedal = rank >= 1 && rank <= 3;
    ShowPart(*this, "medal", hasMedal);
    ShowPart(*this, "rank", hasMedal);  // the number on the medal
    ShowPart(*this, "place", rank > 3);
    if (hasMedal) ShowPicture(*this, "medal", "hub/parts/rank-" + std::to_string(rank));
    SetText(*this, hasMedal ? "rank" : "place", rank);
}
