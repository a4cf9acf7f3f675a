#include "ui/sound/SoundManager.h"

#include "battle/driver/LevelManager.h"
#include "core/tables/SoundsData.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Random.h"
#include "engine/ui/widgets/Button.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"

REGISTER_COMPONENT(SoundManager)

namespace {

constexpr float kLowestPitch = 0.75f;
constexpr float kPitchStep = 0.1f;
constexpr int kHeroHitSounds = 3;
constexpr int kZombieGrowls = 5;

bool SoundIsOn() {
    return GameLoadingManager::exists() && GameLoadingManager::instance()->soundOn;
}

bool SpecialSkinsAreOn() {
    return GameVars::enableSpecialZombiesSkins && GameVars::specialZombiesSkinSwitch >= 1;
}

}  // namespace

void SoundManager::OnCreate() {
    LoomSingleton::OnCreate();
    _audioSourceSFX = CreatePlayer("AudioSourceSFX");
    _audioSourceMusic = CreatePlayer("AudioSourceMusic");
    float pitch = kLowestPitch;
    for (Ref<AudioSource>& player : _audioSourceRandomPitch) {
        player = CreatePlayer("AudioSourceRandomPitch");
        player->SetPitch(pitch);
        pitch += kPitchStep;
    }
    for (const SoundEntry& row : SoundsData::Get().list) sounds[row.eventID] = {row.clip, row.volume};
    soundsLoaded = true;
    Button::anyClicked().Add(this, [this](const Button& button) {
        if (!button.silent()) PlaySound("regular_click");
    });
}

void SoundManager::OnEnable() {
    gameObject().KeepAcrossScenes();
}

Ref<AudioSource> SoundManager::CreatePlayer(std::string name) {
    return GameObject::Create(std::move(name), &gameObject())->AddComponent<AudioSource>();
}

void SoundManager::PlaySound(std::string_view soundId) {
    if (sounds.Contains(soundId)) PlaySoundEffect(soundId);
}

void SoundManager::PlaySoundEffect(std::string_view soundId) {
    if (soundsLoaded && SoundIsOn() && !soundId.empty()) PlayOn(*_audioSourceSFX, soundId);
}

void SoundManager::PlaySoundEffectWithRandomPitch(std::string_view soundId) {
    if (!SoundIsOn() || soundId.empty()) return;
    PlayOn(*_audioSourceRandomPitch[Random::Range(0, static_cast<int>(_audioSourceRandomPitch.size()))], soundId);
}

void SoundManager::PlayOn(AudioSource& player, std::string_view soundId) {
    const Sound& sound = sounds.At(soundId);
    player.PlayOneShot(sound.clip, sound.volume);
}

void SoundManager::PlayVariant(const std::string& soundId, std::string_view fallback) {
    PlaySoundEffectWithRandomPitch(sounds.Contains(soundId) ? soundId : fallback);
}

void SoundManager::PlayHeroAttackSound(std::string_view weaponType) {
    PlayVariant(fmt::format("hero_attack{}", weaponType), "hero_attackHandgun");
}

void SoundManager::PlayHeroHitSound() {
    PlayVariant(fmt::format("hero_hit{}", Random::Range(1, kHeroHitSounds + 1)), "hero_hit1");
}

void SoundManager::PlayZombieHitSound(std::string_view weaponType) {
    PlayVariant(fmt::format("zombie_hit{}", weaponType), "zombie_hitHandgun");
}

void SoundManager::PlayZombieGrowlSound() {
    PlayVariant(fmt::format("zombie_walk{}", Random::Range(1, kZombieGrowls + 1)), "zombie_walk1");
}

void SoundManager::StopSFXSounds() {
    if (_audioSourceSFX) _audioSourceSFX->Stop();
    for (const Ref<AudioSource> player : _audioSourceRandomPitch) player->Stop();
}

std::string SoundManager::GetActionMusic() const {
    return SpecialSkinsAreOn() ? "music_action_special" : "music_action";
}

std::string SoundManager::GetMapMusic() const {
    return SpecialSkinsAreOn() ? "music_map_special" : "music_map";
}

void SoundManager::PlayMusic(std::string musicTune) {
    if (musicTune.empty()) {
        const bool inBattle = LevelManager::exists() && LevelManager::instance()->IsMissionOngoing();
        musicTune = inBattle ? GetActionMusic() : GetMapMusic();
    }
    musicDelayed.Stop();
    musicDelayed = StartRoutine(PlayMusicDelayed(std::move(musicTune)));
}

Routine SoundManager::PlayMusicDelayed(std::string tune) {
    do {
        co_await EndOfFrame();
    } while (!soundsLoaded);
    if (!GameLoadingManager::instance()->musicOn || (_audioSourceMusic->isPlaying() && currentMusicTune_ == tune))
        co_return;
    const Sound& sound = sounds.At(tune);
    _audioSourceMusic->SetClip(sound.clip);
    _audioSourceMusic->SetVolume(sound.volume);
    _audioSourceMusic->SetLoop(true);
    _audioSourceMusic->Play();
    currentMusicTune_ = std::move(tune);
}

void SoundManager::StopMusic() {
    if (_audioSourceMusic) _audioSourceMusic->Stop();
    currentMusicTune_.clear();
}
