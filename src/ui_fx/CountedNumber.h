// A number on the screen that runs to its new value. It remembers itself what it shows.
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
        if (text) text->Say(std::to_string(number));
    }
    bool RunTo(int number) {  // false: it stands there already
        if (number == shown) return false;
        if (text) GameSupportUI::OnPlayCountEffect(shown, number, 0.5f, *text);
        if (text && number > shown) Hop(text->node());
        shown = number;
        return true;
    }
    int Value() const { return shown; }

  private:
    int shown = 0;
};
