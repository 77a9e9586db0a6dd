// A row for one person: in the list of friends, in the inbox or among the high scores. The drawings differ in which parts
// they have.
#pragma once
#include "platform/scene/Component.h"
#include "platform/services/Friends.h"

class FriendsItem : public Component {
  public:
    static FriendsItem& Add(std::string_view row, Node& list);  // `row` is a template

    void ShowPerson(const Person& person);
    void ShowPlayer();       // the player's own row: golden, with the chef's head
    void SetRank(int rank);  // the first three get a medal; 0: no rank
};
