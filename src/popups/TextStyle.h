// The standard styles for labels on buttons and panels: the colours of the text and its outline. Code can
// change the style later, for example to grey out the price on a locked button. Scene files may use it, but
// none does at present, because SetButtonEnabled colours a button together with its label.
#pragma once
#include <span>
#include <string_view>

#include "platform/scene/Component.h"

class Text;

enum class TYPE_TEXT { None, Header, Content, ButtonGreen, ButtonRed, ButtonYellow, ButtonGrey, ButtonBlue };
std::span<const std::string_view> NamesOf(TYPE_TEXT);

class TextStyle : public Component {
  public:
    void ChangeStyleText(TYPE_TEXT typeText);

    void Fields(FieldList& f) override;
    void OnStart() override;

  private:
    void SetStyleText();

    TYPE_TEXT TypeText = TYPE_TEXT::None;
    Ref<Text> text;  // the Text on the same node unless set
};
