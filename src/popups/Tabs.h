// The tabs of a screen: the children of its node that are called "tab-...". The chosen one stands out as it is drawn.
//
//     tabs->onChosen = [this](const std::string& tab) { ShowPage(tab); };
//     tabs->Choose("tab-inbox");
#pragma once
#include <functional>
#include <string>

#include "platform/scene/Component.h"

class Tabs : public Component {
  public:
    std::function<void(const std::string& tab)> onChosen;  // by a finger or from code; not for the chosen one again

    void Choose(const std::string& tab);
    const std::string& Chosen() const { return chosen; }  // at first the one the drawing shows so

    void OnCreate() override;

  private:
    std::string chosen;
};
