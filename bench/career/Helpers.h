// The boosters of one attempt. Impatient guests get cupcakes. After losing the level twice, the player uses all other boosters
// too, and buys missing ones with gems.
#pragma once

class RescueOffer;

class Helpers {
  public:
    explicit Helpers(int attempt) : times(attempt) {}

    void Choose() const;  // before the level, when its goal and rule are known
    void Use();           // between two taps
    bool Accept(RescueOffer& offer);

  private:
    bool IsDesperate() const { return times > 2; }
    bool Take(int number) const;

    int times, smiles = 0;
    bool hurried = false, rescued = false;
};
