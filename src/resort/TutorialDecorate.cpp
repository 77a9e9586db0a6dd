#include "resort/TutorialDecorate.h"

#include <utility>
#include <vector>

#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Shade.h"
#include "popups/Parts.h"
#include "popups/TutorialSpotlight.h"
#include "resort/ManageDecoPanel.h"
#include "resort/ManageResort.h"
#include "state/Missions.h"
#include "state/StoredKeys.h"

REGISTER_COMPONENT(TutorialDecorate);

namespace {
constexpr float CheckInterval = 0.1f;  // seconds between two calls of Update
// A step is shown after it has fitted in this many checks, not counting the first. Until then, its target may still
// be moving.
constexpr int SettleChecks = 6;
constexpr int HotelId = 1;  // the id of its ResortPiece, see Island.h; its node is "piece-1"
// Steps with special treatment. Their numbers are only ids: the order is that of the list in Find().
constexpr int Restyle = 4;  // highlights the hotel on the island
// The hotel's first style costs nothing.
constexpr int ChooseFirstStyle = 6, ConfirmFirstStyle = 7;
// Where the camera looks, relative to a piece: above the hotel, so that its roof isn't behind the top bar, and
// to the left of a piece while its style is chosen, to leave space for the speech bubble.
constexpr Vec2 AboveHotel{0, 100}, BesidePiece{-300, 0};
constexpr bool Bright = true, OncePerVisit = true;  // for Step::isBright and Step::isOncePerVisit
const std::vector<std::string> Styles{"style-1", "style-2", "style-3"};

// A single hole that shows a whole row. It is closer to the row than other holes are to what they show, so that the
// ring around it doesn't cover the tick button.
TrackedArea RowOf(const std::vector<TrackedArea>& areas) {
    return [first = areas.front(), last = areas.back()] {
        constexpr Vec2 Closer{3, 3};
        Hole from = first(), to = last();
        Vec2 distance = to.centre - from.centre;
        return Hole{from.centre + distance * 0.5f, from.halfSize + distance * 0.5f - Closer, from.isRound};
    };
}
}  // namespace

struct TutorialDecorate::Step {
    int number;
    const char* textKey;
    std::vector<std::string> highlights;  // names of nodes; if there are none, a tap anywhere continues
    bool (*fits)(const Situation& now);
    bool isBright = false;  // for steps in which the player must see the island
    bool isOncePerVisit = false;
};

const TutorialDecorate::Step* TutorialDecorate::Find(const Situation& now, const std::set<int>& finished) {
    using S = const Situation&;
    // clang-format off
    static const std::vector<Step> steps{
        {2, "TusDecorate12", {"button-missions"}, [](S s) { return s.doneJobs == 0 && s.knowsStory && s.popup.empty(); }},
        {5, "TusDecorate13", {"mission-1/do"}, [](S s) { return s.doneJobs == 0 && s.popup == "missions"; }},
        {ChooseFirstStyle, "TusDecorate14", Styles, [](S s) { return s.doneJobs == 1 && s.isFirstStylePanelOpen && !s.hasTappedStyle; }, Bright},
        {ConfirmFirstStyle, "TusDecorate15", {"button-confirm"}, [](S s) { return s.doneJobs == 1 && s.isFirstStylePanelOpen && s.hasTappedStyle; }, Bright},
        {8, "TusDecorate16", {}, [](S s) { return s.wasChoosingFirstStyle && s.popup.empty(); }, Bright, OncePerVisit},
        {Restyle, "TusDecorate17", {"piece-1/part"}, [](S s) { return s.shouldTeachRestyling && !s.knowsRestyling && s.popup.empty(); }},
        {9, "TusDecorate18", Styles, [](S s) { return s.shouldTeachRestyling && s.isRestylingPanelOpen && !s.hasTappedStyle; }, Bright, OncePerVisit}};
    // clang-format on
    for (const Step& step : steps)
        if (step.fits(now) && !(step.isOncePerVisit && finished.contains(step.number))) return &step;
    return nullptr;
}

void TutorialDecorate::OnStart() {
    // There is no key for the story itself: it is told until the player has opened the list of jobs.
    situation.knowsStory = Storage().HasKey(JobsOpenedKey);
    auto resort = ManageResort::Instance();
    const ResortPiece* hotel = resort ? resort->IslandLayout().FindPiece(HotelId) : nullptr;
    // A player who left without choosing the hotel's first style has to do that first.
    situation.shouldTeachRestyling = Storage().HasKey(Missions::FirstJobKey) && !Storage().HasKey(RestyledKey) &&
                                     !(hotel && ManageDecoPanel::HasUnclaimedFreeStyle(*hotel));
    if (!situation.knowsStory) Run(TellStory());
    Every(RealSeconds(CheckInterval), "update", [this] { Update(); });
}

Task TutorialDecorate::TellStory() {
    co_await RealSeconds(1);
    std::vector<std::string> screens{"story-resort"};
    // A player who came here before the tutorial on the map hasn't seen how the story begins or given a name.
    if (!Storage().HasKey(PlayerNameKey)) screens = {"tutorial-resort", "name", "story-resort"};
    for (const std::string& screen : screens) {
        Ref<UIPopup> popup = OpenPopup(screen);
        const Until isOver([popup] { return !popup; });
        co_await isOver;
    }
    if (auto resort = ManageResort::Instance())
        if (auto* hotel = resort->IslandLayout().FindPiece(HotelId))
            resort->view->MoveMapToElement(hotel->position, PichZoom::DefaultZoom, 1);
    co_await RealSeconds(1);
    situation.knowsStory = true;
}

void TutorialDecorate::Update() {
    UIPopup* popup = TopPopup();
    auto* panel = dynamic_cast<ManageDecoPanel*>(popup);
    situation.doneJobs = Missions::DoneJobCount();
    situation.popup = popup ? popup->node().name : "";
    situation.isFirstStylePanelOpen = panel && panel->IsFreeFirstChoice();
    situation.isRestylingPanelOpen = panel && !panel->IsFreeFirstChoice();
    situation.hasTappedStyle = panel && panel->HasTappedStyle();
    situation.knowsRestyling = Storage().HasKey(RestyledKey);
    // If a new piece is about to appear, restyling is only taught on the next visit.
    if (auto resort = ManageResort::Instance(); resort && resort->IsRevealing())
        situation.shouldTeachRestyling = false;

    const Step* step = Find(situation, finishedSteps);
    int number = step ? step->number : 0;
    if (number == CurrentStep) return;  // the right step is already on screen, or none fits
    if (CurrentStep != 0) End();
    const bool isNewStep = number != nextStep;
    nextStep = number;
    unchangedChecks = isNewStep ? 0 : unchangedChecks + 1;
    // The camera moves before the spotlight appears, because the speech bubble needs to find a free space. If the
    // player has dragged the island meanwhile, it moves again: the spotlight blocks dragging, and the hotel could be
    // off the screen.
    if (auto resort = ManageResort::Instance(); resort && (number == Restyle || panel)) {
        const Vec2 position = panel ? panel->PiecePosition() + BesidePiece
                                    : resort->IslandLayout().FindPiece(HotelId)->position + AboveHotel;
        const bool hasSettled = unchangedChecks >= SettleChecks;
        if (isNewStep || (hasSettled && !resort->view->LooksAt(position, PichZoom::DefaultZoom))) {
            resort->view->MoveMapToElement(position, PichZoom::DefaultZoom, 0.3f);
            unchangedChecks = 0;
        }
    }
    if (step && unchangedChecks >= SettleChecks) Show(*step);
}

void TutorialDecorate::Show(const Step& step) {
    TutorialSpotlight::Panel panel{
        .textKey = step.textKey, .tapAnywhere = step.highlights.empty(), .isDark = !step.isBright};
    for (const std::string& name : step.highlights)
        if (Node* node = TheStage().Find(name)) panel.highlights.push_back(AreaOf(*node));
    if (panel.highlights.size() < step.highlights.size()) return;  // a target doesn't exist yet
    if (panel.highlights.size() > 1) panel.highlights = {RowOf(panel.highlights)};
    // While the panel with the styles is open, all its buttons work.
    for (const char* name : {"style-1", "style-2", "style-3", "button-confirm", "button-cancel"})
        if (Node* node = TheStage().Find(name); node && node->IsActive())
            panel.highlights.push_back(AreaOf(*node));
    if (step.number == Restyle)  // the player may leave the resort; the next visit shows this step again
        if (Node* map = TheStage().Find("tab-map")) panel.highlights.push_back(AreaOf(*map));
    if (Node* hotel = TheStage().Find("piece-1/part"); hotel && step.isBright)
        panel.keepVisible.push_back(AreaOf(*hotel));
    if (Node* chef = TheStage().Find("missions/chef")) panel.keepVisible.push_back(AreaOf(*chef));
    CurrentStep = step.number;
    auto resort = ManageResort::Instance();
    resort->view->blockMove = true;
    if (!spotlight)
        spotlight = TheStage().Spawn("resort/tutorial", TheStage().Root()).Get<TutorialSpotlight>();
    spotlight->Show(panel);
    Part(*spotlight, "veil").Get<Shade>()->OnClick.Set([this, endsOnTap = step.highlights.empty()] {
        if (endsOnTap) End();
    });
}

void TutorialDecorate::End() {
    finishedSteps.insert(CurrentStep);
    situation.wasChoosingFirstStyle = CurrentStep == ChooseFirstStyle || CurrentStep == ConfirmFirstStyle;
    CurrentStep = nextStep = unchangedChecks = 0;
    if (spotlight) std::exchange(spotlight, {})->FadeAway();
    if (auto resort = ManageResort::Instance()) resort->view->blockMove = false;
}
