#include "AbilityRows.h"

// The agents, the archers and the fairground's heroes.
class AgentAndArcherRows : AbilityRows {
    using enum ZombieDebuff;

    static float Standing() {
        return static_cast<float>(std::ranges::count_if(wave(), [](Zombie* zombie) { return !zombie->IsDead(); }));
    }

    static inline const bool added = Add({
        {.heroId = "H_055_Coney", .amounts = {FirstBlow(MeleeDamage, 2.5f), TauntSeconds(8)}, .tauntedWalk = true},
        {"H_056_Joliet",
         {BuffValue(AbilityId::WeaponAttackSpeed, kCompanion, 100),
          BuffSeconds(AbilityId::WeaponAttackSpeed, kCompanion, 6), TauntSeconds(6 - 0.4f)}},
        {"H_057_Daytona", {Healed(35)}},
        // A shot each second from 0.5 s on, for 8 s.
        {"H_058_51", {FirstBlow(PrimaryDamage, 4), WaveDamage(PrimaryDamage, 8 * 4)}},
        {"H_059_Bridgeport", {Damage(PrimaryDamage, 2 * 3.5f)}},
        {"H_060_Buckingham", {Peak("zombies standing", Standing, -1), Damage(PrimaryDamage, 12)}},
        {"H_061_Darrington", {Damage(PrimaryDamage, 6.5f)}},
        {.heroId = "H_062_CupidShreve", .amounts = {DebuffSeconds(Swooning, 6)}, .secondsToSettle = 8},
        {"H_063_AgentInsect", {DebuffSeconds(Confused, 5)}},
        {"H_064_AgentV", {Damage(PrimaryDamage, 6)}},
        {"H_065_AgentW", {DebuffSeconds(Confused, 4)}},
        {"H_066_AgentX", {DebuffSeconds(Frozen, 4)}},
        {"H_067_AgentY", {FirstBlow(PrimaryDamage, 4), WaveDamage(PrimaryDamage, 4 * 4 * 4)}},
    });
};
