// A number on the screen that counts to its new value. It remembers which value it shows.
#pragma once
#include "platform/base/Ref.h"
#include "platform/widgets/Text.h"
#include "state/GameSupportUI.h"
#include "ui_fx/Beats.h"

class CountedNumber {
  public:
    Ref<Text> text;

    void Show(int number) {
        shown = number;
        if (text) text->SetText(std::to_string(number));
    }
    bool RunTo(int number) {  // true if the player sees it rise
        const int before = std::exchange(shown, number);
        if (!text || number == before) return false;
        GameSupportUI::OnPlayCountEffect(before, number, 0.5f, *text);
        if (number > before) Hop(text->node());
        return number > before;
    }

  private:
    int shown = 0;
};
