#include "level_ui/ResultMusic.h"

#include <functional>

#include "app/AudioManage.h"
#include "platform/sound/SoundSource.h"
#include "popups/UIPopup.h"

static Task PlayMapMusicAfter(Ref<SoundSource> jingle) {
    std::function<bool()> isOver = [jingle] { return !jingle->IsPlaying(); };
    co_await Until(isOver);
    AudioManage::PlayMapMusic();
}

void PlayResultMusic(UIPopup& screen, const std::string& jingle) {
    AudioManage::MuteMusicAndLoops();
    auto& source = screen.node().Add<SoundSource>();
    // With only the sounds off, the jingle counts as music. Otherwise there would be silence for as long as it lasts.
    if (!AudioManage::IsSoundOn() && AudioManage::IsMusicOn()) source.group = "";
    source.Play("music/" + jingle);
    screen.Run(PlayMapMusicAfter(&source));
}
