// The tabs of a screen: all children of its node named "tab-...". The chosen one is larger and in front.
//
//     tabs->onChosen = [this](const std::string& tab) { ShowPage(tab); };
//     tabs->Choose("tab-inbox");
#pragma once
#include <functional>
#include <string>

#include "platform/scene/Component.h"

class Tabs : public Component {
  public:
    std::function<void(const std::string& tab)> onChosen;  // after a tap or a call, but not if the tab was already chosen

    void Choose(const std::string& tab);
    const std::string& Chosen() const { return chosen; }  // initially as in the drawing

    void OnCreate() override;

  private:
    std::string chosen;
};
