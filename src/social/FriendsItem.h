// A row of somebody: in the list of friends, in the inbox, among the best chefs. It has what its drawing has.
#pragma once
#include "platform/peers/Friends.h"
#include "platform/scene/Component.h"

class FriendsItem : public Component {
  public:
    static FriendsItem& Add(std::string_view row, Node& list);  // a template

    void ShowPerson(const Person& person);
    void ShowPlayer();       // himself: golden, with his chef
    void SetRank(int rank);  // the first three have a medal; 0: none
};
