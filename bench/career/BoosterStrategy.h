// Decides which boosters the player uses in one attempt at a level. Impatient guests get cupcakes. After losing the
// level twice, the player uses all other boosters too, and buys missing ones with gems.
#pragma once

class RescueOffer;

class BoosterStrategy {
  public:
    explicit BoosterStrategy(int attemptNumber) : attempt(attemptNumber) {}

    void ChooseBeforeLevel() const;  // needs the level's goal and rule in GameSetting
    void UseDuringLevel();           // called between two taps
    bool Accept(RescueOffer& offer);  // continues a lost level with a booster; false if the player gives up instead

  private:
    bool IsDesperate() const { return attempt > 2; }
    bool EnsureOwned(int booster) const;  // buys one if the player has none; false if that is impossible

    int attempt, smilesUsed = 0;        // a Warm Smile refills the patience of all guests
    bool hasUsedSpeedBoosters = false;  // Speedy Shoes and Quick Flame
    bool wasRescued = false;
};
