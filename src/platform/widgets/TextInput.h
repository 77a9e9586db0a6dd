// A text field with one line. A tap gives it the keyboard focus; Enter, Esc or a tap elsewhere takes it away.
#pragma once
#include <string>

#include "platform/scene/FieldList.h"
#include "platform/widgets/TouchTarget.h"

class Text;

class TextInput : public TouchTarget {
  public:
    Ref<Text> label;     // shows the input; default: the first Text below this node
    int maxLength = 16;  // in characters
    std::string hint;    // text key; shown while the field is empty and doesn't have the focus
    Actions OnChange;    // called for every change, even by code
    Actions OnDone;      // called when Enter, Esc or a tap elsewhere has taken the focus away
    Actions OnEnter;     // called only for Enter, after OnDone

    const std::string& Value() const { return value; }
    void SetValue(const std::string& text);  // cut to `maxLength`, without control characters
    // Fills the field with a text that the first typed letter replaces and Backspace deletes as a whole. The empty
    // field then shows it as a hint.
    void SetSuggestion(const std::string& text);
    void SetFocus(bool gainsFocus);
    bool HasFocus() const;

    // Called by Input when the player types while this field has the focus.
    // While an input method is still composing the text, such as a Japanese word, the next text replaces it.
    void Type(const std::string& text, bool isFinished);
    void Backspace();
    void Enter();

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnDisable() override;
    void OnTapped(const Pointer& pointer) override;

  private:
    void UpdateLabel();
    std::string value, suggestion;
    bool isSuggestionUntouched = false;
    int composedLength = 0;  // of the text at the end of `value` that is still being composed; in characters
};
