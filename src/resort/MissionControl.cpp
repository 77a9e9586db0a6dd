#include "resort/MissionControl.h"

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/store/KeyValueStore.h"
#include "platform/widgets/ProgressBar.h"
#include "resort/ManageResort.h"
#include "resort/MissionItem.h"
#include "state/LevelProgress.h"
#include "state/UserDataUtils.h"
#include "ui_fx/Parts.h"
#include "worldmap/TopBarMap.h"

REGISTER_COMPONENT(MissionControl);

void MissionControl::OnShow() {
    if (!Store().HasKey("Decorate")) UserDataUtils::SetString("Decorate", "Ok");
    pearlText.Show(std::max(0, LevelProgress::Cards()));
    FillRows();
    ShowProgress();
}

void MissionControl::FillRows() {
    auto resort = ManageResort::Instance();
    if (!resort) return;
    for (const Job& job : Missions::OpenJobs())
        if (const Decoration* piece = resort->Land().Piece(job.id))
            TheStage().Spawn("resort/mission", *gridView).Get<MissionItem>()->Fill(*piece);
}

void MissionControl::ShowProgress() {
    Rung rung = Missions::CurrentRung();
    Say(*this, "percent", std::to_string(rung.done) + "/" + std::to_string(rung.needed));
    Part(*this, "progress-bar")
        .Get<ProgressBar>()
        ->Set(rung.needed == 0 ? 1 : static_cast<float>(rung.done) / static_cast<float>(rung.needed));
}

void MissionControl::Do(MissionItem& row) {
    auto resort = ManageResort::Instance();
    if (IsClosing() || !resort) return;
    AudioManage::PlayButtonNormalClick();
    int job = row.Number();
    if (!Missions::Do(job)) {
        OpenPopup(HasPopup("more-cards") ? "more-cards" : "cards-info");
        return;
    }
    pearlText.RunTo(LevelProgress::Cards());
    if (auto bar = TopBarMap::Instance()) bar->UpdateCard();
    float takes = row.PayWith(Part(*this, "card-strip").PlaceOnCanvas());
    After(
        takes, "done", [this] { HidePopup(); }, Time::Real);
    resort->Rebuild(job, takes);
}

void MissionControl::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("pearlText", pearlText.text);
    f("gridView", gridView);
}
