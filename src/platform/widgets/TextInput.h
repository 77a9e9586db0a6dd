// One line to type in. It takes the keyboard when tapped and gives it back at Enter or a tap elsewhere.
#pragma once
#include "platform/scene/FieldList.h"
#include "platform/widgets/Touch.h"

class Text;

class TextInput : public Touch {
  public:
    Ref<Text> label;   // shows what was typed; its own text unless named
    int longest = 16;  // whole characters
    std::string hint;  // term shown while empty
    Actions OnChange, OnDone, OnEnter;

    const std::string& Value() const { return value; }
    void Set(const std::string& text);    // cut to the longest, without control characters
    void Offer(const std::string& text);  // the first letter typed takes its place; the empty field hints at it
    void Type(const std::string& text);
    void Erase();
    void Enter();
    void Focus(bool has);
    bool HasFocus() const;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnDisable() override;
    void OnClicked(const Pointer& pointer) override;

  private:
    void Show();
    std::string value, offered;
    bool isOffered = false;
};
