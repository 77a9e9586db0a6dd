#include "popups/GoalTiles.h"

#include <string>

#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/TimeText.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"

void FillGoalTiles(const GoalTiles& tiles) {
    bool isTimed = IsTimed();
    tiles.lengthPicture.SetPicture(isTimed ? "screens/parts/goal-time" : "screens/parts/goal-guests");
    tiles.length.SetText(isTimed ? MinutesAndSeconds(GameSetting.SecondsLeft())
                                 : std::to_string(GameSetting.CUS_NUM));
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
    Node &lengthTile = *tiles.lengthPicture.node().Parent(), &goalTile = *tiles.goalPicture.node().Parent(),
         &ruleTile = *tiles.rulePicture.node().Parent();
    ruleTile.SetActive(rule);
    // From left to right, the tiles show the length, the goal and the rule. Without a rule, the length and the goal
    // are centred.
    const float scale = rule ? 1 : tiles.scaleWithoutRule;
    // The distance between tiles at full size. An earlier call may have scaled them.
    const float spacing = (goalTile.position.x - lengthTile.position.x) / lengthTile.scale.x;
    lengthTile.scale = goalTile.scale = {scale, scale};
    goalTile.position.x = ruleTile.position.x - spacing + (rule ? 0 : spacing * scale / 2);
    lengthTile.position.x = goalTile.position.x - spacing * scale;
}
