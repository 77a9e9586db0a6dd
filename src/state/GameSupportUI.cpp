#include "state/GameSupportUI.h"

#include <cmath>
#include <utility>

#include "platform/motion/Tween.h"
#include "platform/widgets/Text.h"

void GameSupportUI::OnPlayCountEffect(int countFrom, int countTo, float timeCount, Text& txtCount,
                                      const std::string& strAdd, std::function<void()> callBack) {
    // The tween runs from 0 to 1, because its values are floats, which can't represent every large number of coins.
    auto show = [=, label = Ref<Text>(txtCount)](float fraction) {
        double change = (static_cast<double>(countTo) - countFrom) * fraction;
        if (label) label->SetText(strAdd + std::to_string(countFrom + std::llround(change)));
    };
    Tween count = Animate(txtCount.node()).Value(0, 1, show).Over(timeCount).RealTime().Named(CountTween);
    if (callBack) count.Then(std::move(callBack));
}
