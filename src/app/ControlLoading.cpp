#include "app/ControlLoading.h"

#include "platform/base/Random.h"
#include "platform/widgets/Text.h"
#include "state/GameData.h"
#include "state/GameSetting.h"

REGISTER_COMPONENT(ControlLoading);

namespace {
constexpr int Tips = 17;         // Tip1 to Tip17
constexpr int UpgradesOpen = 5;  // levels of the first world
constexpr int FirstLock = 10;

// The level of the first world from which on a tip is of use; 0: its table was not read yet.
int OpensAt(int tip) {
    switch (tip) {
        case 4: return GameSetting.LevBossterNofire;
        case 5: return GameSetting.LevBossterPrice;
        case 6: return GameSetting.UnlockBoostSpeed;
        case 10: return UpgradesOpen;
        case 11: return GameSetting._openCupcake;
        case 12: return FirstLock;
        default: return 1;
    }
}

bool IsOfUse(int tip) {
    int level = GameSetting.IDWorldMap > 1 ? 70 : GameData.OnGetLevel(), opens = OpensAt(tip);
    return opens > 0 && level >= opens;
}
}  // namespace

void ControlLoading::OnEnable() {
    std::vector<int> tips;
    for (int tip = 1; tip <= Tips; ++tip)
        if (IsOfUse(tip)) tips.push_back(tip);
    if (auto* text = Get<Text>()) text->SayTerm("Tip" + std::to_string(Chance().Pick(tips)));
}
