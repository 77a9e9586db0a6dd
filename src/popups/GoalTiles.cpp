#include "popups/GoalTiles.h"

#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/TimeText.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"

void ShowGoalTiles(const GoalTiles& tiles) {
    bool isTimed = IsTimed();
    tiles.lengthPicture.SetPicture(isTimed ? "screens/parts/goal-time" : "screens/parts/goal-guests");
    tiles.length.SetText(isTimed ? MinutesAndSeconds(GameSetting.CUS_NUM) : std::to_string(GameSetting.CUS_NUM));
    tiles.lengthTitle.SetTextKey(isTimed ? "TargetMode2" : "TargetMode1");
    if (auto* goal = Goal()) {
        tiles.goalPicture.SetPicture(goal->picture);
        tiles.goal.SetText(OnGetGoalDescription(goal->type, GameSetting.GOAL));
    }
    const RuleKind* rule = Rule();
    if (rule) {
        tiles.rulePicture.SetPicture(rule->picture);
        tiles.rule.SetText(OnGetGoalDescription(rule->type));
    }
    Node &first = *tiles.lengthPicture.node().Parent(), &second = *tiles.goalPicture.node().Parent(),
         &third = *tiles.rulePicture.node().Parent();
    third.SetActive(rule);
    const float scale = rule ? 1 : tiles.scaleOfTwo;
    const float spacing = (second.position.x - first.position.x) / first.scale.x;
    first.scale = second.scale = {scale, scale};
    second.position.x = third.position.x - spacing + (rule ? 0 : spacing * scale / 2);
    first.position.x = second.position.x - spacing * scale;
}
