// Offers one more heart for gems or for watching an ad. After an ad, the player has to wait some minutes for
// the next one. Both buttons are disabled while the player has the maximum number of hearts.
#pragma once
#include <vector>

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

    Ref<Button> btnWatch, btnBuy;
    Ref<Text> txtTime;  // on the ad button: its label, or the time until the next ad
    Ref<Text> txtNext;  // the time until the next free heart
    Ref<Text> txtPriceHeart;
    Ref<Node> video;                 // the icon on the ad button; hidden until the next ad is available
    std::vector<Ref<Image>> hearts;  // one picture for each heart that the player can have
};
