#include "level_ui/InfoGamePlay.h"

#include <algorithm>
#include <utility>

#include "app/AudioManage.h"
#include "level/GameManage.h"
#include "platform/device/Device.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Input.h"
#include "popups/Parts.h"
#include "state/LevelRules.h"

REGISTER_COMPONENT(InfoGamePlay);

namespace {
constexpr float TooltipDrop = 78, MinDistanceToEdge = 170;  // both from the tooltip's centre
constexpr float ReachedSeconds = 6;  // a slow reader needs them for ten words while cooking

// The numbers that the scene passes to Show; they start at 2. Topics has the same order.
enum TopicNumber { TimeOrGuests = 2, GoalTopic, RuleTopic, DoubleCoins, NoBurning };

struct Topic {
    const char *icon, *textKey;  // no text key: the text depends on the level
};
constexpr Topic Topics[]{{"guests", nullptr},
                         {"goal", nullptr},
                         {"rule", nullptr},
                         {"double-coins", "InfoX2"},
                         {"no-fire", "InfoNoBurn"}};

std::string ReachedText() {
    if (const RuleKind* rule = Rule())
        return Translate("InfoReachedRule", {OnGetGoalDescription(rule->type)});
    return Translate(IsTimed() ? "InfoReached" : "InfoReachedGuests");
}

std::string TopicText(int topic) {
    if (const char* textKey = Topics[topic - TimeOrGuests].textKey) return Translate(textKey);
    if (topic == TimeOrGuests) return Translate(IsTimed() ? "TargetMode2" : "TargetMode1");
    if (topic == GoalTopic && IsGoalReached()) return ReachedText();
    if (topic == GoalTopic) return Goal() ? Translate(Goal()->infoTextKey) : "";
    return Rule() ? OnGetGoalDescription(Rule()->type) : "";
}
}  // namespace

void InfoGamePlay::Show(int topic) {
    if ((isOpen && isOpenedByPlayer) || topic < TimeOrGuests || topic > NoBurning) return;
    AudioManage::PlayButtonNormalClick();
    ShowTooltip(Part(*this, Topics[topic - TimeOrGuests].icon), TopicText(topic));
}

// Places the tooltip over the goal's icon and count. Elsewhere it might hide the rule, a booster, the guests' orders
// or the sign "Closing time!".
void InfoGamePlay::ShowGoalReached() {
    OpenAt(Part(*this, "goal").CanvasPosition() + Vec2{-10, -1}, ReachedText(), ReachedSeconds);
    isOpenedByPlayer = false;  // so that the next touch doesn't close it
}

void InfoGamePlay::ShowTooltip(const Node& icon, const std::string& text) {
    const Vec2 position = icon.CanvasPosition();
    const float maxX = TheDevice().canvasSize.x / 2 - MinDistanceToEdge;
    OpenAt({std::clamp(position.x, -maxX, maxX), position.y - TooltipDrop}, text, 1.5f);
}

void InfoGamePlay::OpenAt(Vec2 position, const std::string& text, float seconds) {
    if (text.empty()) return;
    isOpen = isOpenedByPlayer = true;
    hasOpeningTouchEnded = false;
    bubble->SetActive(true);
    bubble->SetCanvasPosition(position);
    SetText(*this, "info-text", text);
    StopTweens(*bubble);
    bubble->scale = {0.6f, 0.6f};
    Animate(*bubble).ScaleTo(1).Over(0.25f).Ease(Ease::OutBack).RealTime();
    Cancel("Close");
    After(seconds, "Close", [this] { Close(); });
}

void InfoGamePlay::Close() {
    Cancel("Close");
    if (!std::exchange(isOpen, false)) return;
    Animate(*bubble).ScaleTo(0).Over(0.12f).RealTime().Then([this] { bubble->SetActive(false); });
}

void InfoGamePlay::OnUpdate() {
    if (!isOpen) return;
    if (!isOpenedByPlayer) {
        auto level = GameManage::Instance();
        if (!level || level->IsOver() || !IsGoalReached()) Close();
        return;
    }
    if (!TheInput().IsDown()) hasOpeningTouchEnded = true;
    else if (hasOpeningTouchEnded) Close();
}

void InfoGamePlay::Fields(FieldList& f) {
    f("bubble", bubble);
    f.Action("Show", &InfoGamePlay::Show);
}
