// The tooltip that explains an icon of the top bar or a locked booster, or says that the goal is reached. It
// closes automatically after a moment. If the player opened it, their next touch closes it earlier.
#pragma once
#include <string>

#include "state/Singleton.h"

class InfoGamePlay : public MonoSingleton<InfoGamePlay> {
  public:
    // The scene calls this when an icon is tapped. 2: time or guests, 3: goal, 4: rule, 5: double-coins booster,
    // 6: no-burning booster.
    void Show(int topic);
    void ShowTooltip(const Node& icon, const std::string& text);  // shows any text below an icon
    void ShowGoalReached();  // says that the goal is reached and the level goes on, for as long as both are true
    void Close();

    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    void OpenAt(Vec2 position, const std::string& text, float seconds);

    Ref<Node> bubble;
    bool isOpen = false;
    bool isOpenedByPlayer = false;
    bool hasOpeningTouchEnded = false;  // the player has lifted the finger that opened the tooltip
};
