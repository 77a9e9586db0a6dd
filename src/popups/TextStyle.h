// Gives a label one of the standard styles: the colours of the text and its outline. No scene uses this component
// at present.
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
    void SetStyleText();  // applies TypeText

    TYPE_TEXT TypeText = TYPE_TEXT::None;
    Ref<Text> text;  // the Text on the same node unless set
};
