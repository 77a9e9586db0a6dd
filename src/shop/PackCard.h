// A card that sells a pack. Cards have different layouts: this class fills the parts that it finds by name and
// hides those that the pack doesn't need. The part "buy" becomes the button.
#pragma once
#include <string>
#include <utility>
#include <vector>

#include "platform/scene/Component.h"
#include "shop/Products.h"

class PackCard : public Component {
  public:
    PACK_IAP pack = PACK_IAP::GEMS_PACK1;  // from the scene file, or set by Show()

    void Show(PACK_IAP newPack);

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void Fill();
    void ShowAmounts(const Reward& reward);
    void UpdateSale();
    void SetTextIfPresent(std::string_view part, const std::string& text, bool isShown = true);

    std::vector<std::pair<Node*, float>> amountTiles;  // for coins and gems, each with its x while both are shown
    float buttonX = 0;  // x of the part "buy" while the old price is shown beside it
};
