// One way from a film to its gift. The gift is the player's in the moment the film is over, in one write with what is counted;
// the reward screen that follows only shows it. What is offered where stands in the table of the .cpp.
#pragma once
#include <functional>
#include <string_view>

#include "popups/UIPopup.h"

// `watched` is called when the film was seen to its end.
void WatchForGift(std::string_view offer, std::function<void()> watched = {});

void OfferFilmAfterShop();  // on a map, some times a day

// A screen that offers one: "OnClick": "Watch(guest)". It goes when the gift comes.
class FilmOffer : public UIPopup {
  public:
    void Watch(const std::string& offer);
    void Fields(FieldList& f) override;
};
