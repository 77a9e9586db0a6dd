// The player and their friends, ranked by how far they have got, and the hearts they send, ask for and accept.
#pragma once
#include <map>

#include "popups/UIPopup.h"

class FriendsItem;
class Tabs;
class Toggle;
struct InfoFriends;

class MyFriends : public UIPopup {
  public:
    void SelectAll();  // ticks all friends who can get one today, or none if all are ticked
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
    void Tick(Toggle& tick, bool on);
    void AddRow(const InfoFriends* friendInfo, bool isRequest, int rank);
    std::vector<std::string> Chosen() const;
    void UpdateButtons();  // enables the buttons that have something to do

    Ref<Node> content;
    Ref<Tabs> tabs;
    std::map<std::string, Ref<Toggle>> ticks;  // by id, for friends who can get one today
    bool isSettingTicks = false;               // the program is setting one, which makes no sound
    bool isServerDown = false;  // the game server, which knows how far friends have got, is unreachable
};
