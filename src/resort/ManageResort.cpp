#include "resort/ManageResort.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "app/AudioManage.h"
#include "app/Packs.h"
#include "platform/device/Device.h"
#include "platform/draw/Layers.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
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
constexpr int ResortMusic = 9;  // slot in the list of sounds; the maps have the same music
constexpr float CameraSeconds = 1, ShortCameraSeconds = 0.5f;

// All jobs are done, and the last present is claimed.
bool IsIslandDone() { return Missions::IsFinished() && !Missions::NextPresent().IsReady(); }

// The panel with the styles covers only the lower edge, so taps still reach the buttons around it.
bool IsDecorating() { return dynamic_cast<ManageDecoPanel*>(TopPopup()); }
}  // namespace

void ManageResort::OnCreate() {
    layout = Island::Read(TheDevice().AssetFolder() / "resort.json");
    for (const Island::Plant& plant : layout.scenery) AddPlant(plant, *islandNode);
    for (const ResortPiece& piece : layout.pieces)
        item.emplace_back(&islandNode->AddChild("").Add<ManageResortItem>())->SetPiece(piece);
    for (const Island::Thicket& thicket : layout.thickets) {  // plants that cover a piece until it is rebuilt
        Node& thicketNode = islandNode->AddChild("thicket-" + std::to_string(thicket.piece));
        for (const Island::Plant& plant : thicket.plants) AddPlant(plant, thicketNode);
    }
    for (const Island::DownloadButton& download : layout.downloadButtons) AddDownloadButton(download);
}

// The button downloads the pictures of a part of the island. It opens a popup with a picture of the nearest piece.
void ManageResort::AddDownloadButton(const Island::DownloadButton& download) {
    std::string pack = PackName(download.pack);
    if (!Packs::Find(pack)) return;  // its pictures are shipped with the game
    auto nearest = std::ranges::min_element(layout.pieces, {}, [&](const ResortPiece& piece) {
        return std::hypot(piece.position.x - download.position.x, piece.position.y - download.position.y);
    });
    Node& button = islandNode->AddChild("download-" + pack);
    button.position = download.position;
    button.layer = Layer::Bubbles;
    button.Add<Image>().SetPicture("resort/panel/download-button");
    button.Add<Button>().OnClick.Add([pack, icon = nearest->icon] {
        if (IsDecorating()) return;
        AudioManage::PlayButtonNormalClick();
        UIDownload::OpenForResort(pack, icon);
    });
    downloadButtons[download.pack] = &button;
}

void ManageResort::AddPlant(const Island::Plant& plant, Node& parent) {
    Node& node = parent.AddChild("plant");
    node.position = plant.position;
    node.scale = plant.scale;
    node.layer = Layer::Guests;  // most buildings are in this layer, too; `order` puts what is nearer in front
    node.order = static_cast<int>(-plant.position.y);
    node.Add<Image>().SetPicture(plant.picture);
}

void ManageResort::OnEnable() {
    AudioManage::PlayAllAudio();  // only unmutes the sound
    AudioManage::PlayMusicSlot(ResortMusic);
    NotificationCenter.AddObserver(*this, "PackArrived", [this](const Json&) {
        loadItem();
        if (auto panel = FindComponent<ManageDecoPanel>()) panel->ShowChosenStyle();
        if (Missions::DoneJobCount() > 0) ReOpenMission();  // a job may have been waiting for these pictures
    });
    loadItem();
}

void ManageResort::OnStart() {
    scrollCamera();
    // The first style of a rebuilt piece is free. A player who left the resort without choosing it has to do so now.
    auto mustChoose = [](const ResortPiece& piece) {
        return piece.IsDownloaded() && ManageDecoPanel::HasUnclaimedFreeStyle(piece);
    };
    if (auto piece = std::ranges::find_if(layout.pieces, mustChoose); piece != layout.pieces.end())
        Reveal(piece->id, /*delay=*/0);
    else if (Missions::DoneJobCount() > 0) ReOpenMission();  // until then, the tutorial leads the way
}

ManageResortItem* ManageResort::Item(int piece) const {
    auto found = std::ranges::find_if(item, [&](auto& entry) { return entry && entry->Piece().id == piece; });
    return found == item.end() ? nullptr : found->Get();
}

void ManageResort::loadItem() {
    for (auto& [pack, button] : downloadButtons) {
        Packs::Mount(PackName(pack));  // makes its pictures available, if it is installed
        button->SetActive(!Packs::IsCurrent(PackName(pack)));
    }
    for (auto& resortItem : item) loadSprite(resortItem->Piece().id);
}

void ManageResort::loadSprite(int piece) {
    loadNewSprite(piece, Missions::Style(piece));
    if (auto* resortItem = Item(piece); resortItem && resortItem->IsBuiltAndDownloaded())
        disableTree(piece);  // hides the plants that cover it
}

void ManageResort::loadNewSprite(int piece, int style) {
    auto* resortItem = Item(piece);
    if (!resortItem) return;
    resortItem->loadSprite(style);
    // Some pieces have a visitor, who only appears once the piece is rebuilt.
    if (Node* visitor = islandNode->Find("visitor-" + std::to_string(piece)))
        visitor->SetActive(style > 0 && resortItem->Piece().IsDownloaded());
}

Node* ManageResort::FindThicket(int piece) { return islandNode->Find("thicket-" + std::to_string(piece)); }

void ManageResort::disableTree(int piece) {
    if (Node* thicket = FindThicket(piece)) thicket->SetActive(false);
}

void ManageResort::ClearThicket(int piece) {
    Node* thicket = FindThicket(piece);
    if (!thicket || !thicket->IsSelfActive()) return;
    constexpr float MaxInterval = 0.03f, MaxSeconds = 1;  // the list of jobs opens soon afterwards
    const std::vector<Node*> plants = thicket->Children();
    const float interval = std::min(MaxInterval, MaxSeconds / static_cast<float>(plants.size()));
    float delay = 0;
    for (Node* plant : plants) {
        auto vanish = [plant = Ref(plant)] {
            Burst("glint", *plant->Parent(), plant->CanvasPosition());
            plant->SetActive(false);
        };
        Animate(*plant).ScaleTo(0).Over(0.3f).Delay(delay += interval).Ease(Ease::InBack).Then(vanish);
    }
}

// Until the player has opened the list of jobs for the first time, shows the whole island. After that, shows the
// rebuilt piece with the highest number, which is usually the newest, or where to download its pictures.
void ManageResort::scrollCamera() {
    if (!Storage().HasKey(JobsOpenedKey)) return view->MoveMapToElement({}, PichZoom::MinZoom, 0);
    const ResortPiece* newest = layout.FindPiece(1);  // the hotel, in case nothing is rebuilt yet
    for (auto& resortItem : item)
        if (Missions::Style(resortItem->Piece().id) > 0) newest = &resortItem->Piece();
    if (!newest || (!newest->IsDownloaded() && PointAtDownload(*newest))) return;
    view->MoveMapToElement(newest->position, PichZoom::MaxZoom, 0);  // starts close to the piece, then zooms out
    view->MoveMapToElement(newest->position, PichZoom::DefaultZoom, CameraSeconds);
}

bool ManageResort::CanRestyle(const ManageResortItem& resortItem) const {
    return resortItem.IsBuiltAndDownloaded() && !IsAnyPopupOpen();
}

void ManageResort::OpenStyles(const ManageResortItem& resortItem) {
    if (!CanRestyle(resortItem)) return;
    int piece = resortItem.Piece().id;
    bool isInView = view->LooksAt(resortItem.Piece().position, PichZoom::DefaultZoom);
    if (!isInView)
        view->MoveMapToElement(resortItem.Piece().position, PichZoom::DefaultZoom, ShortCameraSeconds);
    After(isInView ? 0 : ShortCameraSeconds, "open styles", [piece] {
        if (!IsAnyPopupOpen()) ManageDecoPanel::Open(piece);
    });
}

void ManageResort::Reveal(int piece, float delay) {
    openMissionsTask.Stop();
    revealTask.Stop();
    revealTask = Run(PlayReveal(piece, delay));
}

Task ManageResort::PlayReveal(int piece, float delay) {
    Ref<ManageResortItem> resortItem = Item(piece);
    if (!resortItem) co_return;
    ResortPiece::Reveal reveal = resortItem->Piece().reveal;
    {
        TapBlocker::Hold hold(*imgBlock);
        co_await RealSeconds(delay);
        view->MoveMapToElement(resortItem->Piece().position, PichZoom::DefaultZoom, CameraSeconds);
        co_await RealSeconds(CameraSeconds);
        if (reveal != ResortPiece::Reveal::ChooseStyle) {
            loadNewSprite(piece, Missions::Style(piece));
            ClearThicket(piece);
            if (reveal == ResortPiece::Reveal::Drop) resortItem->playEffect2();  // with fireworks
            ReOpenMission();          // its delay lets the player look at the new piece
            co_await RealSeconds(1);  // taps stay blocked while the piece appears
        }
    }
    if (reveal == ResortPiece::Reveal::ChooseStyle) ManageDecoPanel::Open(piece);
}

bool ManageResort::PointAtDownload(const ResortPiece& piece) {
    const bool hasPictures = piece.IsDownloaded();
    // Looks for the first pack to download, among those up to the piece's own pack. If the piece's pictures are
    // missing, these are only the packs that aren't installed. Otherwise, outdated packs are included, unless
    // Packs::AllowOutdated was called for them.
    auto found = std::ranges::find_if(downloadButtons, [&](auto& entry) {
        const std::string pack = PackName(entry.first);
        return entry.first <= piece.pack && !(hasPictures ? Packs::IsReady(pack) : Packs::IsInstalled(pack));
    });
    // If all these packs are installed, the missing pictures must be in a newer version of a pack.
    if (!hasPictures && found == downloadButtons.end())
        found = std::ranges::find_if(downloadButtons,
                                     [](auto& entry) { return !Packs::IsCurrent(PackName(entry.first)); });
    if (found == downloadButtons.end()) return false;
    found->second->SetActive(true);  // still inactive if the web host has only just announced a newer pack
    pointTask.Stop();
    pointTask = Run(PointAt(*found->second));
    return true;
}

// A hand points at the button until the player touches the screen.
Task ManageResort::PointAt(Node& button) {
    constexpr Vec2 HandOffset{0, -70}, HandSway{0, -10};
    view->MoveMapToElement(button.position, PichZoom::DefaultZoom, CameraSeconds);
    co_await RealSeconds(CameraSeconds);
    Ref<Node> hand = &TheStage().Spawn("hint-hand", button);
    hand->position = HandOffset;
    hand->layer = Layer::Bubbles;
    Animate(*hand).MoveBy(HandSway).Over(0.5f).Loop(Forever, LoopKind::BackAndForth).RealTime();
    const Until touched([] { return TheInput().IsDown(); });
    co_await touched;
    if (hand) hand->Remove();
}

void ManageResort::ReOpenMission(float delay) {
    openMissionsTask.Stop();
    openMissionsTask = Run(OpenMissionsLater(delay));
}

Task ManageResort::OpenMissionsLater(float delay) {
    auto isBusy = [this] {
        auto tutorial = TutorialDecorate::Instance();
        const bool showsTutorialStep = tutorial && tutorial->CurrentStep != 0;
        return IsRevealing() || pointTask.IsRunning() || IsScheduled("open styles") || TheInput().IsDown() ||
               showsTutorialStep || dynamic_cast<UIDownload*>(TopPopup());
    };
    do co_await RealSeconds(delay);
    while (isBusy());
    const bool isAllDone = IsIslandDone() && MissionComplete::IsRewardClaimed();
    if (isAllDone || IsAnyPopupOpen()) co_return;
    OpenMissions();
    PassTapsWhileOpening(TopPopup());  // it opens unasked, perhaps just as the player taps the island
}

void ManageResort::OpenMissions() { OpenPopup(IsIslandDone() ? "resort-complete" : "missions"); }

void ManageResort::OnClickMissions() {
    if (IsDecorating()) return;  // the button is still sliding away
    AudioManage::PlayButtonNormalClick();
    OpenMissions();
}

void ManageResort::Fields(FieldList& f) {
    f("view", view);
    f("islandNode", islandNode);
    f("imgBlock", imgBlock);
    f.Action("OnClickMissions", &ManageResort::OnClickMissions);
}
