#include "social/TestLogin.h"

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "popups/Parts.h"
#include "social/Avatar.h"

REGISTER_COMPONENT(TestLogin);

namespace {
std::string Tile(size_t player) { return "player-" + std::to_string(player + 1); }
}  // namespace

void TestLogin::Ask(std::vector<Person> among, std::function<void(std::optional<Person>)> then) {
    if (auto earlier = std::exchange(answer, std::move(then))) earlier({});
    players = std::move(among);
    for (size_t i = 0; i < 4; ++i) {
        ShowPart(*this, Tile(i), i < players.size());
        if (i >= players.size()) continue;
        Say(*this, Tile(i) + "/name", players[i].name);
        Part(*this, Tile(i) + "/face").Get<Avatar>()->Show(players[i].photo);
        ShowPart(*this, Tile(i) + "/chosen", i == chosen);
    }
}

void TestLogin::Choose(int player) {
    AudioManage::PlayButtonNormalClick();
    chosen = static_cast<size_t>(player) - 1;
    for (size_t i = 0; i < players.size(); ++i) ShowPart(*this, Tile(i) + "/chosen", i == chosen);
}

void TestLogin::LogIn() {
    if (!HasArrived()) return;  // ignores the second of two quick taps on the button that opened the popup
    AudioManage::PlayButtonNormalClick();
    if (auto tell = chosen < players.size() ? std::exchange(answer, nullptr) : nullptr) tell(players[chosen]);
    HidePopup();
}

void TestLogin::OnDestroy() {
    if (auto tell = std::exchange(answer, nullptr)) tell({});
}

void TestLogin::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("Choose", &TestLogin::Choose);
    f.Action("LogIn", &TestLogin::LogIn);
}
