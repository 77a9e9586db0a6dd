// Types out a text character by character. Marked-up passages, such as coloured words, appear at once.
#pragma once
#include "platform/scene/Component.h"

class Text;

class UIEffect : public Component {
  public:
    Ref<Text> textutorial;  // the Text on the same node unless set
    Ref<Node> btnNext;      // hidden until the text is complete

    void ShowAll();  // completes the text at once
    bool IsComplete() const { return completetext; }

    void Fields(FieldList& f) override;
    void OnEnable() override;

  private:
    Task TypeText();
    void InsertPlayerName();  // does nothing unless the text greets the player by name

    float delaySeconds = 0.3f;  // before typing starts
    float secondsPerCharacter = 0.02f;
    bool completetext = false;
    TaskHandle typing;
};
