// The tabs of a screen: all children of this node whose names begin with "tab-". The chosen tab is
// larger and has another picture.
//
//     tabs->onChosen = [this](const std::string& tab) { ShowPage(tab); };
//     tabs->Choose("tab-inbox");
#pragma once
#include <functional>
#include <string>

#include "platform/scene/Component.h"

class Tabs : public Component {
  public:
    std::function<void(const std::string& tab)> onChosen;  // called when a tap or Choose() changes the tab

    void Choose(const std::string& tab);
    // At first, this is the tab that the drawing shows as chosen.
    const std::string& ChosenTab() const { return chosenTab; }

    void OnCreate() override;

  private:
    std::string chosenTab;
};
