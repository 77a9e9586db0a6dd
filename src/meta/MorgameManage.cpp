#include "meta/MorgameManage.h"

#include "app/AudioManage.h"
#include "platform/device/Device.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "state/ConnectDB.h"

REGISTER_COMPONENT(MorgameManage);

namespace {
const ConfigTable& Table() { return ConnectDB.Table("Moregame"); }
constexpr const char* Pictures[]{"teapot", "snail", "kite", "moon", "garden", "band"};
}  // namespace

bool MorgameManage::HasGames() { return !Table().rows.empty(); }

void MorgameManage::OnShow() {
    for (size_t i = 0; i < Table().rows.size(); ++i) {
        const ConfigRow& row = Table().rows[i];
        Node& card = TheStage().Spawn("meta/game-card", *games);
        card.Find("picture")->Get<Image>()->Show("more/parts/game-" +
                                                 std::string(Pictures[i % std::size(Pictures)]));
        card.Find("name")->Get<Text>()->Say(row.Text(1));
        card.Find("play-1")->Get<Button>()->OnClick.Set([link = row.Text(2)] {
            AudioManage::PlayButtonNormalClick();
            TheDevice().OpenLink(link);
        });
    }
}

void MorgameManage::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("games", games);
}
