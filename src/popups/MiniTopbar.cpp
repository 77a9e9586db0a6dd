#include "popups/MiniTopbar.h"

#include "app/AudioManage.h"
#include "app/Boosters.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "popups/TimeText.h"
#include "popups/UIPopup.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/Hearts.h"
#include "state/ImmortalHeart.h"
#include "state/NotificationCenter.h"
#include "state/Outside.h"
#include "ui_fx/KeepsToEdge.h"

REGISTER_COMPONENT(MiniTopbar);

namespace {
constexpr float OthersLeaveIn = 0.35f, SlidesFor = 0.4f, Above = 195;
constexpr int BoosterSound = 16;

int AllBoosters() {
    int all = 0;
    for (int booster = 1; booster <= BoosterKinds; ++booster) all += GameData.Booster(booster);
    return all;
}

constexpr const char* Wallets[]{"wallet-coins", "wallet-gems", "wallet-boosters", "wallet-hearts"};

// In a bar with a single wallet, the bar itself is the wallet.
Node* Wallet(Node& bar, std::string_view name) {
    if (Node* its = bar.Find(name)) return its;
    return bar.Find(std::string(name) + "-text") ? &bar : nullptr;
}

// Opens the shop on the page that sells what this wallet holds.
void OpenShop(std::string_view wallet) {
    AudioManage::PlayButtonClick();
    Outside.LogAppEvent("Click_ShowShop", 1);
    OpenPopup("shop");
    NotificationCenter.PostNotification(wallet == "wallet-boosters" ? "HelpersWanted" : "GemsWanted");
}
}  // namespace

Ref<MiniTopbar> MiniTopbar::Instance() {
    auto all = TheStage().Root().GetAll<MiniTopbar>(false);
    return all.empty() ? nullptr : all.back();
}

void MiniTopbar::UpdateTopbar() {
    for (auto* bar : TheStage().Root().GetAll<MiniTopbar>(false)) bar->Run();
}

void MiniTopbar::Fields(FieldList& f) { f("opensShop", opensShop); }

void MiniTopbar::OnCreate() {
    auto find = [&](const char* name) {
        Node* label = node().Find(name);
        return label ? label->Get<Text>() : nullptr;
    };
    txtCoin.text = find("wallet-coins-text");
    txtGem.text = find("wallet-gems-text");
    txtBoost.text = find("wallet-boosters-text");
    txtHeart = find("wallet-hearts-text");
    for (const char* name : Wallets)
        if (Node* wallet = Wallet(node(), name); wallet && opensShop && !wallet->Get<Button>())
            wallet->Add<Button>().OnClick.Set([name] { OpenShop(name); });
    node().Add<KeepsToEdge>().edge = {node().at.x < 0 ? -1.0f : 1.0f, 1};
    if (Node* wallet = Wallet(node(), "wallet-hearts")) {
        endless = &wallet->AddChild("endless");
        endless->at = {wallet->Bounds().at.x + 22, 0};
        endless->scale = {0.8f, 0.8f};
        endless->Add<Image>().Show("hub/parts/heart-endless");
    }
    Outside.RedrawMiniTopbar = &MiniTopbar::UpdateTopbar;
    Outside.ShakeWallet = [](const std::string& wallet) {
        if (auto bar = Instance()) bar->Refuse(wallet);
    };
}

void MiniTopbar::OnEnable() {
    txtCoin.Show(GameConstan.GetCoin());
    txtGem.Show(GameConstan.GetGem());
    txtBoost.Show(AllBoosters());
    ShowHearts();
    Every(
        1, "hearts", [this] { ShowHearts(); }, Time::Real);
    SlideIn();
}

void MiniTopbar::SlideIn() {
    node().at.y += Above - std::exchange(above, Above);
    auto lower = [this](float now) { node().at.y += now - std::exchange(above, now); };
    Animate(node()).Value(Above, 0, lower).Over(SlidesFor).Delay(OthersLeaveIn).RealTime();
}

void MiniTopbar::Run() {
    if (txtCoin.RunTo(GameConstan.GetCoin())) AudioManage::PlayRunCoin();
    if (txtGem.RunTo(GameConstan.GetGem())) AudioManage::PlayRunGem();
    if (txtBoost.RunTo(AllBoosters())) AudioManage::PlaySlot(SoundList::LstSounds, BoosterSound);
    ShowHearts();
}

void MiniTopbar::ShowHearts() {
    if (!txtHeart) return;
    int seconds = SecondsOfImmortalHeart();
    endless->SetActive(seconds > 0);
    txtHeart->Say(seconds > 0 ? ClockText(seconds - 1) : std::to_string(RefillHeart().hearts));
}

void MiniTopbar::Refuse(std::string_view name) {
    Node* wallet = Wallet(node(), name);
    if (wallet && !HasTweens(*wallet)) Shake(*wallet);
}

Vec2 MiniTopbar::PlaceOf(std::string_view wallet) const {
    Node* its = node().name == wallet ? &node() : node().Find(wallet);
    Node& target = its ? *its : node();
    return target.ToCanvas() * Vec2{target.Bounds().at.x + 20, 0};
}
