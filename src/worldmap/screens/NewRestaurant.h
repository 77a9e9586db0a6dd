// Opens the next restaurant: the lock comes off, the colours appear and the reward is shown. A tap on the
// button opens the restaurant and records the reward in one write, so neither can be lost afterwards.
#pragma once
#include "app/PendingRewards.h"
#include "popups/UIPopup.h"
#include "worldmap/RestaurantReward.h"

class Image;
class Text;

class NewRestaurant : public UIPopup {
  public:
    void OnClickCloseButton();  // claims the reward

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void Fill(int restaurant);
    Task Unveil();
    Task Claim();

    int IDRes = 0;
    RestaurantReward reward;
    PendingRewards rewards;
    bool clicked = false;
    Ref<Image> imgRes;
    Ref<Node> lock, btnClaim;
    Ref<Text> txtCoins, txtGems, txtHeart;
};
