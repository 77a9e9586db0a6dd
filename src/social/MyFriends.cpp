#include "social/MyFriends.h"

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/text/Language.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Toggle.h"
#include "popups/ButtonFace.h"
#include "popups/MiniTopbar.h"
#include "popups/Note.h"
#include "popups/Parts.h"
#include "popups/Tabs.h"
#include "social/FriendsItem.h"
#include "social/HeartPost.h"
#include "social/MyFacebookUtil.h"

REGISTER_COMPONENT(MyFriends);

void MyFriends::OnShow() {
    tabs->onChosen = [this](const std::string&) { ticks.clear(), Refresh(); };
    auto post = HeartPost::Instance();
    post->onChange = [self = Ref(this)] {
        if (self) self->Refresh();
    };
    post->Load();
    MyFacebookUtil::Instance()->DoGetFriendsInfo([self = Ref(this)](bool answered) {
        if (self) self->isAway = !answered, self->Refresh();
    });
    Refresh();
}

void MyFriends::Refresh() {
    const std::vector<std::string> chosen = Chosen();  // rebuilding the list keeps its ticks
    ticks.clear();
    for (Node* row : content->Children()) row->Remove();

    bool isInbox = tabs->Chosen() == "tab-inbox", asks = tabs->Chosen() == "tab-ask";
    ShowPart(*this, "nothing", false);
    ShowPart(*this, "away", isAway && !isInbox && MyFacebookUtil::Instance()->friends.empty());
    ShowPart(*this, "button-all", !isInbox);
    ShowPart(*this, "button-send", !isInbox);
    ShowPart(*this, "button-help-all", isInbox);
    ShowPart(*this, "button-accept-all", isInbox);
    SayTerm(*this, "button-send/text-FriendsSend", asks ? "FriendsAsk" : "FriendsSend");
    MiniTopbar::UpdateTopbar();
    auto post = HeartPost::Instance();
    const int gifts = post->Count(true), asked = post->Count(false);
    SetNotiInbox(gifts, asked);
    ShowUsable(Part(*this, "button-accept-all"), gifts > 0);
    ShowUsable(Part(*this, "button-help-all"), asked > 0, Face::Orange);
    isInbox ? ShowInbox() : ShowFriends(asks);
    for (auto& id : chosen)
        if (ticks.contains(id)) Tick(*ticks[id], true);
    ShowWhatToSend();
}

void MyFriends::ShowWhatToSend() {
    ShowUsable(Part(*this, "button-all"), !ticks.empty(), Face::Orange);
    ShowUsable(Part(*this, "button-send"), !Chosen().empty());
}

std::vector<std::string> MyFriends::Chosen() const {
    std::vector<std::string> chosen;
    for (auto& [id, tick] : ticks)
        if (tick && tick->IsOn()) chosen.push_back(id);
    return chosen;
}

void MyFriends::SetNotiInbox(int send, int ask) {
    for (const char* part : {"count-badge", "inbox-count"}) ShowPart(*this, part, send + ask > 0);
    Say(*this, "inbox-count", send + ask);
}

// ---- Friends ----

void MyFriends::ShowFriends(bool asks) {
    int own = BestLevel::OfPlayer().total;
    auto friends = MyFacebookUtil::Instance()->friends;
    std::ranges::stable_sort(friends, std::greater(), [](auto& one) { return one.best.total; });
    int rank = 0;
    bool isListed = false;
    for (const InfoFriends& one : friends) {
        if (!isListed && one.best.total < own) AddRow(nullptr, asks, ++rank), isListed = true;
        AddRow(&one, asks, ++rank);
    }
    if (!isListed) AddRow(nullptr, asks, ++rank);
    FriendsItem& goal = FriendsItem::Add("friend-goal", *content);  // the last star of the last level
    goal.SetRank(0);
    SayTerm(goal, "name", "TopChef");
    const BestLevel last = BestLevel::Read("250-3");
    SayTerm(goal, "world", last.WorldName());
    Say(goal, "level", last.Text());
}

void MyFriends::AddRow(const InfoFriends* one, bool asks, int rank) {
    FriendsItem& row = FriendsItem::Add("friend-row", *content);
    row.SetRank(rank);
    one ? row.ShowPerson(one->person) : row.ShowPlayer();
    BestLevel best = one ? one->best : BestLevel::OfPlayer();
    SayTerm(row, "world", best.WorldName());
    Say(row, "level", best.Text());
    bool mayWrite = one && HeartPost::MayWrite(one->person.id, asks);
    ShowPart(row, "heart", mayWrite);
    ShowPart(row, "one-more", mayWrite && !asks);
    ShowPart(row, "sent", one && !mayWrite);
    if (asks) ShowPicture(row, "heart", "screens/parts/heart-empty");
    Toggle& tick = *row.node().Get<Toggle>();
    tick.interactable = mayWrite;
    if (mayWrite) {
        ticks[one->person.id] = tick;
        tick.OnChange.Add([this] {
            if (ticksByItself) return;
            AudioManage::PlayButtonNormalClick();
            ShowWhatToSend();
        });
    } else
        for (const char* part : {"tick-on", "tick-off"}) ShowPart(row, part, false);
}

void MyFriends::Tick(Toggle& tick, bool on) {
    ticksByItself = true;
    tick.Set(on);
    ticksByItself = false;
}

void MyFriends::SelectAll() {
    AudioManage::PlayButtonNormalClick();
    bool all = std::ranges::all_of(ticks, [](auto& one) { return one.second->IsOn(); });
    for (auto& [id, tick] : ticks) Tick(*tick, !all);
    ShowWhatToSend();
}

void MyFriends::SendHearts() {
    AudioManage::PlayButtonNormalClick();
    HeartPost::Instance()->Write(Chosen(), tabs->Chosen() == "tab-ask", [self = Ref(this)] {
        if (Node* button = self ? &Part(*self, "button-send") : nullptr; button && button->IsActive())
            ShowNote(Translate("FriendsSent"), *button);
    });
}

// ---- Inbox ----

void MyFriends::ShowInbox() {
    auto messages = HeartPost::Instance()->Messages();
    ShowPart(*this, "nothing", messages.empty());
    int gifts = HeartPost::Instance()->Count(true);
    Say(*this, "button-accept-all/text-Accept", Translate("F29") + (gifts ? " +" + std::to_string(gifts) : ""));
    for (const HeartMessage& one : messages) {
        FriendsItem& row = FriendsItem::Add(one.isGift ? "inbox-gift" : "inbox-ask", *content);
        row.ShowPerson(one.from);
        Part(row, "button").Add<Button>().OnClick.Add([id = one.id, isGift = one.isGift] {
            AudioManage::PlayButtonNormalClick();
            isGift ? HeartPost::Instance()->Accept(id) : HeartPost::Instance()->Answer(id);
        });
    }
}

void MyFriends::AcceptAll() {
    AudioManage::PlayButtonNormalClick();
    HeartPost::Instance()->AcceptAll();
}

void MyFriends::HelpAll() {
    AudioManage::PlayButtonNormalClick();
    HeartPost::Instance()->AnswerAll();
}

void MyFriends::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("content", content);
    f("tabs", tabs);
    f.Action("SelectAll", &MyFriends::SelectAll);
    f.Action("SendHearts", &MyFriends::SendHearts);
    f.Action("AcceptAll", &MyFriends::AcceptAll);
    f.Action("HelpAll", &MyFriends::HelpAll);
}
