#include "level_ui/GameWin.h"

#include "app/AudioManage.h"
#include "app/MyFirebaseTracking.h"
#include "level/UIGamePlayHandle.h"
#include "level_ui/LevelResult.h"
#include "level_ui/WinRecord.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/peers/Friends.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/store/KeyValueStore.h"
#include "platform/text/Language.h"
#include "platform/widgets/Text.h"
#include "social/HighScores.h"
#include "state/Advertising.h"
#include "state/FilmsToday.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/GameSupportUI.h"
#include "state/LevelRules.h"
#include "state/Outside.h"
#include "state/UserDataUtils.h"
#include "ui_fx/Note.h"
#include "ui_fx/Parts.h"
#include "upgrades/Offers.h"

REGISTER_COMPONENT(GameWin);

namespace {
constexpr float CountTakes = 0.2f;

std::string RestaurantName() { return "REST_" + std::to_string(GameSetting.IDRestaurant); }
}

void GameWin::OnShow() {
    AudioManage::PlayAllAudio();
    AudioManage::MuteMusic();
    AudioManage::PlayGameWin();
    AudioManage::PlayFanfare(GameSetting.RankLevel);
    StorePrizes();
    MyFirebaseTracking::SetLastLevelWin();
    MyFirebaseTracking::TrackLevelGamewin(coins - GameSetting.Coins_Combo, GameSetting.Coins_Combo, 0);

    SayTerm(*this, "title", "WinTitle", {LevelName()});
    for (const char* number : {"win-coins", "win-gems", "win-combo", "win-decoration"})
        Say(*this, number, "");
    ArrangeTiles();
    ShowLuckyBox();
    ShowPart(*this, "button-upgrade", HasUpgrades(GameSetting.IDRestaurant, GameSetting.Num_Levels));
    ArrangeButtons();
    for (int star : {1, 2, 3}) ShowPart(*this, "star-" + std::to_string(star), false);
    BringFriends();
    // The best chefs stand in place of the two guests, where the game knows friends.
    Part(*this, "score-list").Get<HighScores>()->Begin();
    for (const char* guest : {"guest-1", "guest-2"}) ShowPart(*this, guest, !TheFriends());
    Run(LandStars());
    Run(CountUp());
}

void GameWin::ResetFB() { Part(*this, "score-list").Get<HighScores>()->Refresh(); }

// They jump in from below, the light comes up behind them.
void GameWin::BringFriends() {
    float after = 0.15f;
    for (const char* friendly : {"chef", "guest-1", "guest-2"}) {
        Node& figure = Part(*this, friendly);
        Vec2 place = figure.at;
        figure.at.y -= 420;
        Animate(figure).MoveTo(place).Over(0.45f).Delay(after += 0.1f).Ease(Ease::OutBack).RealTime();
    }
    Node& rays = Part(*this, "rays");
    float light = std::exchange(rays.opacity, 0.0f);
    Animate(rays).FadeAllTo(light).Over(0.6f).RealTime();
    Animate(rays).TurnBy(-360).Over(45).Ease(Ease::Linear).Loop(Forever).RealTime();
}

// Progress and prizes are safe before anything moves.
void GameWin::StorePrizes() {
    coins = GameSetting.Current_Coins = LevelCoins(GameSetting, true);
    Store().Batch([this] {
        RecordWin();
        owedGems.Owe({.gems = GameSetting.Bonus3Star, .reason = "BONUS_GAMEWIN"});
        owedCoins.Owe({.coins = coins, .reason = "ADD_COIN_WIN", .desc = RestaurantName()});
    });
}

// Only what there is has a tile; they share the room of four. In a wide one the number stands beside its picture.
void GameWin::ArrangeTiles() {
    const Node &first = Part(*this, "coins-tile"), &second = Part(*this, "gems-tile");
    float step = second.at.x - first.at.x, gap = step - first.size.x, left = first.at.x - first.size.x / 2;
    std::vector<Node*> tiles;
    for (auto [name, given] : {std::pair{"coins-tile", true},
                               {"gems-tile", GameSetting.Bonus3Star > 0},
                               {"key-tile", GameSetting.IndexRankKey == GameSetting.RankLevel},
                               {"card-tile", GameSetting.IndexRankCard == GameSetting.RankLevel}}) {
        ShowPart(*this, name, given);
        if (given) tiles.push_back(&Part(*this, name));
    }
    const float width = 4 * step / static_cast<float>(tiles.size());
    for (Node* tile : tiles) {
        tile->size.x = width - gap;
        tile->at.x = left + tile->size.x / 2;
        left += width;
        if (tiles.size() > 2) continue;
        Node &picture = tile->Child(0), &number = tile->Child(1);
        const Rect drawn = picture.Bounds();
        picture.scale = picture.scale * std::min(1.25f, 124 / (drawn.size.x * picture.scale.x));
        picture.at = Vec2{-58, 0} - drawn.Centre() * picture.scale.x;
        number.scale = number.scale * 1.25f;
        number.at = {64, 0};
    }
    bool decoration = GameSetting.Coins_DecoBonus >= 1;
    ShowPart(*this, "deco-line", decoration);
    if (decoration) return;
    Node& combo = Part(*this, "combo-line");
    combo.at.x = 0;
}

// Those that are there stand in the middle, the way on at the right: it lies under the finger that tapped it after the last
// level. One may leave while the player looks.
void GameWin::ArrangeButtons() {
    constexpr float Gap = 26;
    std::vector<Node*> shown;
    float width = -Gap;
    for (const char* name : {"button-double-coins", "button-upgrade", "button-continue"})
        if (Node& button = Part(*this, name); button.IsSwitchedOn())
            shown.push_back(&button), width += button.size.x + Gap;
    float left = width / -2;
    for (Node* button : shown) {
        const float x = left + button->size.x / 2;
        if (HasArrived()) Animate(*button).MoveToX(x).Over(0.3f).RealTime();
        else button->at.x = x;
        left += button->size.x + Gap;
    }
}

void GameWin::LandStar(int number) {
    Node& star = Part(*this, "star-" + std::to_string(number));
    Vec2 landed = star.scale;
    star.SetActive(true);
    star.scale = landed * 1.8f;
    star.opacity = 0;
    Animate(star).ScaleTo(landed).Over(0.25f).Ease(Ease::InQuad).RealTime().Then([&star, this] {
        Burst("glint", node(), star.PlaceOnCanvas());
    });
    Animate(star).FadeAllTo(1).Over(0.1f).RealTime();
}

Task GameWin::LandStars() {
    for (int star = 1; star <= GameSetting.RankLevel; ++star) {
        co_await RealSeconds(0.25f);
        LandStar(star);
    }
    co_await RealSeconds(0.3f);
    Burst("confetti", node(), {-260, 300});
    Burst("confetti", node(), {260, 300});
}

void GameWin::Count(const char* part, const char* sign, int first, int last) {
    GameSupportUI::OnPlayCountEffect(first, last, CountTakes, *Part(*this, part).Get<Text>(), sign);
}

Task GameWin::CountUp() {
    co_await RealSeconds(0.5f);
    Count("win-gems", "+", 0, GameSetting.Bonus3Star);
    co_await RealSeconds(CountTakes);
    owedGems.Pay();
    Count("win-coins", "", 0, coins);
    co_await RealSeconds(CountTakes);
    owedCoins.Pay();
    Count("win-combo", "+", 0, GameSetting.Coins_Combo);
    co_await RealSeconds(CountTakes);
    Count("win-decoration", "+", 0, GameSetting.Coins_DecoBonus);
}

// ---- Double coins ----

void GameWin::ShowLuckyBox() {
    int left = DoubledWins::Left();
    bool offered = CheckTypeLevel() && !isReward && left > 0 && coins > 0;
    ShowPart(*this, "button-double-coins", offered && bool{Outside.ShowRewardedVideo});
    Say(*this, "doubles-left", left);
}

void GameWin::WatchVideo() {
    if (IsClosing() || isReward) return;
    if (!Outside.HasInternet()) return Outside.ShowNoInternet();
    AudioManage::PlayButtonClick();
    Outside.ShowRewardedVideo("GameWin", [self = Ref<GameWin>(this), more = coins](bool seen) {
        if (!seen || (self && self->isReward)) return;
        OwedPrizes owed = OweDouble(more);  // paid at once if this screen has gone
        if (self) self->owedDouble = std::move(owed), self->Run(self->DoubleCoins());
    });
}

OwedPrizes GameWin::OweDouble(int coins) {
    OwedPrizes owed;
    Store().Batch([&] {
        MyFirebaseTracking::CoundAds();
        DoubledWins::Count();
        owed.Owe({.coins = coins, .reason = "ADD_COIN_WIN", .desc = RestaurantName(), .detail = "Double_coin"});
    });
    Outside.LogAppEvent("Watch_ads_level_complete", 1);
    return owed;
}

// A coin with their number comes up and flies to the total.
Task GameWin::DoubleCoins() {
    isReward = true;
    ShowLuckyBox();
    ArrangeButtons();
    const Node& total = Part(*this, "coins-tile");
    Node& token = TheStage().Spawn("coin-token", node());
    token.SetPlaceOnCanvas({0, 0});
    token.Find("number")->Get<Text>()->Say(std::to_string(coins));
    Animate(token).ScaleTo(1.6f).Over(0.3f).Ease(Ease::OutBack).RealTime();
    co_await RealSeconds(0.7f);
    Animate(token).MoveToCanvas(total.PlaceOnCanvas()).ScaleTo(0.6f).Over(0.5f).Ease(Ease::InQuad).RealTime();
    co_await RealSeconds(0.5f);
    token.Remove();
    Burst("coins", node(), total.PlaceOnCanvas());
    AudioManage::PlayRunCoin();
    Count("win-coins", "", coins, 2 * coins);
    co_await RealSeconds(CountTakes);
    owedDouble.Pay();
}

// A bubble tells what a line of the prizes is for, one at a time.
void GameWin::Explain(int line) {
    constexpr std::pair<const char*, const char*> Lines[]{{"coins-tile", "WinCoinsInfo"},
                                                          {"gems-tile", "WinGemsInfo"},
                                                          {"combo-line", "WinComboInfo"},
                                                          {"deco-line", "WinDecorInfo"}};
    if (IsClosing() || TheStage().Find("note")) return;
    AudioManage::PlayButtonNormalClick();
    auto [part, term] = Lines[line];
    ShowNote(Translate(term), Part(*this, part));
}

// ---- Ways on ----

void GameWin::OnClose() {  // what is still on its way has arrived
    owedGems.Pay();
    owedCoins.Pay();
    owedDouble.Pay();
}

void GameWin::btnGameWin() {
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    if (GameSetting.Num_Levels > 4 && !Store().HasKey("NoAds"))
        UserDataUtils::SetInt("MaxAdsEndgameTemp", ++GameSetting.MaxAdsEndgameTemp);
    static_cast<ChosenSetting&>(GameSetting) = {};
    HidePopup();
    UIPopup* next = nullptr;
    switch (TakeNextAfterWin(Outside.HasInternet())) {
        case AfterWin::Map: break;
        case AfterWin::Rating: next = OpenPopup("rate"); break;
        case AfterWin::StarterPack: next = OpenPopup("starter-pack"); break;
        case AfterWin::SpecialOffer: next = OpenPopup("special-offer"); break;
        case AfterWin::Known:
            if (sawUpgrades) next = UIGamePlayHandle::OnShowFashion();
            break;
    }
    if (next) return void(next->onClosed = &GameWin::BackMap);
    BackMap();
    if (Outside.HasInternet()) showAdsGameWin("GameWin");  // after a rating or an offer it would be too much
}

void GameWin::BackMap() {
    if (auto hub = UIGamePlayHandle::Instance()) hub->CheckBackMap();
}

void GameWin::OnShowUpgrade() {
    if (IsClosing()) return;
    auto hub = UIGamePlayHandle::Instance();
    if (!hub) return;
    AudioManage::PlayButtonClick();
    // The first upgrade of all is taught on the map.
    if (IsUpgradeLessonDue()) {
        HidePopup();
        hub->Loading(GameConstan.id_map);
    } else {
        sawUpgrades = true;
        hub->OnShowUpgrade();
    }
}

void GameWin::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("btnGameWin", &GameWin::btnGameWin);
    f.Action("WatchVideo", &GameWin::WatchVideo);
    f.Action("OnShowUpgrade", &GameWin::OnShowUpgrade);
    f.Action("Explain", &GameWin::Explain);
}
