// The friends screen: ranks the player and their friends by how far they have got, and lets the player send
// hearts, ask for them and answer the inbox.
#pragma once
#include <map>

#include "popups/UIPopup.h"

class FriendsItem;
class Tabs;
class Toggle;
struct InfoFriends;

class MyFriends : public UIPopup {
  public:
    void SelectAll();  // ticks all friends that the player can write to today, or unticks them if all are ticked
    void SendHearts();
    void AcceptAll();
    void HelpAll();
    void SetNotiInbox(int send, int ask);

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void Refresh();
    void ShowFriends(bool isRequest);
    void ShowInbox();
    void SetTick(Toggle& tick, bool on);
    void AddRow(const InfoFriends* friendInfo, bool isRequest, int rank);  // null: the player's own row
    std::vector<std::string> TickedIds() const;
    void UpdateButtons();  // enables the buttons that have something to do

    Ref<Node> content;
    Ref<Tabs> tabs;
    std::map<std::string, Ref<Toggle>> ticks;  // by friend id, for friends that the player can write to today
    bool isSettingTick = false;                // by the program, which makes no sound
    bool isServerDown = false;  // the game server, which knows how far friends have got, is unreachable
};
