#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

// Plays a clip of its own, once or in a loop, and any number of overlapping one-shots. Sound has no position and
// ignores the time scale. Disabling the source silences it.
class AudioSource : public Component {
public:
    void OnEnable() override;
    void OnDisable() override { Stop(); }

    AudioClip clip() const { return clip_; }
    float volume() const { return volume_; }
    float pitch() const { return pitch_; }
    bool loop() const { return loop_; }
    // The clip, pitch and loop apply from the next start on; the volume also to the source's own clip as it plays.
    void SetClip(AudioClip clip) { clip_ = clip; }
    void SetPitch(float pitch) { pitch_ = pitch; }
    void SetLoop(bool loop) { loop_ = loop; }
    void SetVolume(float volume);

    // Starts the source's own clip from its beginning.
    void Play();
    void PlayOneShot(AudioClip clip, float volumeScale = 1);
    // Stops the one-shots too.
    void Stop();
    // Of its own clip. A loop counts as playing until it is stopped, with or without a sound device.
    bool isPlaying() const;

    FIELDS(clip_, volume_, pitch_, loop_, playOnEnable)

private:
    AudioClip clip_;
    float volume_ = 1;
    float pitch_ = 1;
    bool loop_ = false;
    bool playOnEnable = false;
    bool looping = false;
};
