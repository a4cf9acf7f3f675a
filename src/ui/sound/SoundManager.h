#pragma once

#include <array>
#include <string>

#include "core/singletons/LoomSingleton.h"
#include "engine/audio/AudioClip.h"

class AudioSource;

// The game's one audio service: overlapping effects, plain or at a random pitch, and one looping tune. The player's
// sound and music switches gate every start.
class SoundManager : public LoomSingleton<SoundManager> {
public:
    bool SoundsLoaded() const { return soundsLoaded; }

    // Does nothing for an id that the table lacks.
    void PlaySound(std::string_view soundId);
    // These two throw for one.
    void PlaySoundEffect(std::string_view soundId);
    void PlaySoundEffectWithRandomPitch(std::string_view soundId);

    void PlayHeroAttackSound(std::string_view weaponType);
    void PlayHeroHitSound();
    void PlayZombieHitSound(std::string_view weaponType);
    void PlayZombieGrowlSound();
    void StopSFXSounds();

    // Without a tune, the one for where the player is. A tune that is playing is not started again.
    void PlayMusic(std::string musicTune = "");
    void StopMusic();
    std::string GetActionMusic() const;
    std::string GetMapMusic() const;
    // Empty while none is playing.
    const std::string& currentMusicTune() const { return currentMusicTune_; }

private:
    struct Sound {
        AudioClip clip;
        float volume;
    };

    void OnCreate() override;
    void OnEnable() override;

    Ref<AudioSource> CreatePlayer(std::string name);
    void PlayOn(AudioSource& player, std::string_view soundId);
    void PlayVariant(const std::string& soundId, std::string_view fallback);
    Routine PlayMusicDelayed(std::string tune);

    bool soundsLoaded = false;
    RoutineHandle musicDelayed;
    Ref<AudioSource> _audioSourceSFX;
    Ref<AudioSource> _audioSourceMusic;
    std::array<Ref<AudioSource>, 5> _audioSourceRandomPitch;
    OrderedMap<std::string, Sound> sounds;
    std::string currentMusicTune_;
};
