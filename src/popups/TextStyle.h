// The house styles of labels on buttons and panels: the colours of the text and its outline. Screens can change them at
// runtime, for example to grey out the price on a locked button. No scene uses it at present: `SetButtonEnabled` colours a button
// and its label together.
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
