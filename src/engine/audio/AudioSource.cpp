#include "engine/audio/AudioSource.h"

#include "engine/audio/Mixer.h"

REGISTER_COMPONENT(AudioSource)

// The mixer knows the voice of the source's own clip by the address of that field, and its one-shots by the source's.

void AudioSource::OnEnable() {
    if (playOnEnable) Play();
}

void AudioSource::SetVolume(float volume) {
    volume_ = Math::Clamp01(volume);
    if (Mixer* mixer = Mixer::current()) mixer->SetVolume(&clip_, volume_);
}

void AudioSource::Play() {
    if (!clip_ || !activeAndEnabled()) return;
    looping = loop_;
    if (Mixer* mixer = Mixer::current()) {
        mixer->Stop(&clip_);
        mixer->Play({&clip_, clip_, volume_, pitch_, loop_});
    }
}

void AudioSource::PlayOneShot(AudioClip clip, float volumeScale) {
    if (!clip || !activeAndEnabled()) return;
    if (Mixer* mixer = Mixer::current()) mixer->Play({this, clip, Math::Clamp01(volume_ * volumeScale), pitch_});
}

void AudioSource::Stop() {
    looping = false;
    if (Mixer* mixer = Mixer::current()) {
        mixer->Stop(&clip_);
        mixer->Stop(this);
    }
}

bool AudioSource::isPlaying() const {
    return looping || (Mixer::current() && Mixer::current()->IsPlaying(&clip_));
}
