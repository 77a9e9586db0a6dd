// The part of GameWin that animates the screen (characters jump in, stars land, rewards count up) and
// arranges its tiles and buttons.
#include <algorithm>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "kitchen/Dishes.h"
#include "level_ui/GameWin.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/widgets/Text.h"
#include "popups/Parts.h"
#include "state/GameSetting.h"
#include "state/GameSupportUI.h"

// The picture of the dish that the chef holds: of all dishes ordered in this level, the one with the highest id.
static Picture DishForChef() {
    int dish = 0;
    for (auto& [row, order] : GameSetting._infoCusLevel)
        dish = std::max({dish, order.IDFood1, order.IDFood2, order.IDFood3});
    return dish ? Picture::TryFind(WholeDishPicture(GameSetting.IDRestaurant, dish)) : Picture();
}

// The chef and the two guests jump in from below, while rays of light fade in behind them.
void GameWin::AnimateFiguresIn() {
    // "held-far" is what the chef holds in the hand farther from the viewer.
    if (Picture dish = DishForChef()) Part(*this, "chef").Get<Skeleton>()->SwapPicture("held-far", dish);
    float delay = 0.15f;
    for (const char* name : {"chef", "guest-1", "guest-2"}) JumpIn(Part(*this, name), delay += 0.1f);
    Node& rays = Part(*this, "rays");
    FadeIn(rays, 0.6f);
    Animate(rays).TurnBy(-360).Over(45).Ease(Ease::Linear).Loop(Forever).RealTime();
}

// Shows a tile for each kind of reward that was won. Together, the tiles always fill the width of four. If
// there are only one or two, they are wide enough for the number to be beside its picture.
void GameWin::ArrangeTiles() {
    const Node &first = Part(*this, "coins-tile"), &second = Part(*this, "gems-tile");
    float step = second.position.x - first.position.x, gap = step - first.size.x,
          left = first.position.x - first.size.x / 2;
    std::vector<Node*> tiles;
    // Bonus3Star: the gems for this win, whichever star it brought. Of a key and a card, only the card is shown.
    for (auto [name, isWon] : {std::pair{"coins-tile", true},
                               {"gems-tile", GameSetting.Bonus3Star > 0},
                               {"key-tile", GameSetting.isShowKey && !GameSetting.isShowCard},
                               {"card-tile", GameSetting.isShowCard}}) {
        ShowPart(*this, name, isWon);
        if (isWon) tiles.push_back(&Part(*this, name));
    }
    const float width = 4 * step / static_cast<float>(tiles.size());
    for (Node* tile : tiles) {
        tile->size.x = width - gap;
        tile->position.x = left + tile->size.x / 2;
        left += width;
        if (tiles.size() > 2) continue;
        Node &picture = tile->Child(0), &number = tile->Child(1);
        const Rect bounds = picture.Bounds();
        picture.scale = picture.scale * std::min(1.25f, 124 / (bounds.size.x * picture.scale.x));
        picture.position = Vec2{-58, 0} - bounds.Centre() * picture.scale.x;
        number.scale = number.scale * 1.25f;
        number.position = {64, 0};
    }
    ArrangeBonusLines(tiles);
}

// The bonus lines show how many coins came from combos and decorations. Hides a line if there were none. A single
// line is centred; without any, the tiles move down to the middle of the panel.
void GameWin::ArrangeBonusLines(const std::vector<Node*>& tiles) {
    Node &combo = Part(*this, "combo-line"), &decoration = Part(*this, "deco-line");
    combo.SetActive(GameSetting.Coins_Combo > 0);
    decoration.SetActive(GameSetting.Coins_DecoBonus > 0);
    if (combo.IsSelfActive() != decoration.IsSelfActive()) combo.position.x = decoration.position.x = 0;
    if (!combo.IsSelfActive() && !decoration.IsSelfActive())
        for (Node* tile : tiles) tile->position.y -= 34;
}

// Each button also takes the space of hidden ones to its left, so the right edge of the continue button never moves.
// Called again when a button disappears.
void GameWin::ArrangeButtons() {
    constexpr float LabelScale = 1.2f;
    std::optional<float> gapStart;
    for (const char* name : {"button-double-coins", "button-upgrade", "button-continue"}) {
        Node& button = Part(*this, name);
        const float left = button.position.x - button.size.x / 2;
        if (!button.IsSelfActive()) {
            gapStart = std::min(left, gapStart.value_or(left));
            continue;
        }
        const float extra = left - std::exchange(gapStart, {}).value_or(left);
        if (extra <= 0) continue;
        button.size.x += extra;
        button.position.x -= extra / 2;
        Node& label = button.GetAll<Text>().front()->node();
        label.scale = {LabelScale, LabelScale};
        label.size.x += extra / LabelScale;
    }
}

void GameWin::LandStar(int number) {
    Node& star = Part(*this, "star-" + std::to_string(number));
    Vec2 scale = star.scale;
    star.SetActive(true);
    star.scale = scale * 1.8f;
    star.opacity = 0;
    Animate(star).ScaleTo(scale).Over(0.25f).Ease(Ease::InQuad).RealTime().Then([&star, this] {
        Burst("glint", node(), star.CanvasPosition());
    });
    Animate(star).FadeAllTo(1).Over(0.1f).RealTime();
}

Task GameWin::LandStars() {
    co_await RealSeconds(GameSupportUI::timeStart);  // the panel is still growing; a star that lands now is missed
    for (int star = 1; star <= GameSetting.RankLevel; ++star) {
        co_await RealSeconds(0.25f);
        LandStar(star);
    }
    co_await RealSeconds(0.3f);
    for (float side : {-260.0f, 260.0f}) Burst("confetti", node(), {side, 200}).node().scale = {1.6f, 1.6f};
}

void GameWin::AnimateNumber(const char* label, const char* prefix, int first, int last) {
    GameSupportUI::OnPlayCountEffect(first, last, CountSeconds, *Part(*this, label).Get<Text>(), prefix);
}

// The coins of "win-coins" include those for combos and decorations, whose own numbers count up afterwards.
Task GameWin::CountUpRewards() {
    co_await RealSeconds(0.5f);
    AnimateNumber("win-gems", "+", 0, GameSetting.Bonus3Star);
    co_await RealSeconds(CountSeconds);
    AnimateNumber("win-coins", "", 0, rewards.coins);
    co_await RealSeconds(CountSeconds);
    rewards.Grant();
    AnimateNumber("win-combo", "", 0, GameSetting.Coins_Combo);
    co_await RealSeconds(CountSeconds);
    AnimateNumber("win-decoration", "", 0, GameSetting.Coins_DecoBonus);
}
