#include "battle/abilities/AbilityTest.h"

// The talents and friendships that abilities read, as the trees give them: a number in the wrong column fails here.
class EnhancementsTest : public AbilityTest {
protected:
    static constexpr AbilityId kFirst = AbilityId::AbilityPowerModifier, kSecond = AbilityId::AbilityPowerModifier2,
                               kThird = AbilityId::AbilityPowerModifier3;

    void StartWith(const std::string& heroId, const std::string& companion = kHouston) {
        StartBattle({heroId, companion});
        HoldFire();
    }

    // Learns the talent, whose odds are its chance if it has one, or else its value.
    static void MakeCertain(AbilityId id) {
        SkillTreeNode& talent = Talent(id);
        (talent.chanceInitial > 0 ? talent.chanceInitial : talent.valueInitial) = 100;
    }

    // Whether that comes to hold early in a use on a new wave.
    static bool UseBringsAbout(const std::function<bool()>& effect) {
        constexpr float kSeconds = 2.5f, kStep = 0.1f;
        hero().CancelAbility();
        Respawn();
        LineUp();
        UseFor(0);
        for (float waited = 0; waited < kSeconds && !effect(); waited += kStep) RunFor(kStep);
        return effect();
    }

    // In percent of the weapon's damage.
    static float FirstBlow(AbilityDamageType weapon) {
        EXPECT_TRUE(UseBringsAbout([] { return CountHurt() > 0; }));
        float least = std::numeric_limits<float>::max();
        for (const Zombie* zombie : wave()) {
            if (zombie->currentHp < zombie->hp) least = std::min(least, 100 * Blows(*zombie, weapon));
        }
        return least;
    }
};

struct Ailment {
    const char* heroId;
    AbilityId talent;
    ZombieDebuff debuff;
};

class AilmentsTest : public EnhancementsTest, public testing::WithParamInterface<Ailment> {
public:
    static List<Ailment> All() {
        using enum ZombieDebuff;
        return {
            {"H_084_Love", kFirst, Incapacitated},    {"H_084_Love", kThird, Stunned},
            {"H_094_SanQuentin", kFirst, Confused},   {"H_095_Yukon", kFirst, Slowed},
            {"H_095_Yukon", kSecond, Confused},       {"H_097_StPatrick", kFirst, Vulnerable},
            {"H_097_StPatrick", kSecond, Bleeding},   {"H_098_LepSpokane", kFirst, Vulnerable},
            {"H_100_Oakland", kFirst, Confused},      {"H_103_Sarasota", kFirst, Confused},
            {"H_104_Oahu", kFirst, Slowed},           {"H_107_Norfolk", kFirst, Confused},
            {"H_110_Newport", kThird, Vulnerable},    {"H_112_BKS_Shreve", kFirst, Taunted},
            {"H_112_BKS_Shreve", kSecond, Slowed},    {"H_117_Montana", kFirst, Confused},
            {"H_120_Sacramento", kSecond, Blinded},   {"H_121_Louisville", kSecond, Knocked_Back},
            {"H_122_Orlando", kSecond, Knocked_Back}, {"H_126_Krampus", kFirst, Slowed},
            {"H_128_SantaClaus", kFirst, Bleeding},   {"H_129_NorthPole", kFirst, Slowed},
            {"H_130_TomTurkey", kSecond, Slowed},     {"H_132_PilgrimTopeka", kFirst, Knocked_Back},
        };
    }
};

TEST_P(AilmentsTest, ComesOnlyWithItsTalent) {
    const auto ails = [] {
        // A taunt passes over those who are after the hero already.
        for (Zombie* zombie : wave()) {
            if (!zombie->HasEffect(ZombieDebuff::Taunted)) zombie->SetTarget(&hero(1));
        }
        return CountWith(GetParam().debuff) > 0;
    };
    StartWith(GetParam().heroId);
    EXPECT_FALSE(UseBringsAbout(ails));
    MakeCertain(GetParam().talent);
    EXPECT_TRUE(UseBringsAbout(ails));
}

INSTANTIATE_TEST_SUITE_P(Roster, AilmentsTest, testing::ValuesIn(AilmentsTest::All()),
                         [](const auto& info) { return info.param.heroId + ("_" + EnumName(info.param.debuff)); });

struct Friendship {
    const char* heroId;
    const char* friendId;
    AbilityDamageType weapon;
    // Of the ability's node: what the text promises beside the friend.
    float SkillTreeNode::*percent;
};

class FriendshipsTest : public EnhancementsTest, public testing::WithParamInterface<Friendship> {
public:
    static List<Friendship> All() {
        using enum AbilityDamageType;
        return {
            {"H_097_StPatrick", "H_098_LepSpokane", MeleeDamage, &SkillTreeNode::chanceInitial},
            {"H_098_LepSpokane", "H_097_StPatrick", PrimaryDamage, &SkillTreeNode::chanceInitial},
            {"H_100_Oakland", "H_091_Kunlun", MeleeDamage, &SkillTreeNode::secondaryValueInitial},
            {"H_104_Oahu", "H_114_Kinshasa", MeleeDamage, &SkillTreeNode::secondaryValueInitial},
            {"H_128_SantaClaus", "H_126_Krampus", PrimaryDamage, &SkillTreeNode::chanceInitial},
        };
    }
};

TEST_P(FriendshipsTest, StrikesAsTheTextPromises) {
    StartWith(GetParam().heroId, GetParam().friendId);
    EXPECT_NEAR(FirstBlow(GetParam().weapon), abilityNode().*GetParam().percent, 5);
}

INSTANTIATE_TEST_SUITE_P(Roster, FriendshipsTest, testing::ValuesIn(FriendshipsTest::All()),
                         [](const auto& info) { return info.param.heroId; });

TEST_F(EnhancementsTest, EachWholeSunspotDealsItsPlainFactor) {
    StartWith("H_120_Sacramento");
    abilityNode().valueInitial = 0;
    SkillTreeNode& sunspots = Talent(kFirst);
    sunspots.valueInitial = 2.7f;
    sunspots.secondaryValueInitial = 3;
    Zombie& giant = Hold(*wave()[0], {10, 0, 0});
    giant.radius = 100;
    UseFor(2);
    EXPECT_NEAR(Blows(giant), 2 * 3, 0.1f);
}

TEST_F(EnhancementsTest, AToySoldierGainsPowderBesideAFriend) {
    StartWith("H_129_NorthPole", "H_125_MrsClaus");
    abilityNode().valueInitial = abilityNode().valueIncrement = 1;
    const float powder = Talent(kSecond).secondaryValueInitial;
    EXPECT_NEAR(FirstBlow(AbilityDamageType::PrimaryDamage), abilityNode().secondaryValueInitial + powder, 5);
}

TEST_F(EnhancementsTest, TheColdShotDoublesBesideAFriendAndWantsARifle) {
    StartWith("H_127_SnowTrooper", "H_128_SantaClaus");
    EXPECT_TRUE(UseBringsAbout([] { return Total(AbilityId::WeaponDamage) == 100; }));
    RunFor(2);
    EXPECT_EQ(Total(AbilityId::WeaponDamage), 0);
    hero().rangedWeapon->weaponType = "SMG";
    EXPECT_FALSE(UseBringsAbout([] { return CountHurt() > 0; }));
}

TEST_F(EnhancementsTest, NewBallsReloadOnlyRifles) {
    StartWith("H_110_Newport", "H_105_Paris");
    MakeCertain(kFirst);
    for (const Hero* member : Party()) member->rangedWeapon->ammoCurrent = 1;
    UseFor(0);
    EXPECT_EQ(hero().rangedWeapon->ammoCurrent, hero().rangedWeapon->GetAmmoCapacity());
    EXPECT_EQ(hero(1).rangedWeapon->ammoCurrent, 1);
}

TEST_F(EnhancementsTest, StaleCrustsGoToTheSquadOnlyDuringBreakfast) {
    StartWith("H_105_Paris");
    MakeCertain(kFirst);
    const auto lent = [] {
        return SkillsManager::instance()
            ->GetSkill(AbilityId::WeaponEffect)
            ->GetWeaponEffectSkillValue(&hero(1), nullptr);
    };
    EXPECT_TRUE(lent().empty());
    UseFor(1);
    ASSERT_EQ(lent().count(), 1);
    EXPECT_EQ(lent()[0].type, WeaponEffectType::Knockback);
    RunFor(ability().GetActiveDurationTime());
    EXPECT_TRUE(lent().empty());
}
