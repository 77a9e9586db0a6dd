#include "shop/ShopAI.h"

#include <string>

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Text.h"
#include "popups/Parts.h"
#include "shop/PackCard.h"
#include "shop/ShopController.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"

REGISTER_COMPONENT(ShopAI);

namespace {
constexpr float RowGap = 12;

// Text keys of the banners on the cards.
constexpr const char *Panful = "IAP21", *BestValue = "IAP22";

// The two gem packs to offer, numbered from 1, with their banners.
struct Suggestion {
    int first, second;
    const char *firstBanner, *secondBanner;
};
// Row N applies if gem pack N is the smallest with enough gems. If both packs are the same, only one card is shown.
constexpr Suggestion Suggestions[]{{1, 3, nullptr, Panful},    {2, 3, nullptr, Panful},
                                   {3, 4, Panful, nullptr},    {4, 5, nullptr, nullptr},
                                   {5, 6, nullptr, BestValue}, {6, 6, BestValue, BestValue}};

// `pack` is 1 for GEMS_PACK1, the first value of PACK_IAP.
void FillCard(Node& card, int pack, const char* bannerTextKey) {
    card.Get<PackCard>()->Show(static_cast<PACK_IAP>(pack - 1));
    Node& bannerNode = *card.Find("banner");
    bannerNode.SetActive(bannerTextKey);
    if (bannerTextKey) bannerNode.GetAll<Text>().front()->SetTextKey(bannerTextKey);
}
}  // namespace

void ShopAI::Offer(int missingGems) { OpenPopup<ShopAI>("gems-short")->CheckShowPack(missingGems); }

void ShopAI::OnShow() {
    AudioManage::PlayClickGem();
    // With ads, the first pack gets a large card ("offer"). Beside it are a small card for the second pack and the
    // button that shows an ad ("side"). Without ads, both packs get large cards ("pair").
    const bool hasAds = ShopController::HasRewardedAds();
    for (const char* part : {"offer", "side"}) ShowPart(*this, part, hasAds);
    ShowPart(*this, "pair", !hasAds);
    // The buttons "button-more" and "more-below" open the shop; the second is for the layout with two large cards.
    // During a level, both are hidden, and CollapseRow also closes the gap that "more-below" leaves.
    ShowPart(*this, "button-more", !IsPlayerInKitchen());
    if (hasAds) ShowPart(*this, "more-below", false);
    else if (IsPlayerInKitchen()) CollapseRow(*this, "more-below", RowGap);
    SetText(*this, "video-gems", "+" + std::to_string(GameSetting.GemsWatchShop));
    CheckShowPack(1);  // until Offer passes the real number of missing gems
}

void ShopAI::CheckShowPack(int missingGems) {
    gemPrice = GameConstan.GetGem() + missingGems;
    // GemsPackSales holds the number of gems in each pack. If no pack has enough, the largest is chosen.
    constexpr int LargestPack = std::size(Suggestions);
    int pack = 1;
    while (pack < LargestPack && GameSetting.GemsPackSales[pack] < missingGems) ++pack;
    const Suggestion& suggestion = Suggestions[static_cast<size_t>(pack - 1)];
    const bool hasTwoLargeCards = !ShopController::HasRewardedAds();
    const char* secondCard = hasTwoLargeCards ? "offer-2" : "small-offer";
    FillCard(Part(*this, hasTwoLargeCards ? "offer-1" : "offer"), suggestion.first, suggestion.firstBanner);
    FillCard(Part(*this, secondCard), suggestion.second, suggestion.secondBanner);
    ShowPart(*this, secondCard, suggestion.first != suggestion.second);
}

void ShopAI::ClickMoreOffer() {
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    HidePopup();
    ShopController::Open(TAB_IAP::GEM)->MoreIAP();
}

void ShopAI::OnUncovered() {
    if (GameConstan.GetGem() >= gemPrice) HidePopup();
}

void ShopAI::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("ClickMoreOffer", &ShopAI::ClickMoreOffer);
}
