#include "battle/driver/ZombieWaveManager.h"

#include "battle/driver/LevelManager.h"
#include "battle/zombies/ZombieNumbers.h"
#include "heroes/stats/SkillsManager.h"
#include "missions/model/MissionManager.h"

REGISTER_COMPONENT(ZombieWaveManager)

namespace {

constexpr float kGreatestAuraPercent = 90;
// Shares are floats, so a count that should be whole can come out a hair above.
constexpr double kCountTolerance = 1e-5;
constexpr ZombieTypes kSpecialKinds[] = {ZombieTypes::Zb_S_Frozen, ZombieTypes::Zb_S_Explosive,
                                         ZombieTypes::Zb_S_Football, ZombieTypes::Zb_S_Shield,
                                         ZombieTypes::Zb_S_Pinata};

const ZombieDefinition& DefinitionOf(ZombieTypes kind) {
    return MissionManager::instance()->zombieDefinitions.At(kind);
}

float DrawSpawnOffset(ZombieTypes kind) {
    const ZombieDefinition& definition = DefinitionOf(kind);
    return Random::Range(definition.spawnDistMin, definition.spawnDistMax);
}

ZombieDef MakeZombie(ZombieTypes kind, const GVNumber& hp, const GVNumber& standardDamage) {
    return {kind, hp, standardDamage * DefinitionOf(kind).damage, DrawSpawnOffset(kind)};
}

void AddRegularZombies(ZombieWave& wave, const ZombieWaveTemplate& waveTemplate, const GVNumber& health,
                       const GVNumber& damage, int averageCount) {
    for (const auto& [kind, share] : waveTemplate.zombieHealthRelative) {
        // The wave's health cancels out of the count, so that no rounding of big numbers can change it.
        const double exactCount = static_cast<double>(share) * averageCount / DefinitionOf(kind).hp;
        if (!(exactCount > 0) || std::isinf(exactCount)) {
            throw GameError(fmt::format("a wave cannot hold {} zombies of kind {}", exactCount, EnumName(kind)));
        }
        const int count = std::max(1, Math::TruncateToInt(std::ceil(exactCount - kCountTolerance)));
        const GVNumber each = health * share / count;
        for (int i = 0; i < count; ++i) wave.zombies.push_back(MakeZombie(kind, each, damage));
    }
}

std::optional<ZombieTypes> DrawSpecialKind(const OrderedMap<ZombieTypes, float>& weights) {
    float total = 0;
    for (const ZombieTypes kind : kSpecialKinds) total += weights.ValueOr(kind);
    float draw = Random::Range(0.0f, total);
    for (const ZombieTypes kind : kSpecialKinds) {
        if (!weights.Contains(kind)) continue;
        draw -= weights.At(kind);
        if (draw <= 0) return kind;
    }
    return std::nullopt;
}

// A special zombie takes the place, health and damage of a regular one.
void RollSpecialZombies(ZombieWave& wave, const ZombieWaveTemplate& waveTemplate, const Mission& mission,
                        WaveType wtype) {
    if (mission.specialZombieLimitPerWave() < 1) return;
    const bool rolled = Random::Value() < mission.specialZombiePercent();
    if (!rolled || wtype != WaveType::Standard || wave.zombies.empty()) return;

    for (int left = Random::Range(1, mission.specialZombieLimitPerWave()); left > 0; --left) {
        const std::optional<ZombieTypes> kind = DrawSpecialKind(waveTemplate.specialPercent);
        if (!kind) continue;
        ZombieDef& zombie = wave.zombies[Random::Range(0, wave.zombies.count())];
        zombie.type = *kind;
        zombie.spawnPositionPreference = DrawSpawnOffset(*kind);
    }
}

float AuraFactor(AbilityId aura) {
    return 1 - std::min(SkillsManager::GetTotalSkillValue(aura).ToFloat_Unsafe(), kGreatestAuraPercent) / 100;
}

void ApplyPartyAuras(ZombieWave& wave) {
    const float damageFactor = AuraFactor(AbilityId::HeroAuraZombieDpsDecrease);
    const float healthFactor = AuraFactor(AbilityId::HeroAuraZombieHpDecrease);
    for (ZombieDef& zombie : wave.zombies) {
        zombie.damage *= damageFactor;
        zombie.hp *= healthFactor;
    }
}

void AlignFront(ZombieWave& wave) {
    if (wave.zombies.empty()) return;
    const float front = std::ranges::min(wave.zombies, {}, &ZombieDef::spawnPositionPreference).spawnPositionPreference;
    for (ZombieDef& zombie : wave.zombies) zombie.spawnPositionPreference -= front;
}

}  // namespace

std::optional<ZombieWave> ZombieWaveManager::GetZombieWave(const ZombieWaveTemplate& waveTemplate, Mission* mission,
                                                           WaveType wtype) const {
    const Ref<ZombieNumbers> numbers = ZombieNumbers::instance();
    return GetZombieWave(waveTemplate, numbers->GetZombiesHealth(wtype), numbers->GetZombiesDamage(wtype), mission,
                         wtype);
}

std::optional<ZombieWave> ZombieWaveManager::GetZombieWave(const ZombieWaveTemplate& waveTemplate, GVNumber hp,
                                                           GVNumber damage, Mission* mission, WaveType wtype) const {
    if (!mission) mission = MissionManager::CurrentMission();
    if (!LevelManager::exists() || !MissionManager::exists() || !mission) return std::nullopt;

    const bool isHorde = wtype == WaveType::Horde || wtype == WaveType::HordeAndBoss;
    const int averageCount = isHorde ? waveTemplate.averageZombiesNumber : mission->averageZombies();
    const GVNumber bossHealth = wtype == WaveType::Boss ? hp * waveTemplate.bossesHpSlice : GVNumber::Zero;

    ZombieWave wave;
    AddRegularZombies(wave, waveTemplate, hp - bossHealth, damage, averageCount);
    RollSpecialZombies(wave, waveTemplate, *mission, wtype);
    if (wtype == WaveType::Boss) {
        wave.zombies.push_back(MakeZombie(ZombieTypes::Zb_Boss_01, bossHealth, damage));
        wave.zombies.back().isBoss = true;
    }
    ApplyPartyAuras(wave);
    AlignFront(wave);
    return wave;
}
