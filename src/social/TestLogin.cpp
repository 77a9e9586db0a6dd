#include "social/TestLogin.h"

#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "popups/Parts.h"
#include "social/Avatar.h"

REGISTER_COMPONENT(TestLogin);

namespace {
constexpr size_t TileCount = 4;  // in the scene file; the test network offers no more players than this
std::string TileName(size_t player) { return "player-" + std::to_string(player + 1); }
}  // namespace

void TestLogin::Ask(std::vector<Person> candidates, std::function<void(std::optional<Person>)> callback) {
    // If the popup was already open, the earlier login counts as declined.
    if (auto previous = std::exchange(onAnswer, std::move(callback))) previous({});
    loginChoices = std::move(candidates);
    for (size_t i = 0; i < TileCount; ++i) {
        ShowPart(*this, TileName(i), i < loginChoices.size());
        if (i >= loginChoices.size()) continue;
        SetText(*this, TileName(i) + "/name", loginChoices[i].name);
        Part(*this, TileName(i) + "/face").Get<Avatar>()->Show(loginChoices[i].photo);
        ShowPart(*this, TileName(i) + "/chosen", i == chosenIndex);
    }
}

void TestLogin::Choose(int tile) {
    AudioManage::PlayButtonNormalClick();
    chosenIndex = static_cast<size_t>(tile) - 1;  // the scene file numbers the tiles from 1
    for (size_t i = 0; i < loginChoices.size(); ++i)
        ShowPart(*this, TileName(i) + "/chosen", i == chosenIndex);
}

void TestLogin::LogIn() {
    if (!HasOpened()) return;  // ignores the second of two quick taps on the button that opened the popup
    AudioManage::PlayButtonNormalClick();
    if (onAnswer && chosenIndex < loginChoices.size())
        std::exchange(onAnswer, nullptr)(loginChoices[chosenIndex]);
    HidePopup();
}

void TestLogin::OnDestroy() {
    if (auto callback = std::exchange(onAnswer, nullptr)) callback({});
}

void TestLogin::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("Choose", &TestLogin::Choose);
    f.Action("LogIn", &TestLogin::LogIn);
}
