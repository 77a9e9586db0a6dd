/*
 * Plays a node's clip through the shared Sound and keeps just the id of the latest playback.
 */
#include "platform/sound/SoundSource.h"

#include "platform/scene/FieldList.h"
#include "platform/sound/Sound.h"

REGISTER_COMPONENT(SoundSource);

void SoundSource::Fields(FieldList& f) {
    f("clip", clip);
    f("loop", loop);
    f("volume", volume);
    f("group", group);
}

void SoundSource::Play() {
    // Also sets the id to 0, so that IsPlaying is false if nothing starts below.
    Stop();
    if (IsActiveAndEnabled() && !clip.Empty()) playbackId = TheSound().Play(clip, volume, loop, group);
}

void SoundSource::Play(std::string_view newClip) {
    clip = newClip;
    Play();
}

void SoundSource::Stop() {
    TheSound().Stop(playbackId);
    playbackId = 0;
}

bool SoundSource::IsPlaying() const { return TheSound().IsPlaying(playbackId); }

void SoundSource::OnDisable() { Stop(); }
