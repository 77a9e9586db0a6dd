// A number on the screen that counts up or down to each new value.
#pragma once
#include <string>
#include <utility>

#include "platform/base/Ref.h"
#include "platform/motion/Tween.h"
#include "platform/widgets/Text.h"
#include "state/GameSupportUI.h"
#include "ui_fx/ScaleAnimation.h"

class AnimatedNumber {
  public:
    Ref<Text> text;

    void Show(int number) {  // at once, except that a running count to the same number goes on
        const int previous = std::exchange(shownNumber, number);
        if (!text) return;
        if (number != previous) StopTweens(text->node(), GameSupportUI::CountTween);
        text->SetText(std::to_string(number));
    }
    bool CountTo(int number) {  // returns true if the shown number rises
        const int previous = std::exchange(shownNumber, number);
        if (!text || number == previous) return false;
        constexpr float CountSeconds = 0.5f;
        GameSupportUI::OnPlayCountEffect(previous, number, CountSeconds, *text);  // animates the text
        if (number > previous) Pop(text->node());
        return number > previous;
    }

  private:
    int shownNumber = 0;
};
