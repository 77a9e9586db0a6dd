// A button that plays an ad straight away and gives a reward for it: "AdButton": "shop-gems".
// AdOffer.cpp defines the offers. Only the shop's offers fit here, because the button checks their daily limit.
#pragma once
#include "platform/scene/Component.h"

class AdButton : public Component {
  public:
    std::string offer;

    void Fields(FieldList& f) override;
    void OnCreate() override;
};
