// Offers one more heart for gems or for watching an ad. After an ad, the next one is available some minutes
// later. A player who already has five hearts can get neither.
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
