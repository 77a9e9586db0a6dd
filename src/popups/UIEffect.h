// Types a text out, sign by sign, and then shows the button that goes on. What stands between marks, such as a coloured word,
// comes at once.
#pragma once
#include "platform/scene/Component.h"

class Text;

class UIEffect : public Component {
  public:
    Ref<Text> textutorial;  // the one beside it unless named
    Ref<Node> btnNext;

    void ShowAll();  // the player does not want to wait
    bool IsComplete() const { return completetext; }

    void Fields(FieldList& f) override;
    void OnEnable() override;

  private:
    Task Type();
    void Greet();

    float wait = 0.3f, each = 0.02f;  // seconds: before it begins, for each sign
    bool completetext = false;
    TaskHandle typing;
};
