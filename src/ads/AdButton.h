// A button that plays a rewarded ad as soon as it is tapped. Scene files name an offer from the table in
// AdOffer.cpp: "AdButton": "shop-gems". The button always checks the shop's daily limit, so use it only for the
// shop's offers.
#pragma once
#include <string>

#include "platform/scene/Component.h"

class AdButton : public Component {
  public:
    std::string offer;

    void Fields(FieldList& f) override;
    void OnCreate() override;
};
