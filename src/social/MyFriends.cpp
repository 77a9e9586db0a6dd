/*
 * Rebuilds the whole list whenever something changes: a chosen tab, news from the heart mail and
 * the end of loading friends all lead to Refresh(), which reads the current tab, the mail and the
 * shared friends list and creates new rows. Of the old rows, only the ticks are carried over, by
 * friend id. `ticks` also decides which buttons are enabled and who gets the hearts. Taps in the
 * inbox just call HeartMail, and the screen follows when its `onChange` is called.
 */
#include "social/MyFriends.h"

#include <algorithm>
#include <functional>

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Toggle.h"
#include "popups/MiniTopbar.h"
#include "popups/Parts.h"
#include "popups/SetButtonEnabled.h"
#include "popups/Tabs.h"
#include "popups/Tooltip.h"
#include "social/FriendsItem.h"
#include "social/HeartMail.h"
#include "social/MyFacebookUtil.h"

REGISTER_COMPONENT(MyFriends);

void MyFriends::OnShow() {
    tabs->onChosen = [this](const std::string&) {
        // Without this, Refresh() would tick the same friends again on the new tab, and a choice
        // made for sending would turn into one for asking.
        ticks.clear();
        Refresh();
    };
    auto mail = HeartMail::Instance();
    // Set before Load(), so that no change is missed. The handler stays in HeartMail after this
    // screen is gone, hence the check of `self`.
    mail->onChange = [self = Ref(this)] {
        if (!self) return;
        self->Refresh();
        MiniTopbar::UpdateTopbar();  // an accepted gift is a heart
    };
    mail->Load();
    MyFacebookUtil::Instance()->DoGetFriendsInfo([self = Ref(this)](bool loaded) {
        if (!self) return;
        // A later successful load clears the flag again.
        self->isServerDown = !loaded;
        self->Refresh();
    });
    // Shows what is known already while both loads are under way. It is also needed because the
    // friends callback isn't called for a player who isn't logged in.
    Refresh();
}

void MyFriends::Refresh() {
    // Must be read before the rows are removed, because the toggles belong to them.
    const std::vector<std::string> tickedIds = TickedIds();  // to tick them again in the new list
    ticks.clear();
    for (Node* row : content->Children()) row->Remove();

    // isRequest: the player asks friends for hearts instead of sending them.
    bool isInbox = tabs->ChosenTab() == "tab-inbox", isRequest = tabs->ChosenTab() == "tab-ask";
    // "nothing" says that the inbox is empty, "away" that the game server is unreachable.
    ShowPart(*this, "nothing", false);
    // If an earlier load has filled the friends list, that list is shown instead of the message.
    ShowPart(*this, "away", isServerDown && !isInbox && MyFacebookUtil::Instance()->friends.empty());
    ShowPart(*this, "button-all", !isInbox);
    ShowPart(*this, "button-send", !isInbox);
    ShowPart(*this, "button-help-all", isInbox);
    ShowPart(*this, "button-accept-all", isInbox);
    SetTextKey(*this, "button-send/text-FriendsSend", isRequest ? "FriendsAsk" : "FriendsSend");
    auto mail = HeartMail::Instance();
    const int gifts = mail->GiftCount(), requests = mail->RequestCount();
    SetNotiInbox(gifts, requests);
    SetButtonEnabled(Part(*this, "button-accept-all"), gifts > 0);
    SetButtonEnabled(Part(*this, "button-help-all"), requests > 0, ButtonColour::Orange);
    isInbox ? ShowInbox() : ShowFriends(isRequest);
    // Friends who have lost their tick box since, such as those who were just sent a heart, are
    // left out. In the inbox `ticks` is empty, so nothing is ticked.
    for (auto& id : tickedIds)
        if (ticks.contains(id)) SetTick(*ticks[id], /*on=*/true);
    // Has to come after the ticks are restored, since SetTick() keeps the toggle's handler from
    // doing it.
    UpdateButtons();
}

void MyFriends::UpdateButtons() {
    SetButtonEnabled(Part(*this, "button-all"), !ticks.empty(), ButtonColour::Orange);
    SetButtonEnabled(Part(*this, "button-send"), !TickedIds().empty());
}

std::vector<std::string> MyFriends::TickedIds() const {
    std::vector<std::string> ids;
    // The first check skips toggles that no longer exist. The ids come out in the order of the
    // map, not in that of the rows.
    for (auto& [id, tick] : ticks)
        if (tick && tick->IsOn()) ids.push_back(id);
    return ids;
}

void MyFriends::SetNotiInbox(int gifts, int requests) {
    for (const char* part : {"count-badge", "inbox-count"}) ShowPart(*this, part, gifts + requests > 0);
    SetText(*this, "inbox-count", gifts + requests);
}

// ---- Friends ----

void MyFriends::ShowFriends(bool isRequest) {
    int playerLevel = BestLevel::OfPlayer().globalLevel;
    // A copy, so that sorting leaves the shared list as it is. Friends on the same level keep
    // their order from there.
    auto friends = MyFacebookUtil::Instance()->friends;
    std::ranges::stable_sort(friends, std::greater(),
                             [](auto& friendInfo) { return friendInfo.bestLevel.globalLevel; });
    int rank = 0;
    bool isPlayerListed = false;
    for (const InfoFriends& friendInfo : friends) {
        // The player goes ahead of the first friend who is strictly lower, so friends on the same
        // level come first. With friends on 40, 25 and 10 and the player on 25, the player gets
        // rank 3 and the last friend rank 4.
        if (!isPlayerListed && friendInfo.bestLevel.globalLevel < playerLevel) {
            AddRow(nullptr, isRequest, ++rank);
            isPlayerListed = true;
        }
        AddRow(&friendInfo, isRequest, ++rank);
    }
    // Reached if no friend is lower than the player, or if there are no friends; then the player
    // has rank 1.
    if (!isPlayerListed) AddRow(nullptr, isRequest, ++rank);
    // The last row shows the goal of the game: the last star of the last level.
    FriendsItem& goal = FriendsItem::AddRow("friend-goal", *content);
    constexpr int NoRank = 0;
    goal.SetRank(NoRank);
    SetTextKey(goal, "name", "TopChef");
    const BestLevel last = BestLevel::Parse("250-3");  // level 250, star 3
    SetTextKey(goal, "world", last.WorldNameTextKey());
    SetText(goal, "level", last.LevelAndStar());
}

void MyFriends::AddRow(const InfoFriends* friendInfo, bool isRequest, int rank) {
    FriendsItem& row = FriendsItem::AddRow("friend-row", *content);
    row.SetRank(rank);
    friendInfo ? row.ShowPerson(friendInfo->person) : row.ShowPlayer();
    BestLevel best = friendInfo ? friendInfo->bestLevel : BestLevel::OfPlayer();
    SetTextKey(row, "world", best.WorldNameTextKey());
    SetText(row, "level", best.LevelAndStar());
    // False for the player's own row, which therefore gets neither a heart nor a tick box. The
    // mark "sent" needs a friend as well, so it stays hidden there too.
    bool canSend = friendInfo && HeartMail::CanSendTo(friendInfo->person.id, isRequest);
    ShowPart(row, "heart", canSend);
    // "one-more" is the text "+1".
    ShowPart(row, "one-more", canSend && !isRequest);
    ShowPart(row, "sent", friendInfo && !canSend);
    if (isRequest) ShowPicture(row, "heart", "screens/parts/heart-empty");
    Toggle& tick = *row.node().Get<Toggle>();
    tick.interactable = canSend;
    if (canSend) {
        // Only rows that can be sent to are entered, so "select all" and the restoring of ticks
        // can't reach the others.
        ticks[friendInfo->person.id] = tick;
        tick.OnChange.Add([this] {
            if (isSettingTick) return;
            AudioManage::PlayButtonNormalClick();
            UpdateButtons();
        });
    } else
        for (const char* part : {"tick-on", "tick-off"}) ShowPart(row, part, false);
}

// Toggle::OnChange is called for changes from code, too. While `isSettingTick` is true, the handler ignores them.
void MyFriends::SetTick(Toggle& tick, bool on) {
    // As the handler does nothing meanwhile, callers have to call UpdateButtons() themselves once
    // they have set their ticks.
    isSettingTick = true;
    tick.Set(on);
    isSettingTick = false;
}

void MyFriends::SelectAll() {
    AudioManage::PlayButtonNormalClick();
    // If 3 of 5 are ticked, the first tap ticks all 5 and the next one unticks them. With no tick
    // boxes the result is true, but the loop has nothing to change.
    bool areAllOn = std::ranges::all_of(ticks, [](auto& entry) { return entry.second->IsOn(); });
    for (auto& [id, tick] : ticks) SetTick(*tick, !areAllOn);
    UpdateButtons();
}

void MyFriends::SendHearts() {
    AudioManage::PlayButtonNormalClick();
    // The ids and the tab are read at the tap, so changing either while the hearts are on their
    // way has no effect on them.
    HeartMail::Instance()->SendTo(
        TickedIds(), tabs->ChosenTab() == "tab-ask", [self = Ref(this)](bool isDelivered) {
            // The answer may come after the screen is gone or while the inbox hides the button;
            // then there is nothing to attach the tooltip to.
            if (Node* button = self ? &Part(*self, "button-send") : nullptr; button && button->IsActive())
                ShowTooltip(Translate(isDelivered ? "FriendsSent" : "Retry"), *button);
        });
}

// ---- Inbox ----

void MyFriends::ShowInbox() {
    auto messages = HeartMail::Instance()->Messages();
    ShowPart(*this, "nothing", messages.empty());
    // Three gifts add " +3" to the button's text; without gifts, the plain word remains.
    int gifts = HeartMail::Instance()->GiftCount();
    // "F29" is the text "Accept".
    SetText(*this, "button-accept-all/text-Accept",
            Translate("F29") + (gifts ? " +" + std::to_string(gifts) : ""));
    for (const HeartMessage& message : messages) {
        FriendsItem& row = FriendsItem::AddRow(message.isGift ? "inbox-gift" : "inbox-ask", *content);
        row.ShowPerson(message.from);
        // Copies the id and the kind, because `messages` ends with this method while the button
        // can be tapped much later.
        Part(row, "button").Add<Button>().OnClick.Add([id = message.id, isGift = message.isGift] {
            AudioManage::PlayButtonNormalClick();
            isGift ? HeartMail::Instance()->Accept(id) : HeartMail::Instance()->Answer(id);
        });
    }
}

void MyFriends::AcceptAll() {
    AudioManage::PlayButtonNormalClick();
    // No row is removed here; the list changes when HeartMail calls `onChange`.
    HeartMail::Instance()->AcceptAll();
}

void MyFriends::HelpAll() {
    AudioManage::PlayButtonNormalClick();
    HeartMail::Instance()->AnswerAll();
}

void MyFriends::Fields(FieldList& f) {
    // The screen's data has to set both `content` and `tabs`, since OnShow() and Refresh() use
    // them without a check.
    UIPopup::Fields(f);
    f("content", content);
    f("tabs", tabs);
    f.Action("SelectAll", &MyFriends::SelectAll);
    f.Action("SendHearts", &MyFriends::SendHearts);
    f.Action("AcceptAll", &MyFriends::AcceptAll);
    f.Action("HelpAll", &MyFriends::HelpAll);
}
