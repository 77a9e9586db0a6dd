// Every sound of the game by what it is for. The clips of each slot stand in content/audio/slots.json.
#pragma once
#include <string>

#include "platform/scene/Component.h"

enum class SoundList { LstSounds, SoundGamePlay1, cookingSound };

class AudioManage : public Component {
  public:
    static Ref<AudioManage> Instance();

    static void PlaySlot(SoundList list, int slot);                // over whatever sounds
    static void PlayInstead(SoundList list, int slot);             // cuts off the one before
    static void PlayGuestClip(const std::string& look, int slot);  // 2 thanks, 6 wrong dish, 7 to 10 hello
    static void PlayMusic(const std::string& song, bool playNow);  // "donut"; loops
    static void PlayMusicSlot(int slot, bool playNow);
    static void PlayAllAudio();  // what MuteAllAudio silenced, as the player's switches say
    static void MuteAllAudio();
    static void MuteMusic();  // and all loops; what is played once is still heard

    static void PlayButtonNormalClick() { PlaySlot(SoundList::LstSounds, 41); }
    static void PlayButtonClick() { PlaySlot(SoundList::LstSounds, 7); }
    static void PlayButtonClose() { PlaySlot(SoundList::LstSounds, 40); }
    static void PlayOrderFinishSound() { PlaySlot(SoundList::LstSounds, 29); }
    static void PlayCameraSound() { PlaySlot(SoundList::LstSounds, 28); }
    static void PlaySoundTrash() { PlaySlot(SoundList::LstSounds, 6); }
    static void PlayCharHappySound() { PlaySlot(SoundList::LstSounds, 34); }
};
