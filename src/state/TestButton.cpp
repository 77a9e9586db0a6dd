#include "state/TestButton.h"

#include "platform/store/KeyValueStore.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"

void UsingTestButton(int level) {
    if (!GameSetting.isUnlockAll) return;
    struct Mark {
        int from;
        const char *key, *text;
    };
    constexpr Mark marks[] = {{40, "IsFinish1", "Ok"},
                              {40, "IsFinish2", "Ok"},
                              {40, "IsFinish3", "Ok"},
                              {6, "TutorialUpgrade", "OK"}};
    struct Gift {
        int from;
        const char* key;
        int count;
    };
    const Gift gifts[] = {{GameSetting.LevBossterNofire, "BossterNofire", GameData.DEFAULT_BOOST_QUANTITY},
                          {GameSetting.LevBossterTimer, "BossterTimer", GameData.DEFAULT_BOOST_QUANTITY},
                          {GameSetting.LevBossterPrice, "BossterPrice", GameData.DEFAULT_BOOST_QUANTITY},
                          {42, "Congratulation", 1}};
    Store().Batch([&] {
        for (auto& [from, key, text] : marks)
            if (level >= from && !Store().HasKey(key)) UserDataUtils::SetString(key, text);
        for (auto& [from, key, count] : gifts)
            if (level >= from && !Store().HasKey(key)) UserDataUtils::SetInt(key, count);
    });
}
