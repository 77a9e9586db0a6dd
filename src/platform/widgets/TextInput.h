// A text field with one line. A tap gives it the keyboard focus; Enter, Esc or a tap elsewhere takes it away.
#pragma once
#include "platform/scene/FieldList.h"
#include "platform/widgets/TouchTarget.h"

class Text;

class TextInput : public TouchTarget {
  public:
    Ref<Text> label;            // shows the input; default: the first Text below this node
    int maxLength = 16;         // in characters
    std::string hint;           // text key; shown while the field is empty
    Actions OnChange, OnEnter;  // OnChange: also for changes by code; OnEnter: for the Enter key, after OnDone
    Actions OnDone;  // called when the field has lost the keyboard focus, unless it became inactive

    const std::string& Value() const { return value; }
    void Set(const std::string& text);  // cut to `maxLength`, without control characters
    // Fills the field with a text that the first typed letter replaces and Backspace deletes as a whole. The empty
    // field then shows it as a hint.
    void SetSuggestion(const std::string& text);
    // Input calls these three for the text field that has the focus.
    void Type(const std::string& text);
    void Backspace();
    void Enter();
    void SetFocus(bool gainsFocus);
    bool HasFocus() const;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnDisable() override;
    void OnTapped(const Pointer& pointer) override;

  private:
    void UpdateLabel();
    std::string value, suggestion;
    bool isSuggestionUntouched = false;
};
