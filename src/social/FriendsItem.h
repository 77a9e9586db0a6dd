// A row in the list of friends, the inbox or the high scores. It shows a person or the "Top Chef", an invented
// player whose level or score is the goal. These lists have different row templates, and not all templates have
// every part.
#pragma once
#include <string_view>

#include "platform/scene/Component.h"
#include "platform/services/SocialNetwork.h"

class FriendsItem : public Component {
  public:
    static FriendsItem& AddRow(std::string_view rowTemplate, Node& list);

    void ShowPerson(const Person& person);
    void ShowPlayer();       // makes this the player's own row: golden, with the chef's head
    void SetRank(int rank);  // the first three get a medal; 0 shows no rank
};
