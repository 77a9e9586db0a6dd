#include "resort/TutorialDecorate.h"

#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Shade.h"
#include "popups/Parts.h"
#include "popups/TutorialSpotlight.h"
#include "resort/ManageDecoPanel.h"
#include "resort/ManageResort.h"

REGISTER_COMPONENT(TutorialDecorate);

namespace {
constexpr int SettleChecks = 6;  // checks, ten a second, after which the target of a step has come to rest
constexpr int ChangeStyle = 4;   // the step that lights the hotel on the island
// Where the camera looks: the roof stays below the wallets, and the words have room beside a piece that gets a style.
constexpr Vec2 AboveHotel{0, 100}, BesidePiece{-300, 0};
const std::vector<std::string> Styles{"style-1", "style-2", "style-3"};

// One light around a whole row.
HighlightedArea RowOf(const std::vector<HighlightedArea>& places) {
    return [first = places.front(), last = places.back()] {
        Hole from = first(), to = last();
        Vec2 distance = to.centre - from.centre;
        return Hole{from.centre + distance * 0.5f, from.half + distance * 0.5f, from.round};
    };
}
}  // namespace

struct TutorialDecorate::Step {
    int number;
    const char* textKey;
    std::vector<std::string> lit;  // empty: a tap anywhere continues
    bool (*fits)(const Visit& now);
    bool isDark = true;  // false where the player must see what he chooses
    bool comesOnce = false;
};

const TutorialDecorate::Step* TutorialDecorate::Find(const Visit& now, const std::set<int>& seen) {
    using V = const Visit&;
    // clang-format off
    static const std::vector<Step> steps{
        {2, "TusDecorate12", {"button-missions"}, [](V v) { return v.jobs == 0 && v.heardStory && v.screen.empty(); }},
        {5, "TusDecorate13", {"mission-1/do"}, [](V v) { return v.jobs == 0 && v.screen == "missions"; }},
        {6, "TusDecorate14", Styles, [](V v) { return v.jobs == 1 && v.choosesGift && !v.hasTapped; }, false},
        {7, "TusDecorate15", {"button-confirm"}, [](V v) { return v.jobs == 1 && v.choosesGift && v.hasTapped; }, false},
        {8, "TusDecorate16", {}, [](V v) { return v.choseGift && v.screen.empty(); }, false, true},
        {ChangeStyle, "TusDecorate17", {"piece-1/part"}, [](V v) { return v.learnsChange && !v.knowsChange && v.screen.empty(); }},
        {9, "TusDecorate18", Styles, [](V v) { return v.learnsChange && v.choosesStyle && !v.hasTapped; }, false, true}};
    // clang-format on
    for (const Step& step : steps)
        if (step.fits(now) && !(step.comesOnce && seen.contains(step.number))) return &step;
    return nullptr;
}

void TutorialDecorate::OnStart() {
    visit.heardStory = Storage().HasKey("Decorate");
    auto resort = ManageResort::Instance();  // a player who left during his first choice has to make it first
    const Decoration* hotel = resort ? resort->Land().Piece(1) : nullptr;
    visit.learnsChange = Storage().HasKey("TusD") && !Storage().HasKey("ChangeD") &&
                         !(hotel && ManageDecoPanel::IsGiftLeft(*hotel));
    if (!visit.heardStory) Run(TellStory());
    Every(
        0.1f, "look", [this] { Update(); }, Time::Real);
}

Task TutorialDecorate::TellStory() {
    co_await RealSeconds(1);
    Ref<UIPopup> story = OpenPopup("story-resort");
    const Until isOver([story] { return !story; });
    co_await isOver;
    if (auto resort = ManageResort::Instance())
        if (auto* hotel = resort->Land().Piece(1))
            resort->view->MoveMapToElement(hotel->position, PichZoom::Usual, 1);
    co_await RealSeconds(1);
    visit.heardStory = true;
}

void TutorialDecorate::Update() {
    UIPopup* popup = TopPopup();
    auto* panel = dynamic_cast<ManageDecoPanel*>(popup);
    visit.jobs = Missions::DoneJobs();
    visit.screen = popup ? popup->node().name : "";
    visit.choosesGift = panel && panel->IsGift();
    visit.choosesStyle = panel && !panel->IsGift();
    visit.hasTapped = panel && panel->HasTapped();
    visit.knowsChange = Storage().HasKey("ChangeD");
    if (auto resort = ManageResort::Instance(); resort && resort->IsBuilding())
        visit.learnsChange = false;  // the new piece comes first; a later visit teaches how to change old ones

    const Step* step = Find(visit, seen);
    int number = step ? step->number : 0;
    if (number == CurrentStep) return;
    if (CurrentStep != 0) End();
    looks = number == std::exchange(coming, number) ? looks + 1 : 0;
    // Moves the camera before the light appears, because the words look for a free place beside it.
    if (auto resort = ManageResort::Instance(); resort && looks == 0 && (number == ChangeStyle || panel))
        resort->view->MoveMapToElement(
            panel ? panel->PieceAt() + BesidePiece : resort->Land().Piece(1)->position + AboveHotel,
            PichZoom::Usual, 0.3f);
    if (step && looks >= SettleChecks) Show(*step);
}

void TutorialDecorate::Show(const Step& step) {
    TutorialSpotlight::Panel panel{.textKey = step.textKey, .anywhere = step.lit.empty(), .dark = step.isDark};
    for (const std::string& name : step.lit)
        if (Node* node = TheStage().Find(name)) panel.lit.push_back(AreaOf(*node));
    if (panel.lit.size() < step.lit.size()) return;  // its target hasn't appeared yet
    if (panel.lit.size() > 1) panel.lit = {RowOf(panel.lit)};
    // When choosing a style, the player may confirm the framed one, look at all of them or cancel.
    for (const char* name : {"style-1", "style-2", "style-3", "button-confirm", "button-cancel"})
        if (Node* node = TheStage().Find(name); node && node->IsActive()) panel.lit.push_back(AreaOf(*node));
    if (step.number == ChangeStyle)  // the player may leave: the tutorial comes again
        if (Node* map = TheStage().Find("tab-map")) panel.lit.push_back(AreaOf(*map));
    if (Node* hotel = TheStage().Find("piece-1/part"); hotel && !step.isDark)
        panel.seen.push_back(AreaOf(*hotel));
    CurrentStep = step.number;
    auto resort = ManageResort::Instance();
    resort->view->blockMove = true;
    if (!light) light = TheStage().Spawn("resort/tutorial", TheStage().Root()).Get<TutorialSpotlight>();
    light->Show(panel);
    Part(*light, "veil").Get<Shade>()->OnClick.Set([this, anywhere = step.lit.empty()] {
        if (anywhere) End();
    });
}

void TutorialDecorate::End() {
    seen.insert(CurrentStep);
    visit.choseGift = CurrentStep == 6 || CurrentStep == 7;
    CurrentStep = coming = looks = 0;
    if (light) light->node().Remove();
    if (auto resort = ManageResort::Instance()) resort->view->blockMove = false;
}
