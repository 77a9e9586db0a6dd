// The house styles of labels on buttons and panels: colour of the letters and of their outline. Screens change them while they
// run: a price turns grey while its button is locked. No scene uses it now: `ShowUsable` colours a button and its words together.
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
    Ref<Text> text;  // the one beside it unless named
};
