#include "app/ControlLoading.h"

#include <string>
#include <vector>

#include "platform/base/Random.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Text.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "state/LevelRules.h"
#include "state/Restaurants.h"
#include "state/StoredKeys.h"

REGISTER_COMPONENT(ControlLoading);

namespace {
constexpr int TipCount = 24;  // the text keys are Tip1 to Tip24

// Returns the level of the first world at which a tip becomes useful; 0 if it can't be shown yet, for example
// because the table with that level hasn't been read.
int FirstUsefulLevel(int tip) {
    switch (tip) {
        case 4: return GameSetting.LevBossterNofire;  // the booster that keeps food from burning
        case 5: return GameSetting.LevBossterPrice;   // the booster for double coins
        case 6: return GameSetting.UnlockBoostSpeed;  // the booster that makes the chef faster
        case 10: return UpgradesUnlockLevel;
        case 11: return GameSetting._openCupcake;  // cupcakes, which calm impatient guests
        case 12: return Restaurants[0].lastLevel;  // keys: after this level, the first gate needs some
        case 23:  // Walter and Olive are introduced by the story that leads to the resort
        case 24: return Storage().HasKey(ResortTutorialKey) ? 1 : 0;
        default: return 1;
    }
}

// In the level that is loading, following the tip could break the rule.
bool IsAgainstTheRule(int tip) {
    constexpr int CookAhead = 3, ThrowBurntFoodAway = 7;
    return (tip == CookAhead && HasRule(LEVEL_TYPE::NO_BURN)) ||
           (tip == ThrowBurntFoodAway && HasRule(LEVEL_TYPE::NO_RECYLE));
}

bool IsUseful(int tip) {
    int level = FirstUsefulLevel(tip);
    return level > 0 && !IsAgainstTheRule(tip) && (GameSetting.IDWorldMap > 1 || GameData.OnGetLevel() >= level);
}
}  // namespace

// Shows a random tip, but not the same one twice in a row.
void ControlLoading::OnEnable() {
    std::vector<int> tips;
    for (int tip = 1; tip <= TipCount; ++tip)
        if (IsUseful(tip)) tips.push_back(tip);
    static int lastTip = 0;
    if (tips.size() > 1) std::erase(tips, lastTip);
    lastTip = TheRandom().Pick(tips);
    if (auto* text = Get<Text>()) text->SetTextKey("Tip" + std::to_string(lastTip));
}
