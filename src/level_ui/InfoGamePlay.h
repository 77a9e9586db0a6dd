// A speech bubble that explains an icon of the top bar. It closes by itself; one that the player opened also
// closes at the next touch.
#pragma once
#include <string>

#include "state/Singleton.h"

class InfoGamePlay : public MonoSingleton<InfoGamePlay> {
  public:
    void Show(int id);  // 2 time or guests, 3 the goal, 4 the rule, 5 double coins, 6 no burning
    void ShowBubble(const Node& icon, const std::string& text);
    void ShowGoalReached();  // the goal is reached, but the shift goes on
    void Close();

    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    void OpenAt(Vec2 position, const std::string& text, float seconds);

    Ref<Node> bubble;
    bool open = false;
    bool wasAskedFor = false;  // the player opened it with a touch
    bool released = false;     // the touch that opened it is over
};
