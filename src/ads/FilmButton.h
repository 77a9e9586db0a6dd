// A button that leads straight to a film and its gift: "FilmButton": "shop-gems". The gifts are those of FilmGift.cpp.
#pragma once
#include "platform/scene/Component.h"

class FilmButton : public Component {
  public:
    std::string offer;

    void Fields(FieldList& f) override;
    void OnCreate() override;
};
