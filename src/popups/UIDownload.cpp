#include "popups/UIDownload.h"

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
constexpr float MinFillSeconds = 1;  // a local download is complete before the screen has opened
constexpr double QuickSeconds = 1;   // shorter downloads need no screen
constexpr Vec2 ContentRoom{190, 170}, AboveParcel{0, 58};
constexpr Vec2 UnpackedRoom{440, 320};  // below the ribbon

std::string Postcard(int world) { return "hub/parts/postcard-" + std::to_string(world); }
}  // namespace

void UIDownload::OpenForRestaurant(const Restaurant& restaurant, std::function<void(bool)> ended) {
    const std::string landmark = Landmark(restaurant);
    OpenPopup<UIDownload>("download")
        ->Begin({{std::string(restaurant.pack)},
                 "ResName" + std::to_string(restaurant.id),
                 Picture::TryFind(landmark) ? landmark : Postcard(restaurant.world),
                 std::string(restaurant.theme),
                 std::move(ended)},
                true);
}

// Downloads the map together with the restaurant where the player continues.
void UIDownload::OpenForWorld(int world, std::string location, std::function<void(bool)> ended) {
    const Restaurant& next = *RestaurantOfLevel(world, LevelProgress::CurrentLevel(world));
    OpenPopup<UIDownload>("download")
        ->Begin({{std::string(FindWorld(world)->pack), std::string(next.pack)},
                 "WorldName" + std::to_string(world),
                 Postcard(world),
                 std::move(location),
                 std::move(ended)},
                false);
}

void UIDownload::OpenForResort(const std::string& pack, const std::string& picture) {
    if (!GameConstan.HasInternet()) return AppHooks.ShowNoInternet();
    auto& screen = *OpenPopup<UIDownload>("download");
    screen.Begin({{pack}, "BtnResort", picture, pack, {}}, true);
    screen.Load();
}

void UIDownload::Begin(Request details, bool asksFirst) {
    request = std::move(details);
    asks = asksFirst;
    const std::string& place = request.packs.front();
    const bool hasOlder = Packs::IsInstalled(place);
    onClosed = [this, place] {  // the map of a world can open without its restaurant
        const bool isThere = Packs::IsInstalled(place);
        if (isThere) Packs::AllowOutdated(place);
        if (auto ended = std::exchange(request.ended, nullptr)) ended(isThere);
    };
    for (std::string state : {"asks", "loads"}) {
        SetTextKey(*this, state + "/title", request.title);
        FitPicture(*this, state + "/content", request.picture,
                   Part(*this, state + "/content").position + AboveParcel, ContentRoom);
    }
    SetTextKey(*this, "asks/message", hasOlder ? "DownloadNews" : "DownloadText");
    Show("asks");
    if (!asks || DownloadHandle::IsFetching(place)) Load();
}

void UIDownload::ShowPopup(std::function<void()> callBack) { Run(ShowIfItTakesLong(std::move(callBack))); }

Task UIDownload::ShowIfItTakesLong(std::function<void()> callBack) {
    node().opacity = imgBlack->opacity = 0;
    BG->scale = {0, 0};
    const double began = TheStage().realTime;
    auto download = DownloadHandle::Instance();
    do co_await NextStep{};  // by then Begin has set `asks`
    while (!asks && loads && download->IsRunning() && TheStage().realTime - began < QuickSeconds);
    isHere = loads && !download->IsRunning() && download->Failure().empty();
    if (isHere) co_return HidePopup();
    isSeen = true;
    UIPopup::ShowPopup(std::move(callBack));
}

void UIDownload::Show(std::string_view state) {
    for (std::string_view one : {"asks", "loads", "failed"}) ShowPart(*this, one, one == state);
    loads = state == "loads";
}

void UIDownload::Load() {
    Start([this](DownloadHandle& download) { download.Fetch(request.packs, request.location); });
}

void UIDownload::TryAgain() {
    Start([](DownloadHandle& download) { download.Reload(); });
}

void UIDownload::OnUncovered() {
    const Begins begin = std::exchange(retryWhenOnline, nullptr);
    if (begin && GameConstan.HasInternet()) Start(begin);
}

void UIDownload::Start(const Begins& begin) {
    if (loads || IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    if (!GameConstan.HasInternet()) return retryWhenOnline = begin, AppHooks.ShowNoInternet();
    filled = 0;
    Show("loads");
    begin(*DownloadHandle::Instance());
}

void UIDownload::OnUpdate() {
    if (!loads || isHere || !isSeen || IsClosing()) return;
    auto download = DownloadHandle::Instance();
    if (const std::string& failure = download->Failure(); !failure.empty()) {
        AudioManage::PlayButtonClose();
        SetTextKey(*this, "download-failed-text", failure);
        return Show("failed");
    }
    filled = std::min(std::max(filled, download->Progress()), filled + StepSeconds / MinFillSeconds);
    Part(*this, "progress").Get<ProgressBar>()->Set(filled);
    SetText(*this, "percent", std::to_string(static_cast<int>(filled * 100)) + "%");
    if (filled < 1 || download->IsRunning()) return;
    isHere = true;
    Run(Unwrap());
}

// The parcel falls open and its content grows out of it.
Task UIDownload::Unwrap() {
    Node &content = Part(*this, "loads/content"), &front = Part(*this, "loads/parcel-front"),
         &back = Part(*this, "loads/parcel-back");
    ShowPart(*this, "progress", false);
    ShowPart(*this, "text-Downloading", false);
    AudioManage::PlayIapSound();
    for (Node* side : {&front, &back})
        Animate(*side).MoveBy({0, -90}).FadeAllTo(0).Over(0.4f).Ease(Ease::InQuad).RealTime();
    const Vec2 packedAt = content.position, packed = content.scale;
    FitPicture(content, request.picture, back.position, UnpackedRoom, 1.3f);
    const Vec2 position = std::exchange(content.position, packedAt),
               scale = std::exchange(content.scale, packed);
    Animate(content).MoveTo(position).ScaleTo(scale).Over(0.5f).Ease(Ease::OutBack).RealTime();
    for (float side : {-150.0f, 150.0f})
        Burst("confetti", node(), content.CanvasPosition() + Vec2{side, 160}).node().scale = {2, 2};
    co_await RealSeconds(1.1f);
    HidePopup();
}

void UIDownload::OnClose() {
    if (!isHere && DownloadHandle::Instance()) DownloadHandle::Instance()->CloseDownload();
}

void UIDownload::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("Load", &UIDownload::Load);
    f.Action("TryAgain", &UIDownload::TryAgain);
}
