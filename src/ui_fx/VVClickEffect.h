// Every tap sparkles, wherever it goes, in every scene, also while the level stands still.
#pragma once
#include "state/Singleton.h"

class VVClickEffect : public Singleton<VVClickEffect> {
  public:
    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    std::string effect = "tap";
};
