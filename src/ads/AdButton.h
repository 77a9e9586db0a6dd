// A button that plays an ad at once and gives its reward: "AdButton": "shop-gems". AdOffer.cpp defines the rewards.
#pragma once
#include "platform/scene/Component.h"

class AdButton : public Component {
  public:
    std::string offer;

    void Fields(FieldList& f) override;
    void OnCreate() override;
};
