#include "popups/UIDownload.h"

#include <algorithm>
#include <utility>

#include "app/AudioManage.h"
#include "app/DownloadHandle.h"
#include "app/Packs.h"
#include "platform/draw/Particles.h"
#include "platform/draw/Pictures.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/ProgressBar.h"
#include "popups/Parts.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"

REGISTER_COMPONENT(UIDownload);

namespace {
constexpr float MinFillSeconds = 1;  // the progress bar never fills faster than this
constexpr double QuickSeconds = 1;   // shorter downloads need no popup
// The picture grows out of the parcel, but must still fit below the title ribbon.
constexpr Vec2 MaxSizeInParcel{190, 170}, MaxSizeOutside{440, 320};
constexpr Vec2 PictureOffset{0, 58};  // from the node "content" in the drawing to the centre of the picture

std::string Postcard(int world) { return "hub/parts/postcard-" + std::to_string(world); }
}  // namespace

void UIDownload::OpenForRestaurant(const Restaurant& restaurant, std::function<void(bool)> onFinished) {
    const std::string landmark = LandmarkPicture(restaurant, LevelProgress::IsRestaurantOpen(restaurant.id));
    OpenPopup<UIDownload>("download")
        ->SetUp({.packs = {std::string(restaurant.pack)},
                 .titleTextKey = "ResName" + std::to_string(restaurant.id),
                 .picture = Picture::TryFind(landmark) ? landmark : Postcard(restaurant.world),
                 .analyticsSource = std::string(restaurant.theme),
                 .onFinished = std::move(onFinished)},
                Start::WhenPlayerAgrees);
}

// Downloads the map together with the restaurant where the player continues.
void UIDownload::OpenForWorld(int world, std::string analyticsSource, std::function<void(bool)> onFinished) {
    const Restaurant& next = *RestaurantOfLevel(world, LevelProgress::CurrentLevel(world));
    OpenPopup<UIDownload>("download")
        ->SetUp({.packs = {std::string(FindWorld(world)->pack), std::string(next.pack)},
                 .titleTextKey = "WorldName" + std::to_string(world),
                 .picture = Postcard(world),
                 .analyticsSource = std::move(analyticsSource),
                 .onFinished = std::move(onFinished)},
                Start::AtOnce);
}

void UIDownload::OpenForResort(const std::string& pack, const std::string& picture) {
    if (!GameConstan.HasInternet()) return AppHooks.ShowNoInternet();
    auto& popup = *OpenPopup<UIDownload>("download");
    popup.SetUp(
        {.packs = {pack}, .titleTextKey = "BtnResort", .picture = picture, .analyticsSource = pack, .onFinished = {}},
        Start::WhenPlayerAgrees);  // so that the popup appears even if the download is quick
    popup.Load();                  // without asking: the player has just pressed the download button
}

void UIDownload::SetUp(Request newRequest, Start start) {
    request = std::move(newRequest);
    asksFirst = start == Start::WhenPlayerAgrees;
    const std::string& pack = request.packs.front();  // the player can go on without the other packs
    const bool isUpdate = Packs::IsInstalled(pack);   // then the download is a newer version
    onClosed = [this, pack] {
        const bool isInstalled = Packs::IsInstalled(pack);
        // If the newer version hasn't arrived, the player goes on with the older one.
        if (isInstalled) Packs::AllowOutdated(pack);
        if (auto callback = std::exchange(request.onFinished, nullptr)) callback(isInstalled);
    };
    for (std::string state : {"asks", "loads"}) {
        SetTextKey(*this, state + "/title", request.titleTextKey);
        FitPicture(*this, state + "/content", request.picture,
                   Part(*this, state + "/content").position + PictureOffset, MaxSizeInParcel);
    }
    SetTextKey(*this, "asks/message", isUpdate ? "DownloadNews" : "DownloadText");
    ShowState("asks");
    const bool hasAgreedBefore = DownloadHandle::IsDownloading(pack);
    if (!asksFirst || hasAgreedBefore) Load();
}

void UIDownload::ShowPopup(std::function<void()> callBack) { Run(ShowUnlessQuick(std::move(callBack))); }

// If the download has started without asking the player, keeps the popup invisible for up to a second. If the
// download is complete by then, the popup closes without ever appearing.
Task UIDownload::ShowUnlessQuick(std::function<void()> callBack) {
    node().opacity = imgBlack->opacity = 0;
    BG->scale = {0, 0};
    const double startTime = TheStage().realTime;
    auto download = DownloadHandle::Instance();
    do co_await NextStep{};  // by then SetUp() has set `asksFirst`
    while (!asksFirst && isLoading && download->IsRunning() && TheStage().realTime - startTime < QuickSeconds);
    isComplete = isLoading && !download->IsRunning() && download->FailureTextKey().empty();
    if (isComplete) co_return HidePopup();
    isVisible = true;
    UIPopup::ShowPopup(std::move(callBack));
}

void UIDownload::ShowState(std::string_view state) {
    for (std::string_view part : {"asks", "loads", "failed"}) ShowPart(*this, part, part == state);
    isLoading = state == "loads";
}

void UIDownload::Load() {
    StartIfOnline(
        [this](DownloadHandle& download) { download.Enqueue(request.packs, request.analyticsSource); });
}

void UIDownload::TryAgain() {
    StartIfOnline([](DownloadHandle& download) { download.Reload(); });
}

// Starts the download when the player has closed the popup "No connection", if they are online by then.
void UIDownload::OnUncovered() {
    const DownloadCall startDownload = std::exchange(startWhenOnline, nullptr);
    if (startDownload && GameConstan.HasInternet()) StartIfOnline(startDownload);
}

void UIDownload::StartIfOnline(const DownloadCall& startDownload) {
    if (isLoading || IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    if (!GameConstan.HasInternet()) {
        startWhenOnline = startDownload;
        return AppHooks.ShowNoInternet();
    }
    shownProgress = 0;
    ShowState("loads");
    startDownload(*DownloadHandle::Instance());
}

void UIDownload::OnUpdate() {
    if (!isLoading || isComplete || !isVisible || IsClosing()) return;
    auto download = DownloadHandle::Instance();
    if (const std::string& failure = download->FailureTextKey(); !failure.empty()) {
        AudioManage::PlayButtonClose();
        SetTextKey(*this, "download-failed-text", failure);
        return ShowState("failed");
    }
    shownProgress =
        std::min(std::max(shownProgress, download->Progress()), shownProgress + StepSeconds / MinFillSeconds);
    Part(*this, "progress").Get<ProgressBar>()->SetValue(shownProgress);
    SetText(*this, "percent", std::to_string(static_cast<int>(shownProgress * 100)) + "%");
    if (shownProgress < 1 || download->IsRunning()) return;
    isComplete = true;
    Run(OpenParcel());
}

// The parcel falls open, and the picture grows out of it.
Task UIDownload::OpenParcel() {
    Node &content = Part(*this, "loads/content"), &front = Part(*this, "loads/parcel-front"),
         &back = Part(*this, "loads/parcel-back");
    ShowPart(*this, "progress", false);
    ShowPart(*this, "text-Downloading", false);
    AudioManage::PlayIapSound();
    for (Node* side : {&front, &back})
        Animate(*side).MoveBy({0, -90}).FadeAllTo(0).Over(0.4f).Ease(Ease::InQuad).RealTime();
    constexpr float MaxScale = 1.3f;
    // FitPicture sets the position and scale for the end of the animation. The exchanges below restore the old ones.
    const Vec2 startPosition = content.position, startScale = content.scale;
    FitPicture(content, request.picture, back.position, MaxSizeOutside, MaxScale);
    const Vec2 endPosition = std::exchange(content.position, startPosition),
               endScale = std::exchange(content.scale, startScale);
    Animate(content).MoveTo(endPosition).ScaleTo(endScale).Over(0.5f).Ease(Ease::OutBack).RealTime();
    for (float side : {-150.0f, 150.0f})
        Burst("confetti", node(), content.CanvasPosition() + Vec2{side, 160}).node().scale = {2, 2};
    co_await RealSeconds(1.1f);
    HidePopup();
}

void UIDownload::OnClose() {
    // Only reports to analytics that the player didn't wait for the end: the download continues.
    if (!isComplete && DownloadHandle::Instance()) DownloadHandle::Instance()->CloseDownload();
}

void UIDownload::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("Load", &UIDownload::Load);
    f.Action("TryAgain", &UIDownload::TryAgain);
}
