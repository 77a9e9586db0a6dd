#include "social/TestLogin.h"

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "popups/Parts.h"
#include "social/Avatar.h"

REGISTER_COMPONENT(TestLogin);

namespace {
std::string TileName(size_t player) { return "player-" + std::to_string(player + 1); }
}  // namespace

void TestLogin::Ask(std::vector<Person> candidates, std::function<void(std::optional<Person>)> then) {
    if (auto previous = std::exchange(onChosen, std::move(then))) previous({});
    players = std::move(candidates);
    for (size_t i = 0; i < 4; ++i) {
        ShowPart(*this, TileName(i), i < players.size());
        if (i >= players.size()) continue;
        SetText(*this, TileName(i) + "/name", players[i].name);
        Part(*this, TileName(i) + "/face").Get<Avatar>()->Show(players[i].photo);
        ShowPart(*this, TileName(i) + "/chosen", i == chosen);
    }
}

void TestLogin::Choose(int player) {
    AudioManage::PlayButtonNormalClick();
    chosen = static_cast<size_t>(player) - 1;
    for (size_t i = 0; i < players.size(); ++i) ShowPart(*this, TileName(i) + "/chosen", i == chosen);
}

void TestLogin::LogIn() {
    if (!HasArrived()) return;  // ignores the second of two quick taps on the button that opened the popup
    AudioManage::PlayButtonNormalClick();
    if (auto callback = chosen < players.size() ? std::exchange(onChosen, nullptr) : nullptr)
        callback(players[chosen]);
    HidePopup();
}

void TestLogin::OnDestroy() {
    if (auto callback = std::exchange(onChosen, nullptr)) callback({});
}

void TestLogin::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("Choose", &TestLogin::Choose);
    f.Action("LogIn", &TestLogin::LogIn);
}
