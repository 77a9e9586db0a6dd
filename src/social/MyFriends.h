// The friends screen: ranks the player and their friends by how far they have got, and lets the player send
// hearts, ask for them and answer the inbox.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "popups/UIPopup.h"

class FriendsItem;
class Tabs;
class Toggle;
struct InfoFriends;

class MyFriends : public UIPopup {
  public:
    void SelectAll();   // ticks all friends that have a tick box, or unticks them if all are ticked
    void SendHearts();  // to the ticked friends; on the tab "ask", asks them for a heart instead
    void AcceptAll();   // takes the hearts from the inbox
    void HelpAll();     // sends a heart to each friend who has asked for one
    void SetNotiInbox(int gifts, int requests);  // shows the total on the inbox badge

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void Refresh();
    // `isRequest`: the tab for asking friends for hearts is open, not the one for sending them.
    void ShowFriends(bool isRequest);
    void ShowInbox();
    void SetTick(Toggle& tick, bool on);
    // Without `friendInfo`, adds the player's own row.
    void AddRow(const InfoFriends* friendInfo, bool isRequest, int rank);
    std::vector<std::string> TickedIds() const;
    void UpdateButtons();  // enables the buttons that have something to do

    Ref<Node> content;
    Ref<Tabs> tabs;
    // By friend id. Friends to whom the player has already sent a heart (or a request) today have no tick box.
    std::map<std::string, Ref<Toggle>> ticks;
    bool isSettingTick = false;  // the program changes a tick, not the player, so there is no click sound
    bool isServerDown = false;   // the game server, which knows how far friends have got, is unreachable
};
