#include "battle/combat/damage/DamageInformation.h"
#include "core/events/NotificationCenter.h"
#include "core/tables/Tables.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/SkillsManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/model/GoldNumbers.h"
#include "rewards/grant/RewardsManager.h"
#include "support/BattleTest.h"

namespace {

// The shipped talents, trinkets and rules, in the real battle.
class ShippedPerksTest : public BattleTest {
protected:
    static void Wear(const std::string& heroId, const std::string& trinketId) {
        TrinketsManager::EquipTrinketOnHero(heroId, *TrinketsManager::CreateNewTrinket(trinketId));
    }
    static void Raise(Rule& rule, int level) {
        rule.isUnlocked = true;
        rule.currentLevel = level;
        NotificationCenter::PostNotification("InvalidateCache");
    }
    static Rule& rule(std::string_view id) { return *RulesManager::instance()->rules.At(id); }
    // Of 400 trials, how many succeed. None may before the rule is raised to its highest level.
    static int SuccessesUnder(Rule& rule, const std::function<bool()>& trial) {
        const auto successesOf = [&](int trials) {
            int successes = 0;
            for (int i = 0; i < trials; ++i) successes += trial();
            return successes;
        };
        EXPECT_EQ(successesOf(50), 0);
        Raise(rule, rule.maxLevel);
        return successesOf(400);
    }
    static SkillTreeNode& TalentOf(Hero& hero, AbilityId id) {
        return *hero.data->skillTree().GetFirstNodeForSkill(id);
    }
};

TEST_F(ShippedPerksTest, EveryMechanicThatIsReadIsFedBySomePerk) {
    OrderedSet<std::string> fed;
    for (const auto& tree : SkillTreeData::Get().list) {
        for (const SkillTreeEntry& row : tree.list) {
            fed.Add(row.ability_id);
            fed.Add(row.secondary_ability_id);
        }
    }
    for (const TrinketAbilityEntry& row : TrinketAbilitiesData::Get().list) fed.Add(row.ability_id);
    for (const RulesEntry& row : RulesData::Get().list) fed.Add(row.Ability_Id);

    const List<AbilityId> unread{AbilityId::BossChanceDropsNuggets,
                                 AbilityId::MechSpeedUp,
                                 AbilityId::FlushingChangeTarget,
                                 AbilityId::WeaponInstantKill,
                                 AbilityId::AbilityPowerModifier4,
                                 AbilityId::PrestigeIncreaseNuggets,
                                 AbilityId::DroneGold,
                                 AbilityId::IncreasePigeonReward,
                                 AbilityId::IncreasePigeonSpawnRate};
#define EXPECT_FED(Name, text) EXPECT_TRUE(fed.Contains(text) || unread.Contains(AbilityId::Name)) << text;
    NAMED_MECHANICS(EXPECT_FED)
#undef EXPECT_FED
}

TEST_F(ShippedPerksTest, EveryLifetimeAndEnemyTypeIsUsedBySomePerk) {
    OrderedSet<BuffDurationType> lifetimes;
    OrderedSet<EnemyType> enemies;
    const auto note = [&](const auto& rows) {
        for (const auto& row : rows) {
            lifetimes.Add(row.skill_duration_type);
            enemies.Add(row.enemy_type);
        }
    };
    for (const auto& tree : SkillTreeData::Get().list) note(tree.list);
    note(TrinketAbilitiesData::Get().list);
    for (const auto lifetime : EnumValues<BuffDurationType>())
        EXPECT_TRUE(lifetimes.Contains(lifetime)) << EnumName(lifetime);
    for (const auto enemy : EnumValues<EnemyType>()) EXPECT_TRUE(enemies.Contains(enemy)) << EnumName(enemy);
}

TEST_F(ShippedPerksTest, AHeroIsHurriedUpOnlyWhileFallen) {
    StartBattle({"H_070_Sedona", kBillings});
    RunFor(2);
    TalentOf(hero(), AbilityId::HeroAuraReviveFaster).currentLevel = 1;
    const float plain = hero(1).GetReviveTime();
    hero(1).InitializeHealth();
    hero(1).Hit(hero(1).GetMaxHealth() * 3, nullptr);
    RunFrame();
    ASSERT_TRUE(hero(1).IsDead());
    EXPECT_NEAR(hero(1).GetReviveTime() / plain, 0.9, 1e-4);
    RunUntil([] { return !hero(1).IsDead(); }, 60);
    RunFrame();
    EXPECT_FLOAT_EQ(hero(1).GetReviveTime(), plain);
}

TEST_F(ShippedPerksTest, AFallenBossPutsHeroesBackOnTheirFeet) {
    StartBattle({"H_062_CupidShreve", kBillings, kHouston});
    Zombie& boss = AwaitTarget();
    boss.isBoss = true;
    SkillTreeNode& talent = TalentOf(hero(), AbilityId::HeroRevive);
    talent.currentLevel = talent.maxLevel;
    hero(1).Hit(hero(1).GetMaxHealth() * 3, nullptr);
    hero(2).currentHealth = hero(2).GetMaxHealth() / 2;
    boss.Hit(DamageInformation(boss.currentHp * 2, &hero(), {}, {}));
    RunFrame();
    RunFrame();
    for (const int slot : {1, 2}) {
        EXPECT_FALSE(hero(slot).IsDead());
        EXPECT_FLOAT_EQ(hero(slot).GetPercentHealth(), 1);
    }
}

TEST_F(ShippedPerksTest, EveryRuleCanBeOpened) {
    Launch();
    for (const auto& [id, each] : RulesManager::instance()->rules) {
        MissionManager::instance()->missions.At(each->unlockMissionId)->save->finished = true;
        EXPECT_FALSE(RulesManager::instance()->IsRuleBlocked(*each)) << id;
        Raise(*each, each->maxLevel);
    }
}

// Where the game counts in whole things, a level may be too small to add one.
TEST_F(ShippedPerksTest, EveryLevelOfARuleAddsSomething) {
    Launch();
    const auto shardsOf = [](const char* rarity) {
        return [rarity] {
            Reward draw(RewardType::Hero, rarity, 10);
            draw.ComputeValue();
            return Math::TruncateToInt(draw.value);
        };
    };
    const auto allMagazines = [] {
        int rounds = 0;
        for (const auto& row : WeaponsData::Get().list)
            rounds += WeaponsManager::instance()->GetWeapon(row.weaponId)->GetAmmoCapacity();
        return rounds;
    };
    const OrderedMap<std::string, std::function<int()>> counted{{"Rule_PickUpHitchhikers", shardsOf("1Common")},
                                                                {"Rule_AskAround", shardsOf("2Rare")},
                                                                {"Rule_MeetYourHeroes", shardsOf("3Epic")},
                                                                {"Rule_CountYourShots", allMagazines}};
    for (const auto& [id, each] : RulesManager::instance()->rules) {
        const std::function<int()> count = counted.ValueOr(id);
        int before = count ? count() : 0;
        for (int level = 1; level <= each->maxLevel; ++level) {
            Raise(*each, level);
            EXPECT_NE(each->GetValue(), each->GetValueForLevel(level - 1, false)) << id << level;
            const int now = count ? count() : before + 1;
            EXPECT_GT(now, before) << id << level;
            before = now;
        }
    }
}

// A talent or trinket has four numbers, and the level must change one of them.
TEST_F(ShippedPerksTest, EveryLevelOfATalentAndEveryStarOfATrinketAddsSomething) {
    const auto grows = [](const auto& row) {
        return row.value_increment != 0 || row.secondary_value_increment != 0 || row.timer_increment != 0 ||
               row.chance_increment != 0;
    };
    for (const auto& tree : SkillTreeData::Get().list) {
        for (const SkillTreeEntry& row : tree.list)
            EXPECT_TRUE(row.max_level == 1 || grows(row)) << tree.hero_id << " " << row.ability_id;
    }
    for (const TrinketAbilityEntry& row : TrinketAbilitiesData::Get().list) EXPECT_TRUE(grows(row)) << row.skill_id;
}

TEST_F(ShippedPerksTest, GoldPerksPayWhatTheirTextsPromise) {
    Mission& mission = PrepareMission();
    Wear(kBillings, "T_3_L_07");
    Enter(mission);
    TalentOf(hero(1), AbilityId::HeroAuraExtraGold).currentLevel = 1;
    Raise(rule("Rule_CheckTheirPockets"), 1);

    const auto factorOfKillBy = [](Hero* killer) {
        DamageInformation kill;
        kill.sourceHero = killer;
        const GVNumber before = InventoryManager::instance()->GetCurrentGold();
        RewardsManager::instance()->GiveRewardForZombie(battle().activeZombies[0], &kill);
        const GVNumber plain = GoldNumbers::instance()->GetGoldForWave() / battle().zombiesBeginningWave;
        return ((InventoryManager::instance()->GetCurrentGold() - before) / plain).ToDouble_Unsafe();
    };
    EXPECT_NEAR(factorOfKillBy(&hero()), 1.25 * 1.06 * 1.15, 1e-4);
    EXPECT_NEAR(factorOfKillBy(nullptr), 1.15, 1e-4) << "the rule, once";
}

// At level 1, each changes its number by the percentage in its text.
TEST_F(ShippedPerksTest, TalentsChangeTheBattleByWhatTheirTextsSay) {
    enum Slot { Walt, Dottie, Flushing, Cornelius };
    struct Case {
        Slot slot;
        int talent;
        double factor;
        std::function<GVNumber()> number;
    };
    const auto gun = [](Slot slot) { return [slot] { return hero(slot).rangedWeapon->GetDamage(nullptr); }; };
    const auto club = [](Slot slot) { return [slot] { return hero(slot).meleeWeapon->GetDamage(nullptr); }; };
    const auto healthLost = [] {
        hero(Walt).InitializeHealth();
        hero(Walt).currentShieldValue = 0;
        hero(Walt).Hit(hero(Walt).GetMaxHealth() / 2, nullptr);
        return GVNumber(1 - hero(Walt).GetPercentHealth());
    };
    const auto againstBoss = [] {
        Zombie* zombie = battle().activeZombies[0];
        zombie->isBoss = true;
        return hero(Flushing).rangedWeapon->GetDamageMultiplierForTarget(zombie);
    };
    const auto newZombie = [](GVNumber Zombie::*number) {
        return [number] {
            battle().ResetZombies();
            battle().SpawnWave(WaveType::Standard);
            return battle().activeZombies[0].get()->*number;
        };
    };
    const Case cases[] = {
        {Walt, 3, 0.94, healthLost},
        {Walt, 5, 1.15, [] { return hero(Walt).GetMaxHealth(); }},
        {Walt, 7, 1.2, club(Walt)},
        {Walt, 7, 1, gun(Walt)},
        {Walt, 10, 1.2, [] { return hero(Walt).GetMaxHealth(); }},
        {Dottie, 3, 1.2, [] { return hero(Dottie).ability->GetBaseAbilityDamage(nullptr); }},
        {Dottie, 5, 1.1, gun(Dottie)},
        {Dottie, 7, 0.94, [] { return GVNumber(hero(Dottie).rangedWeapon->GetReloadTimeFinal()); }},
        {Dottie, 9, 1 / 1.08, [] { return GVNumber(hero(Dottie).rangedWeapon->GetTimeBetweenShots()); }},
        {Flushing, 3, 1 / 1.05, [] { return GVNumber(hero(Flushing).rangedWeapon->GetTimeBetweenShots()); }},
        {Flushing, 4, 1.2, againstBoss},
        {Flushing, 8, 0.95, [] { return GVNumber(hero(Flushing).ability->GetCooldownTime()); }},
        {Cornelius, 3, 0.98, newZombie(&Zombie::hp)},
        {Cornelius, 4, 0.97, newZombie(&Zombie::zombieDamage)},
        {Cornelius, 7, 0.98, [] { return hero(Dottie).GetUpgradeCost(); }},
    };

    StartBattle({kBillings, kHouston, "H_020_Flushing", "H_047_Cornelius"});
    RunFrame();
    const auto learn = [](SkillTreeNode& node, int level) {
        node.currentLevel = level;
        NotificationCenter::PostNotification("InvalidateCache");
    };
    for (Hero* member : Party()) {
        for (SkillTreeNode& node : member->data->skillTree().skills)
            learn(node, node.skill->skillID == AbilityId::HeroAbility);
    }
    for (const Case& each : cases) {
        SkillTreeNode& node = hero(each.slot).data->skillTree().skills[each.talent - 1];
        const GVNumber plain = each.number();
        learn(node, 1);
        EXPECT_NEAR((each.number() / plain).ToDouble_Unsafe(), each.factor, 1e-4) << node.GetDescription(false);
        learn(node, 0);
    }
}

TEST_F(ShippedPerksTest, WaveLongPerksDoNotPileUpInALoopingWave) {
    Mission& mission = PrepareMission({"H_006_Catalina", kHouston});
    Wear(kHouston, "T_1_R_06");
    Enter(mission);
    JumpTo(1, 2);
    ClearWave();
    for (SkillTreeNode& node : hero().data->skillTree().skills)
        node.currentLevel = node.buffEventType == BuffEventType::on_wave_start_tucson;
    mission.save->hasALoopingWave = true;
    OrderedSet<double> goldPercents;
    for (int round = 0; round < 12; ++round) {
        ClearWave();
        RunFrame();
        goldPercents.Add(SkillsManager::GetTotalSkillValue(AbilityId::HeroAuraExtraGold).ToDouble_Unsafe());
        EXPECT_EQ(SkillsManager::GetTotalSkillValue(&hero(1), AbilityId::GoToOthers).ToDouble_Unsafe(), 10);
    }
    EXPECT_THAT(goldPercents, testing::UnorderedElementsAre(30, -10));
}

TEST_F(ShippedPerksTest, ZombiesOverlookAWallflowerAsOftenAsItSays) {
    StartBattle({"H_017_Charlotte", kHouston});
    RunFor(2);
    TalentOf(hero(), AbilityId::IgnoreHero).currentLevel = 8;
    hero().RecalculateCachedValues();
    int overlooked = 0;
    for (int i = 0; i < 1000; ++i)
        overlooked += HeroesManager::instance()->GetClosestHero(hero().transform().position()) != &hero();
    // 15% + 7 × 5%
    EXPECT_NEAR(overlooked, 500, 80);
}

TEST_F(ShippedPerksTest, RulesRaiseTheSetBonusAndHealthButOnlyOfTheirClass) {
    Mission& mission = PrepareMission();
    HeroData& walt = *HeroesManager::FindHero(kBillings);
    walt.GenerateDefaultWeapons();
    const int special = InventoryManager::instance()->CreateNewWeapon("W_S_HVM_C_03");
    WeaponsManager::instance()->EquipWeapon(walt, InventoryManager::GetWeaponData(special));
    for (const char* trinket : {"T_1_C_02", "T_2_C_01", "T_3_C_01"}) Wear(kBillings, trinket);
    Enter(mission);
    const GVNumber tank = hero(0).GetMaxHealth();
    const GVNumber other = hero(1).GetMaxHealth();
    Raise(rule("Rule_DressToMatch"), 4);
    Raise(rule("Rule_StandYourGround"), 2);
    RunFrame();
    EXPECT_FLOAT_EQ(hero().data->CalculateEquipBonus().multiplier, 2.4f);
    EXPECT_NEAR((hero(0).GetMaxHealth() / tank).ToDouble_Unsafe(), 1.2 * 1.2 * 1.2, 1e-4);
    EXPECT_NEAR((hero(1).GetMaxHealth() / other).ToDouble_Unsafe(), 1.2, 1e-4);
}

TEST_F(ShippedPerksTest, ShakenBossesDropTokensFromTheFiftiethStage) {
    Mission& mission = PrepareMission();
    mission.model->nbLevels = 60;
    Enter(mission);
    const auto bossPays = [] {
        const int64_t before = InventoryManager::generalInventory().Item(ItemIds::kToken);
        Zombie* boss = battle().activeZombies[0];
        boss->isBoss = true;
        RewardsManager::instance()->GiveRewardForZombie(boss, nullptr);
        return InventoryManager::generalInventory().Item(ItemIds::kToken) > before;
    };
    JumpTo(50, 1);
    EXPECT_NEAR(SuccessesUnder(rule("Rule_ShakeDownTheBoss"), bossPays), 400, 2);
    JumpTo(49, 1);
    for (int i = 0; i < 50; ++i) EXPECT_FALSE(bossPays());
}

TEST_F(ShippedPerksTest, RunningTheLightSkipsAWaveNowAndThen) {
    StartBattle();
    const auto skips = [] {
        JumpTo(1, 1);
        ClearWave();
        return battle().GetCurrentWave() == 3;
    };
    for (int i = 0; i < 10; ++i) EXPECT_FALSE(skips());
    Raise(rule("Rule_RunTheLight"), 20);
    // At 10.5% each, all of them fail once in four million runs.
    int tries = 0;
    while (tries < 140 && !skips()) ++tries;
    EXPECT_LT(tries, 140);
}

TEST_F(ShippedPerksTest, StretchedLegsHealMoreAtANewLevel) {
    StartBattle();
    const auto healedByALevel = [] {
        hero().currentHealth = hero().GetMaxHealth() / 1000;
        for (const int level = hero().data->heroLevel(); hero().data->heroLevel() == level; hero().Upgrade())
            InventoryManager::instance()->AddGold(hero().GetUpgradeCost() * 2);
        return hero().GetPercentHealth();
    };
    const float plain = healedByALevel();
    Raise(rule("Rule_StretchYourLegs"), 20);
    EXPECT_NEAR(healedByALevel() - plain, 0.2f, 0.04f);
}

TEST_F(ShippedPerksTest, BulkOrdersMakeSomeStepsFree) {
    StartBattle();
    const auto nextStepIsFree = [] {
        hero().data->HeroSave().heroLevelIncrement = 0;
        InventoryManager::instance()->AddGold(hero().GetUpgradeCost() * 2);
        hero().Upgrade();
        return hero().GetUpgradeCost() == GVNumber::Zero;
    };
    // 20% of the paid steps, since a free one never brings another.
    EXPECT_NEAR(SuccessesUnder(rule("Rule_OrderInBulk"), nextStepIsFree), 400 / 6, 28);
}

TEST_F(ShippedPerksTest, EveryTalentAndTrinketGoesThroughAFight) {
    Launch();
    const List<std::string> heroIds = HeroesManager::heroRoster().Keys();
    const List<std::string> trinketIds = TrinketsManager::trinketModels.Keys();
    const int trinketsOfAType = trinketIds.count() / 3;
    for (int first = 0; first < heroIds.count(); first += 4) {
        List<std::string> party;
        for (int i = first; i < std::min(first + 4, heroIds.count()); ++i) {
            HeroGameModeSave& save = HeroesManager::FindHero(party.emplace_back(heroIds[i]))->HeroSave();
            save.heroMaxLevel = 100;
            save.skillPoints = List<int>(SkillTree::talentNumber, 9);
            for (int type = 0; type < 3; ++type)
                Wear(heroIds[i], trinketIds[type * trinketsOfAType + i % trinketsOfAType]);
        }
        SCOPED_TRACE(party.front());
        HeroesManager::instance()->DeleteHeroes();
        StartBattle(party);
        JumpTo(1, 1);
        RunUntil([] { return battle().GetCurrentWave() > 2; }, 90);
        for (Hero* member : Party()) {
            EXPECT_THAT(member->GetPercentHealth(), testing::AllOf(testing::Ge(0), testing::Le(1.0001f)));
            EXPECT_GT(member->GetDamagePerSecondForOffline(), GVNumber::Zero);
        }
    }
}

}  // namespace
