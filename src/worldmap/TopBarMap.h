// The bar over a map: hearts and when the next one comes, coins, gems, keys and cards. What flies to it lands on its
// pictures. Coins and gems start from what the player had before the last level and run up.
#pragma once
#include "state/Singleton.h"
#include "ui_fx/CountedNumber.h"

class TopBarMap : public MonoSingleton<TopBarMap> {
  public:
    Ref<Node> imgCoins, imgGems, imgKey, imgHeart, imgCard;

    void updateHeart();
    void TellOfLostHeart();       // to who closed the game in the middle of a level
    void updateCoinGem();         // at once
    void UpdateCoinsGemEffect();  // runs to what the player has now
    void UpdateKey();
    void UpdateCard();
    void PlayAnimationKey();  // one has landed
    void PlayAnimationCard();

    void BuyHeart();
    void BuyGems();
    void ShowTutKey();
    void ShowTutCard();

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnStart() override;

  private:
    void Spring(Ref<Node>& counter);
    Task PointAtHearts();

    CountedNumber txtCoins, txtGems;
    Ref<Text> txtHeart, txtTimeHeart, TxtKey, textCard, txtStars, txtLevel;
    Ref<Node> infinityHeart;
};
