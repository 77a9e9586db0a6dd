#include "resort/ManageResort.h"

#include "app/AudioManage.h"
#include "app/Packs.h"
#include "platform/device/Device.h"
#include "platform/draw/Layers.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/store/KeyValueStore.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Input.h"
#include "popups/StrayTaps.h"
#include "popups/UIDownload.h"
#include "resort/ManageDecoPanel.h"
#include "resort/ManageResortItem.h"
#include "resort/MissionComplete.h"
#include "resort/TutorialDecorate.h"
#include "state/NotificationCenter.h"

REGISTER_COMPONENT(ManageResort);

namespace {
constexpr int ResortMusic = 9;
constexpr float CameraTakes = 1, HoldTakes = 0.5f;  // seconds

std::string NameOfPack(int number) { return "resort" + std::to_string(number); }

bool IsIslandDone() { return Missions::IsFinished() && !Missions::CurrentRung().IsReady(); }
}  // namespace

void ManageResort::OnCreate() {
    land = Island::Read(TheDevice().AssetFolder() / "resort.json");
    for (const Island::Plant& plant : land.scenery) Plant(plant, *world);
    for (const Decoration& piece : land.pieces)
        item.emplace_back(&world->AddChild("").Add<ManageResortItem>())->Become(piece);
    for (const Island::Thicket& thicket : land.thickets) {
        Node& all = world->AddChild("thicket-" + std::to_string(thicket.piece));
        for (const Island::Plant& plant : thicket.plants) Plant(plant, all);
    }
    for (const Island::Download& one : land.downloads) OfferDownload(one);
}

// Adds a download button where the pictures of a part of the island are missing. Its popup shows the nearest piece.
void ManageResort::OfferDownload(const Island::Download& download) {
    std::string pack = NameOfPack(download.pack);
    if (!Packs::Find(pack)) return;  // shipped with the game
    auto nearest = std::ranges::min_element(land.pieces, {}, [&](const Decoration& one) {
        return std::hypot(one.at.x - download.at.x, one.at.y - download.at.y);
    });
    Node& button = world->AddChild("download-" + pack);
    button.at = download.at;
    button.layer = Layer::Bubbles;
    button.Add<Image>().Show("resort/panel/download-button");
    button.Add<Button>().OnClick.Add([pack, icon = nearest->icon] { UIDownload::OfResort(pack, icon); });
    downloads[download.pack] = &button;
}

void ManageResort::Plant(const Island::Plant& plant, Node& parent) {
    Node& node = parent.AddChild("plant");
    node.at = plant.at;
    node.scale = plant.scale;
    node.layer = Layer::Guests;
    node.order = static_cast<int>(-plant.at.y);
    node.Add<Image>().Show(plant.picture);
}

void ManageResort::OnEnable() {
    AudioManage::PlayAllAudio();
    AudioManage::PlayMusicSlot(ResortMusic, true);
    NotificationCenter.AddObserver(*this, "PackArrived", [this](const Json&) {
        loadItem();
        if (Missions::DoneJobs() > 0) ReOpenMission();  // a job may have been waiting for these pictures
    });
    loadItem();
}

void ManageResort::OnStart() {
    scrollCamera();
    auto isLeft = [](const Decoration& one) { return one.IsHere() && ManageDecoPanel::IsGiftLeft(one); };
    if (auto gift = std::ranges::find_if(land.pieces, isLeft); gift != land.pieces.end())
        Rebuild(gift->id, 0);
    else if (Missions::DoneJobs() > 0) ReOpenMission();
}

ManageResortItem* ManageResort::Item(int piece) const {
    auto found = std::ranges::find_if(item, [&](auto& one) { return one && one->Its().id == piece; });
    return found == item.end() ? nullptr : found->Get();
}

void ManageResort::loadItem() {
    for (auto& [pack, button] : downloads) {
        Packs::Open(NameOfPack(pack));
        button->SetActive(!Packs::IsCurrent(NameOfPack(pack)));
    }
    for (auto& one : item) loadSprite(one->Its().id);
}

void ManageResort::loadSprite(int piece) {
    loadNewSprite(piece, Missions::Style(piece));
    if (auto* its = Item(piece); its && its->IsThere()) disableTree(piece, true);
}

void ManageResort::loadNewSprite(int piece, int style) {
    auto* its = Item(piece);
    if (!its) return;
    its->loadSprite(style);
    if (Node* visitor = world->Find("visitor-" + std::to_string(piece)))
        visitor->SetActive(style > 0 && its->Its().IsHere());
}

// The plants vanish one after the other.
void ManageResort::disableTree(int piece, bool atOnce) {
    Node* thicket = world->Find("thicket-" + std::to_string(piece));
    if (!thicket || !thicket->IsSwitchedOn()) return;
    if (atOnce) return thicket->SetActive(false);
    float after = 0;
    for (Node* plant : thicket->Children()) {
        auto vanish = [plant = Ref(plant)] {
            Burst("glint", *plant->Parent(), plant->PlaceOnCanvas());
            plant->SetActive(false);
        };
        Animate(*plant).ScaleTo(0).Over(0.3f).Delay(after += 0.03f).Ease(Ease::InBack).Then(vanish);
    }
}

// The first visit shows the whole island. Later ones show the newest piece, or where to download its pictures.
void ManageResort::scrollCamera() {
    if (!Store().HasKey("Decorate")) return view->MoveMapToElement({}, PichZoom::Far, 0);
    const Decoration* newest = land.Piece(1);
    for (auto& one : item)
        if (Missions::Style(one->Its().id) > 0) newest = &one->Its();
    if (!newest || (!newest->IsHere() && ShowDownload(*newest))) return;
    view->MoveMapToElement(newest->at, PichZoom::Near, 0);
    view->MoveMapToElement(newest->at, PichZoom::Usual, CameraTakes);
}

bool ManageResort::CanChange(const ManageResortItem& its) const { return its.IsThere() && !IsAnyPopupOpen(); }

void ManageResort::Change(const ManageResortItem& its) {
    if (!CanChange(its)) return;
    int piece = its.Its().id;
    bool isThere = view->LooksAt(its.Its().at, PichZoom::Usual);
    if (!isThere) view->MoveMapToElement(its.Its().at, PichZoom::Usual, HoldTakes);
    After(isThere ? 0 : HoldTakes, "change", [piece] {
        if (!IsAnyPopupOpen()) ManageDecoPanel::Open(piece);
    });
}

void ManageResort::Rebuild(int job, float after) {
    asking.Stop();
    leading.Stop();
    leading = Run(Lead(job, after));
}

Task ManageResort::Lead(int job, float after) {
    Ref<ManageResortItem> its = Item(job);
    if (!its) co_return;
    Decoration::Arrival comes = its->Its().comes;
    {
        TapCover::Hold quiet(*imgBlock);
        co_await RealSeconds(after);
        view->MoveMapToElement(its->Its().at, PichZoom::Usual, CameraTakes);
        co_await RealSeconds(CameraTakes);
        if (comes != Decoration::Arrival::Chosen) {
            loadNewSprite(job, Missions::Style(job));
            disableTree(job, false);
            if (comes == Decoration::Arrival::Falls) its->playEffect2();
            co_await RealSeconds(1);
        }
    }
    if (comes == Decoration::Arrival::Chosen) ManageDecoPanel::Open(job);
    else ReOpenMission();
}

bool ManageResort::ShowDownload(const Decoration& piece) {
    const bool isHere = piece.IsHere();
    auto wanted = std::ranges::find_if(downloads, [&](auto& one) {
        const std::string pack = NameOfPack(one.first);
        return one.first <= piece.pack && !(isHere ? Packs::IsReady(pack) : Packs::IsThere(pack));
    });
    if (!isHere && wanted == downloads.end())  // it is part of a newer version of an installed pack
        wanted =
            std::ranges::find_if(downloads, [](auto& one) { return !Packs::IsCurrent(NameOfPack(one.first)); });
    if (wanted == downloads.end()) return false;
    wanted->second->SetActive(true);  // hidden until now if the web host has only just announced a newer pack
    pointing.Stop();
    pointing = Run(PointAt(*wanted->second));
    return true;
}

// A hand points at the button until the next touch.
Task ManageResort::PointAt(Node& button) {
    constexpr Vec2 Below{0, -70}, Beckons{0, -10};
    view->MoveMapToElement(button.at, PichZoom::Usual, CameraTakes);
    co_await RealSeconds(CameraTakes);
    Ref<Node> hand = &TheStage().Spawn("hint-hand", button);
    hand->at = Below;
    hand->layer = Layer::Bubbles;
    Animate(*hand).MoveBy(Beckons).Over(0.5f).Loop(Forever, LoopKind::BackAndForth).RealTime();
    const Until touched([] { return !TheInput().AllDown().empty(); });
    co_await touched;
    if (hand) hand->Remove();
}

void ManageResort::ReOpenMission(float after) {
    asking.Stop();
    asking = Run(Ask(after));
}

Task ManageResort::Ask(float after) {
    auto isBusy = [this] {
        auto lesson = TutorialDecorate::Instance();
        return IsBuilding() || pointing.IsRunning() || !TheInput().AllDown().empty() ||
               (lesson && lesson->CurrentStep != 0) || dynamic_cast<UIDownload*>(TopPopup());
    };
    do co_await RealSeconds(after);
    while (isBusy());
    const bool wasThanked = IsIslandDone() && MissionComplete::IsTaken();
    if (wasThanked || IsAnyPopupOpen()) co_return;
    OpenMissions();
    LetTapsPass(TopPopup());
}

void ManageResort::OpenMissions() { OpenPopup(IsIslandDone() ? "resort-complete" : "missions"); }

void ManageResort::OnClickMissions() {
    AudioManage::PlayButtonNormalClick();
    OpenMissions();
}

void ManageResort::Fields(FieldList& f) {
    f("view", view);
    f("world", world);
    f("imgBlock", imgBlock);
    f.Action("OnClickMissions", &ManageResort::OnClickMissions);
}
