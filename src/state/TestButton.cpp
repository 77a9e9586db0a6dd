#include "state/TestButton.h"

#include "platform/storage/KeyValueStore.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"

void UsingTestButton(int level) {
    if (!GameSetting.isUnlockAll) return;  // set by the button that unlocks levels on test devices
    struct StoredText {
        int fromLevel;
        const char *key, *text;
    };
    // These keys mark tutorials as completed. "IsFinish1" to "IsFinish3" are for the tutorials about level rules.
    constexpr StoredText texts[] = {{40, "IsFinish1", "Ok"},
                                    {40, "IsFinish2", "Ok"},
                                    {40, "IsFinish3", "Ok"},
                                    {6, UpgradeTutorialKey, "OK"}};
    struct StoredNumber {
        int fromLevel;
        const char* key;
        int number;
    };
    // GameSetting.LevBosster... are the levels that unlock these boosters.
    const StoredNumber numbers[] = {
        {GameSetting.LevBossterNofire, "BossterNofire", GameData.DEFAULT_BOOST_QUANTITY},
        {GameSetting.LevBossterTimer, "BossterTimer", GameData.DEFAULT_BOOST_QUANTITY},
        {GameSetting.LevBossterPrice, "BossterPrice", GameData.DEFAULT_BOOST_QUANTITY},
        {42, "Congratulation", 1}};  // never read by the game
    Storage().Batch([&] {
        for (auto& [fromLevel, key, text] : texts)
            if (level >= fromLevel && !Storage().HasKey(key)) UserDataUtils::SetString(key, text);
        for (auto& [fromLevel, key, number] : numbers)
            if (level >= fromLevel && !Storage().HasKey(key)) UserDataUtils::SetInt(key, number);
    });
}
