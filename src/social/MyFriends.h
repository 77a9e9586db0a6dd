// Friends and the player by how far they have cooked, and what they write each other: hearts to give, to ask for, to take.
#pragma once
#include <map>

#include "popups/UIPopup.h"

class FriendsItem;
class Tabs;
class Toggle;
struct InfoFriends;

class MyFriends : public UIPopup {
  public:
    void SelectAll();  // everybody who may get one today; again: nobody
    void SendHearts();
    void AcceptAll();
    void HelpAll();
    void SetNotiInbox(int send, int ask);

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void Refresh();
    void ShowFriends(bool asks);
    void ShowInbox();
    void Tick(Toggle& tick, bool on);
    void AddRow(const InfoFriends* one, bool asks, int rank);
    std::vector<std::string> Chosen() const;
    void ShowWhatToSend();  // its buttons are lit while they have something to do

    Ref<Node> content;
    Ref<Tabs> tabs;
    std::map<std::string, Ref<Toggle>> ticks;  // of friends who may get one today
    bool ticksByItself = false;                // without a sound
    bool isAway = false;                       // the game server, which knows how far they are
};
