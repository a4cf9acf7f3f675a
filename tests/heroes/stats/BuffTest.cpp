/*
 * Checks how buffs are created by battle events, how they add up and what ends them, using the
 * three-hero party of PartyTest. A test teaches hero 0 a talent with OnKill or gives a hero a
 * trinket ability, adjusts the returned node, raises an event through SkillsManager and reads the
 * total stat value. Effects that act directly are read from the hero, weapon or zombie they
 * change. Many checks run a frame first, because expiry and actions are handled as the game
 * updates.
 */
#include "PartyTest.h"
#include "battle/abilities/ActivatedAbility.h"
#include "battle/driver/LevelManager.h"
#include "heroes/stats/BuffDisplayManager.h"

namespace {

class BuffTest : public PartyTest {
protected:
    // Each call fills another blank node, so several talents can answer the same kill. The node is
    // returned by reference: changing it affects the kills that follow, which the tests use to
    // switch lifetime, caps or chance midway.
    static SkillTreeNode& OnKill(AbilityId id, BuffDurationType lasts, const std::string& heroTag = "Self") {
        SkillTreeNode& node = Learn(0, id, 10, heroTag);
        node.buffEventType = BuffEventType::on_own_kill;
        node.buffDurationType = lasts;
        return node;
    }
    static void Kill() { skills().CreateBuffsForEvent(BuffEventType::on_own_kill, hero(0)); }
    static double Damage(int slot = 0) { return Total(hero(slot), AbilityId::WeaponDamage); }
    static bool ShowsIcon() { return BuffDisplayManager::instance()->HasBuff(hero(0), BuffDisplayType::damage); }
};

TEST_F(BuffTest, BuffsStackToTheirCapsAndTheIconStaysUntilTheLastIsGone) {
    SkillTreeNode& node = OnKill(AbilityId::WeaponDamage, BuffDurationType::timer);
    node.timerInitial = 2;
    node.capStack = 3;
    Kill();
    RunFor(1);
    for (int i = 0; i < 5; ++i) Kill();
    // Six kills of 10 each would give 60, but the stack cap of 3 holds the total at 30. Hero 1
    // gets nothing, as the talent's tag is Self.
    EXPECT_EQ(Damage(), 30);
    EXPECT_EQ(Damage(1), 0);
    RunFor(1.5);
    // 2.5 seconds after the first kill its two-second timer has run out, while buffs from the
    // later kills still count. With the new one they would exceed 20, so the value cap decides.
    node.capValue = 20;
    Kill();
    EXPECT_EQ(Damage(), 20);
    EXPECT_TRUE(ShowsIcon());
    skills().ClearBuffs();
    EXPECT_FALSE(ShowsIcon());
}

TEST_F(BuffTest, EachLifetimeEndsWithItsOwnCause) {
    using enum BuffDurationType;
    const auto mission = MissionManager::instance()->currentMission = AddRunningMission("Test");
    SkillTreeNode& node = OnKill(AbilityId::WeaponDamage, permanent);
    const std::pair<BuffDurationType, std::function<void()>> cases[] = {
        {during_current_wave, [&] { ++mission->save->currentWave; }},
        {during_current_stage, [&] { ++mission->save->currentLevel; }},
        {until_target_change, [] { hero(0)->currentTarget = NewZombie(); }},
        {until_kill, [] { skills().CheckExpireBuffsForDuration(until_kill, hero(0)); }},
        {until_dodge, [] { hero(0)->ChangeState(hero(0)->dieState); }}};
    for (const auto& [lifetime, cause] : cases) {
        node.buffDurationType = lifetime;
        Kill();
        // With the last argument true, this check must leave the buff in place, even in the
        // until_kill case, whose cause below makes the same call without it.
        skills().CheckExpireBuffsForDuration(until_kill, hero(0), true);
        RunFrame();
        // Exactly 10 also shows that the previous case left nothing behind, since a leftover buff
        // would make it 20.
        EXPECT_EQ(Damage(), 10) << EnumName(lifetime);
        cause();
        RunFrame();
        EXPECT_EQ(Damage(), 0) << EnumName(lifetime);
    }
}

TEST_F(BuffTest, AnAbilityHoldsItsBuffsWhileItIsActive) {
    OnKill(AbilityId::WeaponDamage, BuffDurationType::while_ability_active, "Others");
    const auto ability = hero(0)->gameObject().AddComponent<ActivatedAbility>();
    // The component is switched off and its status set by hand, so the test decides when the
    // ability counts as active.
    ability->SetEnabled(false);
    ability->status = AbilityStatus::ACTIVE;
    skills().CreateBuffsWhileActivatedAbility(ability, hero(0));
    RunFrame();
    EXPECT_EQ(Damage(1), 10);
    ability->status = AbilityStatus::COOLDOWN;
    RunFrame();
    EXPECT_EQ(Damage(1), 0);
}

TEST_F(BuffTest, TheBuffsOfAHeroWhoLeftAreDroppedAndNeverBecomePartyWide) {
    OnKill(AbilityId::WeaponDamage, BuffDurationType::until_crit);
    Kill();
    // The exchange empties the party before the first hero is destroyed, and the loop walks the
    // old list it returned. Nothing is removed from a list that is being iterated.
    for (Hero* member : std::exchange(party(), {})) Destroy(member->gameObject());
    RunFrame();
    // An empty target asks for party-wide buffs. A buff whose hero is gone has no hero either, so
    // it must not be mistaken for one of those.
    EXPECT_EQ(Total({}, AbilityId::WeaponDamage), 0);
    RunFrame();
    EXPECT_TRUE(skills().GetSkill(AbilityId::WeaponDamage)->buffs().empty());
    EXPECT_FALSE(BuffDisplayManager::instance()->HasBuff(nullptr, BuffDisplayType::damage));
}

// A chance of -50 is one roll for the whole team, so a kill creates either 0 or 3 buffs, two
// distinct counts. With +50 each of the three heroes rolls alone and 0, 1, 2 and 3 all turn up.
// Over 200 rounds, missing one of these is practically impossible.
TEST_F(BuffTest, ANegativeChanceIsRolledOnceForAllTargets) {
    SkillTreeNode& node = OnKill(AbilityId::WeaponDamage, BuffDurationType::timer, "Team");
    const auto outcomes = [&](float chance) {
        node.chanceInitial = chance;
        OrderedSet<int> counts;
        for (int i = 0; i < 200; ++i) {
            skills().ClearBuffs();
            Kill();
            counts.Add(node.skill->buffs().count());
        }
        return counts.count();
    };
    EXPECT_EQ(outcomes(-50), 2);
    EXPECT_EQ(outcomes(50), 4);
}

TEST_F(BuffTest, ActionsRunOnceAndReviveNeedsNoLifetime) {
    OnKill(AbilityId::HeroHeal, BuffDurationType::once).timerInitial = 2;
    // No timer length is set for the revive, yet the dead hero must still come back.
    OnKill(AbilityId::HeroRevive, BuffDurationType::timer, "AllDead");
    OnKill(AbilityId::WeaponReload, BuffDurationType::once).weaponTags = {"Ranged"};
    OnKill(AbilityId::TauntRandomZombie, BuffDurationType::once);
    hero(0)->currentHealth = hero(0)->GetMaxHealth() / 2;
    hero(0)->rangedWeapon->reloadCounter = hero(0)->meleeWeapon->reloadCounter = 10;
    hero(1)->ChangeState(hero(1)->dieState);
    Kill();
    RunFor(1);
    // Healing by 10 percent once takes half health to 0.6. Applying it repeatedly during the
    // second would go past that.
    EXPECT_NEAR(hero(0)->GetPercentHealth(), 0.6, 1e-6);
    EXPECT_FALSE(hero(1)->IsDead());
    EXPECT_FLOAT_EQ(hero(0)->rangedWeapon->reloadCounter, 9);
    EXPECT_EQ(hero(0)->meleeWeapon->reloadCounter, 10);

    // The taunt was learned above, and this second kill finds the zombie that has just joined the
    // active ones.
    Zombie* zombie = LevelManager::instance()->activeZombies.emplace_back(NewZombie());
    Kill();
    RunFrame();
    EXPECT_EQ(zombie->target.get(), hero(0));
}

TEST_F(BuffTest, ActionsReachTheShieldAndTheMagazinesThatTheirTagsName) {
    OnKill(AbilityId::HeroHealProtection, BuffDurationType::once);
    SkillTreeNode& refill = OnKill(AbilityId::WeaponCapacity, BuffDurationType::once);
    refill.weaponTags = {"Ranged"};
    // 45 percent of a magazine of 8 is 3.6 rounds. The count, which starts at 1, has to end on the
    // whole number 4, and the melee weapon lacks the tag and keeps its 1.
    refill.valueInitial = 45;
    hero(0)->rangedWeapon->ammoMaxCapacity = 8;
    hero(0)->rangedWeapon->ammoCurrent = hero(0)->meleeWeapon->ammoCurrent = 1;
    Kill();
    RunFrame();
    EXPECT_NEAR((hero(0)->currentShieldValue / hero(0)->GetShieldCapacity()).ToDouble_Unsafe(), 0.1, 1e-6);
    EXPECT_EQ(hero(0)->rangedWeapon->ammoCurrent, 4);
    EXPECT_EQ(hero(0)->meleeWeapon->ammoCurrent, 1);
}

TEST_F(BuffTest, AHealthThresholdFiresOnlyWhenItIsCrossed) {
    TrinketAbility& ability = Hold(1, AbilityId::WeaponDamage, 10, "TriggerHero");
    ability.buffEventType = BuffEventType::on_other_health_below_value;
    ability.buffDurationType = BuffDurationType::until_kill;
    ability.secondaryValueInitial = 40;
    // Neither drop may fire: hero 0 was already at the limit of 40 percent, and hero 1 holds the
    // trinket, so that loss is not another hero's. The later fall from 0.5 to 0.4 fires, because
    // reaching the limit exactly counts.
    skills().CreateBuffsForHealthDropEvent(hero(0), 0.4f, 0.3f);
    skills().CreateBuffsForHealthDropEvent(hero(1), 0.5f, 0.3f);
    EXPECT_EQ(Damage(0) + Damage(1), 0);
    skills().CreateBuffsForHealthDropEvent(hero(0), 0.5f, 0.4f);
    EXPECT_EQ(Damage(0), 10);
}

TEST_F(BuffTest, LuckChoosesTheValueOfAPartyWideBuff) {
    SkillTreeNode& node = OnKill(AbilityId::HeroAuraExtraGold, BuffDurationType::during_current_wave, "GLOBAL");
    node.buffEventType = BuffEventType::on_wave_start_tucson;
    node.secondaryValueInitial = -4;
    for (const bool lucky : {true, false}) {
        skills().ClearBuffs();
        LevelManager::instance()->luckyWave = lucky;
        skills().CreateTucsonWaveStartBuffs();
        // A lucky wave uses the initial value 10 and any other wave the secondary value -4. The
        // sum belongs to the party as a whole, so asking for hero 0 gives 0.
        EXPECT_EQ(Total({}, AbilityId::HeroAuraExtraGold), lucky ? 10 : -4);
        EXPECT_EQ(Total(hero(0), AbilityId::HeroAuraExtraGold), 0);
    }
}

TEST_F(BuffTest, ADebuffTalentAnswersOnlyItsOwnHeroesHits) {
    SkillTreeNode& node = OnKill(AbilityId::HeroAuraZombieDebuff, BuffDurationType::once);
    node.buffEventType = BuffEventType::on_zombie_hit;
    node.zombieDebuff = ZombieDebuff::Slowed;
    Zombie* zombie = NewZombie();
    // The order matters: hero 1 has to hit first, since the zombie would already be slowed after a
    // hit by hero 0, who owns the talent.
    for (const int hitter : {1, 0}) {
        skills().CreateDebuffsForZombieEvent(zombie, BuffEventType::on_zombie_hit, hero(hitter));
        EXPECT_EQ(zombie->HasEffect(ZombieDebuff::Slowed), hitter == 0);
    }
}

}  // namespace
