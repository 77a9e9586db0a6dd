#include "meta/MorgameManage.h"

#include <string>

#include "app/AudioManage.h"
#include "platform/device/Device.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "state/ConnectDB.h"
#include "state/GameSetting.h"

REGISTER_COMPONENT(MorgameManage);

namespace {
// Each card advertises another game by the same developers. The cards use these generic pictures in rotation.
constexpr const char* Pictures[]{"teapot", "snail", "kite", "moon", "garden", "band"};
}  // namespace

bool MorgameManage::HasGames() {
    if (GameSetting.LstAppName.empty()) ConnectDBState::LoadMorgame();  // fills the list
    return !GameSetting.LstAppName.empty();
}

void MorgameManage::OnShow() {
    if (!HasGames()) return;  // also loads the list
    for (size_t i = 0; i < GameSetting.LstAppName.size(); ++i) {
        Node& card = TheStage().Spawn("meta/game-card", *cardList);
        card.Find("picture")->Get<Image>()->SetPicture("more/parts/game-" +
                                                       std::string(Pictures[i % std::size(Pictures)]));
        card.Find("name")->Get<Text>()->SetText(GameSetting.LstAppName[i]);
        // Despite its number, "play-1" is the only button on each card.
        card.Find("play-1")->Get<Button>()->OnClick.Set([link = GameSetting.LstLinkGoodglePlay[i]] {
            AudioManage::PlayButtonNormalClick();
            TheDevice().OpenLink(link);
        });
    }
}

void MorgameManage::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("games", cardList);
}
