#include "level/ClickCoin.h"

#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level_ui/CoinsEffect.h"
#include "level_ui/TopBar.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Text.h"
#include "state/GameSetting.h"
#include "tutorials/TutorialHC.h"

REGISTER_COMPONENT(ClickCoin);

void ClickCoin::Open(int number) {
    id = number;
    if (!std::exchange(awaited, true))
        if (auto level = GameManage::Instance()) ++level->CountCoinsTip;
}

void ClickCoin::Close() {
    if (std::exchange(awaited, false))
        if (auto level = GameManage::Instance(); level && level->CountCoinsTip > 0) --level->CountCoinsTip;
}

void ClickCoin::OnDisable() { Close(); }

void ClickCoin::Pay(int coins) {
    if (!guest || std::exchange(isClick, true)) return;
    GameSetting.Current_Coins += coins;
    guest->CountOut();
    Close();
    if (GameSetting.Type_Level == 1 && !guest->cusfollow && coins > 0) {
        Vec2 from = guest->node().ToCanvas() * Vec2{0, 110};
        FlyCoins(from);
        Node& bonus = TheStage().Spawn("coin-bonus", TheStage().Root());
        bonus.SetPlaceOnCanvas(from);
        if (auto texts = bonus.GetAll<Text>(); !texts.empty())
            texts.front()->Say("+" + std::to_string(coins));
    }
    if (auto bar = TopBar::instance()) bar->updateProgress();
    TellLesson(LessonEvent::GuestPaid, guest->IsSeated());
}
