// The bar above a map: hearts and the time to the next one, coins, gems, keys and cards. Rewards fly to its
// icons. Coins and gems start at the amounts from before the last level and count up.
#pragma once
#include "state/Singleton.h"
#include "ui_fx/AnimatedNumber.h"

class TopBarMap : public MonoSingleton<TopBarMap> {
  public:
    Ref<Node> imgCoins, imgGems, imgKey, imgHeart, imgCard;

    void updateHeart();
    void ReportLostHeart();       // to a player who closed the game in the middle of a level
    void updateCoinGem();         // shows the current amounts at once
    void UpdateCoinsGemEffect();  // counts up or down to the current amounts
    void UpdateKey();
    void UpdateCard();
    void PlayAnimationKey();  // a key has landed
    void PlayAnimationCard();

    void BuyHeart();
    void BuyGems();
    void ShowTutKey();
    void ShowTutCard();

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnStart() override;

  private:
    void Bounce(Ref<Node>& counter);
    Task PointAtHearts();

    AnimatedNumber txtCoins, txtGems;
    Ref<Text> txtHeart, txtTimeHeart, TxtKey, textCard, txtStars, txtLevel;
    Ref<Node> infinityHeart;
};
