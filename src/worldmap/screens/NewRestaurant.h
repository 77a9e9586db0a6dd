// The next restaurant opens: lock off, colours on, and the reward. With the tap on the button the restaurant is open and the
// reward recorded, in one write; whatever happens after that, both are there.
#pragma once
#include "app/OwedPrizes.h"
#include "popups/UIPopup.h"
#include "worldmap/RestaurantReward.h"

class Image;
class Text;

class NewRestaurant : public UIPopup {
  public:
    void OnClickCloseButton();  // claims

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void Fill(int restaurant);
    Task Unveil();
    Task Claim();

    int IDRes = 0;
    RestaurantReward reward;
    OwedPrizes prizes;
    bool clicked = false;
    Ref<Image> imgRes;
    Ref<Node> lock, btnClaim;
    Ref<Text> txtCoins, txtGems, txtHeart;
};
