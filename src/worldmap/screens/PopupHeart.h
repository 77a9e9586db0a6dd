// No heart left, or fewer than five: one more for gems, or for a video that then rests for some minutes. Neither is sold to
// somebody who has all five.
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
