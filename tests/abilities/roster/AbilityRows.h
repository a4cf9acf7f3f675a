#pragma once

#include <functional>

#include "battle/abilities/AbilityParameters.h"
#include "battle/abilities/AbilityTest.h"

// What one use of an ability comes to, with a wounded companion, on six zombies that stand at x = 3, 6 ... 18. The
// hero's tree is new: the ability is at level 1, and no talent is learnt.
struct Amount {
    // How the gauge's change since before the use is read: at its greatest, as it first moves, or by how long it lasts.
    enum class Reading { Peak, First, Seconds };

    // Another share of the expected amount that it may be off by. Say why.
    Amount Within(float share) const;

    std::string name;
    Reading reading;
    std::function<float()> gauge;
    float expected;
    // For damage: the weapon of whose plain damage it is a multiple.
    std::optional<AbilityDamageType> unit;
    float tolerance = 0.1f;
};

struct AbilityRow {
    const char* heroId;
    // The main one first: a use is interrupted once that has been seen.
    List<Amount> amounts;
    // Where chance takes part, the amounts are the mean of this many.
    int uses = 1;
    // Whether the hero's weapons may attack during the use.
    bool fires = false;
    // Whether the zombies leave their places when they are taunted.
    bool tauntedWalk = false;
    // The longest that things stay in the air, or lit, after a use.
    float secondsToSettle = 3;
    // Where the line of zombies begins, for an ability of short reach.
    Vec3 firstInLine{3, 0, 0};
};

// The table. Each file of rows derives from this, for the words below, and adds its rows as the program starts.
class AbilityRows : public AbilityTest {
public:
    static List<AbilityRow>& All();

protected:
    using enum AbilityDamageType;
    static constexpr int kSelf = 0, kCompanion = 1;

    static bool Add(const List<AbilityRow>& rows);

    // Taken by the zombie that is hurt most.
    static Amount Damage(AbilityDamageType weapon, float times);
    static Amount WaveDamage(AbilityDamageType weapon, float times);
    // The same in the first frame that hurts, before any bleeding or weakness adds to it.
    static Amount FirstBlow(AbilityDamageType weapon, float times);
    // While any zombie has it.
    static Amount DebuffSeconds(ZombieDebuff debuff, float seconds);
    static Amount TauntSeconds(float seconds);
    static Amount BuffValue(AbilityId mechanic, int slot, float percent);
    static Amount BuffSeconds(AbilityId mechanic, int slot, float seconds);
    // Of the companion's full health. They begin with a quarter.
    static Amount Healed(float percent);
    // How much farther the nearest zombie is from the hero.
    static Amount Pushed(float distance);
    static Amount Peak(std::string name, std::function<float()> gauge, float expected);
    static Amount SecondsOf(std::string name, std::function<float()> gauge, float seconds);

    static float HealthLost(const Zombie* zombie) { return (zombie->hp - zombie->currentHp).ToFloat_Unsafe(); }
    static float MostHealthLost();
};
