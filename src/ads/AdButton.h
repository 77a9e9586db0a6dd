// A button that plays a rewarded ad as soon as it is tapped. Scene files name an offer from the table in
// AdOffer.cpp: "AdButton": "shop-gems". Use it only for the shop's offers, because the shop's daily limit applies.
#pragma once
#include "platform/scene/Component.h"

class AdButton : public Component {
  public:
    std::string offer;

    void Fields(FieldList& f) override;
    void OnCreate() override;
};
