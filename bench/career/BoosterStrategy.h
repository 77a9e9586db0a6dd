// Decides which boosters the player uses in one attempt at a level. Impatient guests get cupcakes. After losing the
// level twice, the player uses all other boosters too, and buys missing ones with gems.
#pragma once

class RescueOffer;

class BoosterStrategy {
  public:
    explicit BoosterStrategy(int attemptNumber) : attempt(attemptNumber) {}

    void ChooseBeforeLevel() const;  // when the level's goal and rule are known
    void UseDuringLevel();           // between two taps
    bool Accept(RescueOffer& offer);

  private:
    bool IsDesperate() const { return attempt > 2; }
    bool EnsureOwned(int booster) const;  // buys one if the player has none; false if that is impossible

    int attempt, smilesUsed = 0;
    bool hasUsedSpeed = false, wasRescued = false;
};
