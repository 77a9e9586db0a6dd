// Plays the game's sounds and music by purpose. content/audio/slots.json lists the clip of each numbered slot and
// when it is heard. Music or sounds that the player has switched off stay off when audio is unmuted.
#pragma once
#include <string>

#include "platform/sound/SoundSource.h"
#include "state/Singleton.h"

// Lists in slots.json.
enum class SoundList { LstSounds, SoundGamePlay1, cookingSound };

class AudioManage : public Singleton<AudioManage> {
  public:
    static void PlaySound(SoundList list, int slot);      // overlaps with other sounds
    static void PlayExclusive(SoundList list, int slot);  // cuts off the previous sound played this way

    // Voices of guests. `look` is the guest's appearance, such as "granny".
    static void PlayGuestHello(const std::string& look);  // one of four, chosen at random
    static void PlayGuestThanks(const std::string& look);
    static void PlayGuestComplaint(const std::string& look);  // about a wrong dish

    // Music loops until another song replaces it. `song` is a file in content/audio/music, such as "donut".
    static void PlayMusic(const std::string& song);
    static void PrepareMusic(const std::string& song);  // stops the old song; PlayMusic() starts the new one
    static void PlayMusicSlot(int slot);                // a song from the list LstSounds
    static void PlayMapMusic();                         // also unmutes the music; looping sounds stay muted

    static void SettingMusic(bool on);  // stores the player's choice
    static void SettingSound(bool on);
    static bool IsMusicOn();
    static bool IsSoundOn();

    static void PlayAllAudio();  // unmutes what the player hasn't switched off; called for each new scene
    static void MuteAllAudio();
    static void MuteMusicAndLoops();  // other sounds can still be heard

    static void PlayCongrat() { PlayExclusive(SoundList::LstSounds, 0); }  // a reward or decoration is shown
    static void PlaySoundTrash() { PlaySound(SoundList::LstSounds, 6); }
    static void PlayButtonClick() { PlaySound(SoundList::LstSounds, 7); }   // confirm, buy, claim
    static void PlayUpgrade() { PlayExclusive(SoundList::LstSounds, 12); }  // also for a new outfit
    static void PlayGameWin() { PlayExclusive(SoundList::LstSounds, 13); }
    static void PlayShowBubble() { PlayExclusive(SoundList::LstSounds, 14); }  // a guest orders
    static void PlayReveal() { PlaySound(SoundList::LstSounds, 15); }  // new food, an award, the next outfit
    static void PlayCollectCream() { PlayExclusive(SoundList::LstSounds, 17); }  // the player gets cupcakes
    static void PlayShowError() { PlayExclusive(SoundList::LstSounds, 20); }  // broken rule, wrong gift code
    static void PalySoundOpen2nd() { PlayExclusive(SoundList::LstSounds, 21); }  // a second chance is offered
    static void PlayLoadingSound() { PlaySound(SoundList::LstSounds, 22); }
    // An offer, gift, new place or new outfit appears.
    static void PlayIapSound() { PlaySound(SoundList::LstSounds, 23); }
    static void PlayGoalSound() { PlaySound(SoundList::LstSounds, 24); }
    static void PlayCameraSound() { PlaySound(SoundList::LstSounds, 28); }  // a guest takes a photo
    // An order, the level's goal or a job in the resort is complete.
    static void PlayOrderFinishSound() { PlaySound(SoundList::LstSounds, 29); }
    static void PlayTimeClockSound() { PlaySound(SoundList::LstSounds, 30); }
    static void PlayTimeUpSound() { PlaySound(SoundList::LstSounds, 31); }
    static void PlayLevelStartSound() { PlaySound(SoundList::LstSounds, 32); }
    static void PlayCharHappySound() { PlaySound(SoundList::LstSounds, 34); }  // the chef cheers
    // For a combo of 3 to 5 dishes.
    static void PlayComboSound(int dishes) { PlaySound(SoundList::LstSounds, 32 + dishes); }
    // A level on the map, or the counter of keys or cards, is tapped.
    static void PlayLvBtnClick() { PlaySound(SoundList::LstSounds, 38); }
    static void PlayLvClose() { PlaySound(SoundList::LstSounds, 39); }  // the player closes a popup
    // The same sound, for screens that close without UIPopup::Dismiss(), and for failed downloads.
    static void PlayButtonClose() { PlaySound(SoundList::LstSounds, 40); }
    static void PlayButtonNormalClick() { PlaySound(SoundList::LstSounds, 41); }  // all other buttons
    static void PlayPatienceRefill() { PlaySound(SoundList::LstSounds, 42); }
    static void PlayDecorate() { PlaySound(SoundList::LstSounds, 45); }  // fireworks; PlayCongrat() joins in
    static void PlayCollectKey() { PlaySound(SoundList::LstSounds, 48); }  // or a card

    static void PlayTray() { PlaySound(SoundList::SoundGamePlay1, 18); }
    // "Click": collected, or flies to its counter. "Run": the counter counts up.
    static void PlayClickCoin() { PlaySound(SoundList::SoundGamePlay1, 27); }
    static void PlayRunCoin() { PlaySound(SoundList::SoundGamePlay1, 28); }
    static void PlayClickDish() { PlaySound(SoundList::SoundGamePlay1, 29); }
    static void PlayClickLike() { PlaySound(SoundList::SoundGamePlay1, 30); }
    static void PlayClickGem() { PlaySound(SoundList::SoundGamePlay1, 31); }
    static void PlayRunGem() { PlaySound(SoundList::SoundGamePlay1, 32); }

    static void PlayPanStart() { PlaySound(SoundList::cookingSound, 6); }
    static void PlayBurnt() { PlaySound(SoundList::cookingSound, 8); }

    void OnCreate() override;

  private:
    Ref<SoundSource> _sound;  // for PlayExclusive
};
