#include "resort/MissionControl.h"

#include <algorithm>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "app/AudioManage.h"
#include "app/ProcessLoading.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/ProgressBar.h"
#include "popups/Parts.h"
#include "popups/RewardPopup.h"
#include "popups/StrayTaps.h"
#include "resort/ManageResort.h"
#include "resort/MissionItem.h"
#include "resort/Presents.h"
#include "resort/TutorialDecorate.h"
#include "state/LevelProgress.h"
#include "state/UserDataUtils.h"
#include "ui_fx/FlyingRewards.h"
#include "worldmap/TopBarMap.h"

REGISTER_COMPONENT(MissionControl);

void MissionControl::OnShow() {
    // Stores that the player has opened this list, so that the resort's story isn't told again.
    if (!Storage().HasKey(JobsOpenedKey)) UserDataUtils::SetString(JobsOpenedKey, "Ok");
    pearlText.Show(std::max(0, LevelProgress::CardCount()));  // despite its name, this text shows cards
    FillRows();
    ShowProgress();
    AutoClaimRewardMSB();
}

void MissionControl::OnUncovered() {
    Node& gift = Part(*this, "gift-closed");
    if (gift.IsSelfActive()) return;  // the player hasn't just opened a present, see OpenPresent
    gift.SetActive(true);
    ShowProgress();
    AutoClaimRewardMSB();
}

// MSB: the next present
void MissionControl::AutoClaimRewardMSB() {
    isBusy = Missions::NextPresent().IsReady();
    if (isBusy) return void(Run(OpenPresent()));
    if (!Missions::IsFinished()) return;
    HidePopup();  // ReOpenMission opens MissionComplete instead
    if (auto resort = ManageResort::Instance()) resort->ReOpenMission();
}

// The present flies out of the list, and the reward popup opens, even if the player has closed the list meanwhile. The
// reward is already stored as pending by then.
Task MissionControl::OpenPresent() {
    constexpr float WaitSeconds = 1.2f, FlightSeconds = 0.6f;
    constexpr Vec2 Target{0, 60};
    do {
        co_await RealSeconds(WaitSeconds);
    } while (ProcessLoading::IsLoading());  // the player is leaving, so the present waits for their next visit
    Present present = Missions::NextPresent();
    Reward reward = RewardOf(present);
    auto pending = std::make_shared<PendingRewards>();
    Storage().Batch([&] {
        if (Missions::ClaimPresent(present.number)) pending->Add(reward);
        else reward = {};  // the present is no longer due
    });
    Node& gift = Part(*this, "gift-closed");
    Node& flying = SpawnFlyingPicture("screens/parts/gift-closed", gift.CanvasPosition());
    flying.scale = gift.scale;
    gift.SetActive(false);
    auto open = [reward, pending] { RewardPopup::Open(reward, std::move(*pending)); };
    Animate(flying).MoveToCanvas(Target).ScaleTo(1.2f).Over(FlightSeconds).Ease(Ease::InOutQuad).RealTime().Then(open);
    Animate(flying).FadeAllTo(0).Over(0.1f).Delay(FlightSeconds + 0.3f).RealTime().Then([&flying] {
        flying.Remove();
    });
}

// Shows or hides what the present contains. The player can only tap a present that isn't due yet, because one that
// is due opens by itself.
void MissionControl::ClaimMSB() {
    if (isBusy || IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    constexpr Vec2 PictureCentre{-38, 0}, MaxPictureSize{46, 46};
    Node& contents = Part(*this, "gift-contents");
    if (contents.IsSelfActive()) return ShrinkAway(contents);
    contents.SetActive(true);
    int number = 0;
    for (const Present::Gift& gift : Missions::NextPresent().gifts) {
        std::string name = "gift-" + std::to_string(++number), picture = PictureOf(gift);
        ShowPart(*this, name, !picture.empty());
        if (picture.empty()) continue;
        FitPicture(*this, name + "-picture", picture, PictureCentre, MaxPictureSize);
        SetText(*this, name + "-amount", AmountText(gift));
    }
}

void MissionControl::FillRows() {
    auto resort = ManageResort::Instance();
    if (!resort) return;
    const std::vector<Job> jobs = Missions::AvailableJobs();
    constexpr float ListHeight = 380, MaxRowHeight = 160;
    const float minHeight = std::min(MaxRowHeight, ListHeight / static_cast<float>(jobs.size()));
    for (const Job& job : jobs) {
        const ResortPiece* piece = resort->IslandLayout().FindPiece(job.id);
        if (!piece) continue;
        Node& row = TheStage().Spawn("resort/mission", *gridView);
        row.Get<MissionItem>()->Fill(*piece);
        row.size.y = std::max(row.size.y, minHeight);  // in a short list, rows are higher, to use more of the panel
    }
}

void MissionControl::ShowProgress() {
    Present present = Missions::NextPresent();
    // Despite its name, this part shows "3/5" and not a percentage.
    SetText(*this, "percent", std::to_string(present.doneJobs) + "/" + std::to_string(present.neededJobs));
    Ref<ProgressBar> bar = Part(*this, "progress-bar").Get<ProgressBar>();
    float progress = present.neededJobs == 0
                         ? 1
                         : static_cast<float>(present.doneJobs) / static_cast<float>(present.neededJobs);
    if (!HasOpened()) return bar->SetValue(progress);
    StopTweens(bar->node());
    Animate(bar->node())
        .Value(bar->Value(), progress, [bar](float fraction) { bar->SetValue(fraction); })
        .Over(1)
        .RealTime();
}

void MissionControl::CompleteJob(MissionItem& row) {
    auto resort = ManageResort::Instance();
    if (isBusy || IsClosing() || !resort) return;
    AudioManage::PlayButtonNormalClick();
    const int job = row.JobNumber();
    const ResortPiece& piece = *resort->IslandLayout().FindPiece(job);
    // The player must not pay for a piece whose pictures are missing. The list closes, because the button that
    // downloads them is on the island.
    if (resort->PointAtDownload(piece) || !piece.IsDownloaded()) {
        SwallowSecondTap();
        return HidePopup();
    }
    if (!Missions::CompleteJob(job)) return void(OpenPopup("more-cards"));  // the player has too few cards
    isBusy = true;
    ShowProgress();
    pearlText.CountTo(LevelProgress::CardCount());
    if (auto bar = TopBarMap::Instance()) bar->UpdateCard();
    float paymentSeconds = row.PlayPayment(Part(*this, "card-strip").CanvasPosition());
    After(RealSeconds(paymentSeconds), "done", [this] { HidePopup(); });
    resort->Reveal(job, paymentSeconds);  // the piece has the same number as its job
}

void MissionControl::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("pearlText", pearlText.text);
    f("gridView", gridView);
    f.Action("ClaimMSB", &MissionControl::ClaimMSB);
}
