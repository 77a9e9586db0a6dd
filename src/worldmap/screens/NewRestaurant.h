// Celebrates a new restaurant: its lock drops, its colours appear and the reward is shown. Claiming the reward also
// opens the restaurant on the map. The reward and the opening are stored in one write, so that neither can happen
// without the other.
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
    void ShowRestaurant(int id);
    Task AnimateUnlocking();
    Task GrantRewardAndClose();  // first, the reward flies to the wallet

    int IDRes = 0;  // the restaurant
    RestaurantReward reward;
    PendingRewards pendingReward;  // claimed, but still flying to the wallet
    bool isClaimed = false;
    Ref<Image> imgRes;
    Ref<Node> lock, btnClaim;
    Ref<Text> txtCoins, txtGems, txtHeart;
};
