#include "popups/MiniTopbar.h"

#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "app/Boosters.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "popups/TimeText.h"
#include "popups/UIPopup.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/Hearts.h"
#include "state/ImmortalHeart.h"
#include "state/NotificationCenter.h"
#include "ui_fx/EdgeAnchor.h"

REGISTER_COMPONENT(MiniTopbar);

namespace {
constexpr float SlideDelay = 0.35f, SlideSeconds = 0.4f, HiddenOffset = 195;
constexpr int BoosterSound = 16;  // slot in the list of sounds

int BoosterTotal() {
    int total = 0;
    for (int booster = 1; booster <= BoosterKindCount; ++booster) total += GameData.BoosterCount(booster);
    return total;
}

// A tap on these wallets opens the shop. It sells no hearts, so their wallet has no plus and ignores taps.
constexpr const char* ShopWallets[]{"wallet-coins", "wallet-gems", "wallet-boosters"};

// In a bar for a single currency, the bar itself is the wallet, so only the text has the wallet's name.
Node* FindWallet(Node& bar, std::string_view name) {
    if (Node* wallet = bar.Find(name)) return wallet;
    return bar.Find(std::string(name) + "-text") ? &bar : nullptr;
}

// Opens the shop on its page with boosters or, for any other wallet, on the page with gems.
void OpenShop(std::string_view wallet) {
    AudioManage::PlayButtonClick();
    AppHooks.LogAppEvent("Click_ShowShop", 1);
    OpenPopup("shop");
    NotificationCenter.PostNotification(wallet == "wallet-boosters" ? "BoostersWanted" : "GemsWanted");
}
}  // namespace

Ref<MiniTopbar> MiniTopbar::Instance() {
    auto bars = TheStage().Root().GetAllActive<MiniTopbar>();
    return bars.empty() ? nullptr : bars.back();  // the last one belongs to the newest popup
}

void MiniTopbar::UpdateTopbar() {
    for (auto* bar : TheStage().Root().GetAllActive<MiniTopbar>()) bar->UpdateNumbers();
}

void MiniTopbar::Fields(FieldList& f) { f("opensShop", opensShop); }

void MiniTopbar::OnCreate() {
    auto findText = [&](const char* name) {
        Node* label = node().Find(name);
        return label ? label->Get<Text>() : nullptr;
    };
    txtCoin.text = findText("wallet-coins-text");
    txtGem.text = findText("wallet-gems-text");
    txtBoost.text = findText("wallet-boosters-text");
    txtHeart = findText("wallet-hearts-text");
    for (const char* name : ShopWallets)
        if (Node* wallet = FindWallet(node(), name); wallet && opensShop && !wallet->Get<Button>())
            wallet->Add<Button>().OnClick.Set([this, name] {
                // A booster offer that is closing has already resumed the level.
                const auto* popup = node().GetInParents<UIPopup>();
                if (!popup || !popup->IsClosing()) OpenShop(name);
            });
    // Keeps the bar in its upper corner on wider and taller screens.
    node().Add<EdgeAnchor>().edge = {node().position.x < 0 ? -1.0f : 1.0f, 1};
    if (Node* wallet = FindWallet(node(), "wallet-hearts")) {
        unlimitedHeartsIcon = &wallet->AddChild("endless");
        unlimitedHeartsIcon->position = {wallet->Bounds().origin.x + 22, 0};
        unlimitedHeartsIcon->scale = {0.8f, 0.8f};
        unlimitedHeartsIcon->Add<Image>().SetPicture("hub/parts/heart-endless");
    }
    AppHooks.RedrawMiniTopbar = &MiniTopbar::UpdateTopbar;
}

void MiniTopbar::OnEnable() {
    txtCoin.Show(GameConstan.GetCoin());
    txtGem.Show(GameConstan.GetGem());
    txtBoost.Show(BoosterTotal());
    ShowHearts();
    Every(RealSeconds(1), "hearts", [this] { ShowHearts(); });
    SlideIn();
}

// setOffset adds only the change since its last call, because the EdgeAnchor moves the bar, too.
void MiniTopbar::SlideIn() {
    auto setOffset = [this](float offset) { node().position.y += offset - std::exchange(slideOffset, offset); };
    setOffset(HiddenOffset);
    Animate(node()).Value(HiddenOffset, 0, setOffset).Over(SlideSeconds).Delay(SlideDelay).RealTime();
}

// CountTo() returns true only if the number rises, so spending makes no sound here.
void MiniTopbar::UpdateNumbers() {
    if (txtCoin.CountTo(GameConstan.GetCoin())) AudioManage::PlayRunCoin();
    if (txtGem.CountTo(GameConstan.GetGem())) AudioManage::PlayRunGem();
    if (txtBoost.CountTo(BoosterTotal())) AudioManage::PlaySound(SoundList::LstSounds, BoosterSound);
    ShowHearts();
}

void MiniTopbar::ShowHearts() {
    if (!txtHeart) return;
    int unlimitedSeconds = UnlimitedHeartSecondsLeft();
    unlimitedHeartsIcon->SetActive(unlimitedSeconds > 0);
    // In the last second before unlimited hearts end, the clock shows 00:00.
    txtHeart->SetText(unlimitedSeconds > 0 ? ClockText(unlimitedSeconds - 1)
                                           : std::to_string(AddRegeneratedHearts().hearts));
}

// If the bar has no node of this name, rewards fly to the bar itself.
Vec2 MiniTopbar::PositionOf(std::string_view wallet) const {
    Node* found = node().name == wallet ? &node() : node().Find(wallet);
    Node& target = found ? *found : node();
    constexpr float IconX = 20;  // from the left edge
    return target.ToCanvas() * Vec2{target.Bounds().origin.x + IconX, 0};
}
