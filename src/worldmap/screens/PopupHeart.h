// Offers one more heart for gems or a video ad when the player has fewer than five. After a video, the next
// one is available some minutes later. A player with all five hearts can get neither.
#pragma once
#include "popups/UIPopup.h"

class Button;
class Image;
class Text;

class PopupHeart : public UIPopup {
  public:
    void BuyHeartForGems();
    void WatchAdsHeart();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void Refresh();
    void GiveHeart();

    Ref<Button> btnWatch, btnBuy;
    Ref<Text> txtTime, txtPriceHeart, txtNext;
    Ref<Node> video;
    std::vector<Ref<Image>> hearts;
};
