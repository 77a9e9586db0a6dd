// Celebrates the next restaurant: its lock drops, its colours appear and the reward is shown. Claiming the
// reward also opens the restaurant, in the same write, so neither can be lost.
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
    Task AnimateOpening();
    Task Claim();

    int IDRes = 0;
    RestaurantReward reward;
    PendingRewards pending;
    bool isClaimed = false;
    Ref<Image> imgRes;
    Ref<Node> lock, btnClaim;
    Ref<Text> txtCoins, txtGems, txtHeart;
};
