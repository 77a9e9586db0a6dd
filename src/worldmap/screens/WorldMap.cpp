/*
 * Draws a card and a button for each world from the saved progress, and unlocks the next world
 * when it is due. OnShow draws all cards before it starts Unlock, so the animation begins on a
 * card that still looks locked. UpdateCard and UpdateButton keep no state of their own. They read
 * LevelProgress, WorldProgress, Packs and GameSetting each time, so they have to be called again
 * after any of these change. UpdateCard ends with UpdateButton, while a change in downloads needs
 * only the latter.
 */
#include "worldmap/screens/WorldMap.h"

#include <string>

#include "app/AudioManage.h"
#include "app/DownloadHandle.h"
#include "app/Packs.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/ProgressBar.h"
#include "platform/widgets/Text.h"
#include "popups/Parts.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/NotificationCenter.h"
#include "state/Restaurants.h"
#include "worldmap/UIMapHandle.h"
#include "worldmap/WorldProgress.h"

REGISTER_COMPONENT(WorldMap);

namespace {
std::string WorldNodeName(int world) { return "world-" + std::to_string(world); }
// World 1 is always unlocked, so there is always a previous world to check.
bool CanUnlock(int world) {
    return !LevelProgress::IsWorldUnlocked(world) && WorldProgress::Of(world - 1).HasAllKeys();
}
}  // namespace

void WorldMap::OnShow() {
    int worldToUnlock = 0;  // at most one each time the screen opens
    for (const World& world : Worlds) {
        UpdateCard(world.id);
        // The first match wins. If the player has all keys of worlds 1 and 2 but both 2 and 3 are
        // locked, world 2 is unlocked now and world 3 the next time the screen opens.
        if (worldToUnlock == 0 && CanUnlock(world.id)) worldToUnlock = world.id;
    }
    if (worldToUnlock != 0) Run(Unlock(worldToUnlock));
    // The buttons also show downloads. OnUncovered updates them when one has finished or failed.
    for (const char* notification : {"PackArrived", "PacksFailed"})
        NotificationCenter.AddObserver(*this, notification, [this](const Json&) { OnUncovered(); });
}

void WorldMap::OnUncovered() {
    // Downloads change only what the buttons say, so the cards needn't be drawn again.
    for (const World& world : Worlds) UpdateButton(world.id);
}

void WorldMap::UpdateCard(int world) {
    const std::string card = WorldNodeName(world) + "/card", number = std::to_string(world);
    const bool isUnlocked = LevelProgress::IsWorldUnlocked(world), isHere = world == GameSetting.IDWorldMap;
    const auto progress = WorldProgress::Of(world);
    const bool isDone = progress.HasAllKeys();
    ShowPicture(*this, card,
                isHere       ? "hub/parts/world-card-here"
                : isUnlocked ? "hub/parts/world-card"
                             : "hub/parts/world-card-locked");
    ShowPicture(*this, card + "/postcard", "hub/parts/postcard-" + number + (isUnlocked ? "" : "-locked"));
    ShowPicture(*this, card + "/stamp", isUnlocked ? "hub/parts/stamp-" + number : "hub/parts/stamp-locked");
    Part(*this, card + "/name").colour = Color::FromHex(isUnlocked ? "#7a3b22" : "#75648f");
    // Each level has one key.
    Part(*this, card + "/keys")
        .Get<ProgressBar>()
        ->SetValue(static_cast<float>(progress.keyCount) / static_cast<float>(progress.levelCount));
    SetText(*this, card + "/keys-count",
            std::to_string(progress.keyCount) + " / " + std::to_string(progress.levelCount));
    ShowPart(*this, card + "/done", isDone);
    ShowPart(*this, card + "/avatar", isHere);

    // Says that the player is here, or how to unlock the world. Once all keys are won, it gives way to the stars.
    ShowPart(*this, card + "/state", !isDone && (isHere || !isUnlocked));
    Part(*this, card + "/state").colour = Color::FromHex(isUnlocked ? "#1c8f86" : "#7c6a99");
    // Checking isUnlocked is enough here: the text of an unlocked world is visible only if the
    // player is there. A locked world names the one before it, whose keys are needed.
    if (isUnlocked) SetTextKey(*this, card + "/state", "WorldHere");
    else
        SetTextKey(*this, card + "/state", "WorldLocked", {Translate("WorldName" + std::to_string(world - 1))});
    ShowPart(*this, card + "/stars", isDone);
    // A level has up to three stars, so a world of 40 levels shows a total of 120.
    SetText(*this, card + "/stars-count",
            std::to_string(progress.WonStars()) + " / " + std::to_string(3 * progress.levelCount));
    UpdateButton(world);
}

// The newest unlocked world has a green button, earlier worlds have blue ones and locked worlds grey ones.
void WorldMap::UpdateButton(int world) {
    const std::string button = WorldNodeName(world) + "/button";
    const bool isUnlocked = LevelProgress::IsWorldUnlocked(world), isHere = world == GameSetting.IDWorldMap;
    // With worlds 1 to 3 unlocked, only world 3 is the newest.
    const bool isNewest = isUnlocked && !LevelProgress::IsWorldUnlocked(world + 1);
    const std::string_view pack = FindWorld(world)->pack;
    // The player's own world says "Play" even if it isn't the newest. The newest one does so only
    // once its pack is installed; until then its button is about the download.
    const bool isPlayButton = isHere || (isNewest && Packs::IsInstalled(pack));
    ShowPicture(*this, button,
                isNewest     ? "ui/button-green"
                : isUnlocked ? "screens/parts/button-blue"
                             : "ui/button-grey");
    // The card and the button react to taps alike, so both are switched together.
    for (const std::string& name : {button, WorldNodeName(world) + "/card"})
        Part(*this, name).Get<Button>()->interactable = isUnlocked;
    ShowPart(*this, button + "/sign", isPlayButton);
    ShowPart(*this, button + "/lock", !isUnlocked);
    ShowPart(*this, button + "/words", isUnlocked);
    Node& label = Part(*this, button + "/words");
    // Next to the sign, the words get less width and move to the right. Both cases set both values
    // because the same button can change from one to the other, for instance when a newer world is
    // unlocked.
    label.position.x = isPlayButton ? 16 : 0;
    label.size.x = isPlayButton ? 142 : 190;
    label.Get<Text>()->outline = Color::FromHex(isNewest ? "#2f6d10" : "#14588f");
    // The order matters: "Play" comes before the checks of the pack, and "Download" is left for a
    // pack that is neither installed nor on its way.
    SetTextKey(*this, button + "/words",
               isPlayButton                          ? "Play"
               : Packs::IsInstalled(pack)            ? "WorldVisit"
               : DownloadHandle::IsDownloading(pack) ? "Downloading"
                                                     : "Download");
}

// Shakes the lock, lets it drop off, and only then saves that the world is unlocked and redraws
// what depends on it.
Task WorldMap::Unlock(int world) {
    Node &card = Part(*this, WorldNodeName(world) + "/card"),
         &lock = Part(*this, WorldNodeName(world) + "/button/lock");
    // The animation below moves the lock, so its place is kept to put it back afterwards.
    const Vec2 lockPosition = lock.position;
    co_await RealSeconds(1);
    // Six turns of 0.06 seconds, alternately to 9 and -9 degrees, take about 0.36 seconds.
    for (int shake = 0; shake < 6; ++shake) {
        lock.rotation = shake % 2 ? -9.0f : 9.0f;
        co_await RealSeconds(0.06f);
    }
    lock.rotation = 0;
    AudioManage::PlayIapSound();  // despite its name, not only for purchases
    ShowPicture(*this, WorldNodeName(world) + "/button/lock", "hub/parts/lock-open");
    Animate(lock).MoveBy({0, -50}).FadeAllTo(0).Over(0.6f).Ease(Ease::InQuad).RealTime();
    // As long as the animation above, which isn't awaited itself. Keep the two equal, or the lock
    // is put back while it is still moving.
    co_await RealSeconds(0.6f);
    // Nothing is saved before this point. If the game ends during the animation, the next OnShow
    // finds the world still locked and starts again. The updates below read the saved state, so
    // they must come after it.
    LevelProgress::UnlockWorld(world);
    lock.position = lockPosition;
    UpdateCard(world);
    UpdateButton(world - 1);  // no longer the newest
    for (float x : {-90.0f, 90.0f})
        Burst("confetti", node(), card.CanvasPosition() + Vec2{x, 150}).node().scale = {1.6f, 1.6f};
    // The card swells to 108 percent and springs back, half a second in all. Nothing waits for it.
    Animate(card).ScaleTo(1.08f).Over(0.15f).Next().ScaleTo(1).Over(0.35f).Ease(Ease::OutBack).RealTime();
}

void WorldMap::Enter(int world) {
    auto mapUI = UIMapHandle::Instance();
    // Checks the lock itself instead of relying on the buttons being disabled. A refused tap makes
    // no sound, since this comes before the click.
    if (!mapUI || IsClosing() || !LevelProgress::IsWorldUnlocked(world)) return;
    AudioManage::PlayButtonNormalClick();
    if (world == GameSetting.IDWorldMap) HidePopup();
    else mapUI->LoadingMap(world);
}

void WorldMap::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("Enter", &WorldMap::Enter);
}
