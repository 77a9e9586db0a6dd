// The bar above a map or the resort: hearts and the time to the next heart, coins, gems, keys, and cards, which pay
// for jobs in the resort. After a level, coins and gems first show the amounts from before the level and then count
// up.
#pragma once
#include "state/Singleton.h"
#include "ui_fx/AnimatedNumber.h"

class TopBarMap : public MonoSingleton<TopBarMap> {
  public:
    Ref<Node> imgCoins, imgGems, imgKey, imgHeart, imgCard;

    void updateHeart();
    void ReportLostHeart();       // shows a tooltip if closing the game in the middle of a level cost a heart
    void updateCoinGem();         // shows the current amounts at once
    void UpdateCoinsGemEffect();  // counts up or down to the current amounts
    void UpdateKey();             // also updates the stars and the current level
    void UpdateCard();
    void PlayAnimationKey();  // call this when a key has landed on its icon
    void PlayAnimationCard();

    void BuyHeart();    // opens the offer of hearts, unless they are full or unlimited
    void BuyGems();     // opens the shop
    void ShowTutKey();  // explains what keys are for
    void ShowTutCard();

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnStart() override;

  private:
    void Bounce(Ref<Node>& counter);
    Task ShowLostHeartTooltip();

    AnimatedNumber txtCoins, txtGems;
    Ref<Text> txtHeart, txtTimeHeart, TxtKey, textCard, txtStars, txtLevel;
    Ref<Node> infinityHeart;  // replaces the number of hearts while they are unlimited
    Ref<Node> btnAddHeart;    // the plus beside the hearts, hidden while they are full or unlimited
};
