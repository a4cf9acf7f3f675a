/*
 * Runs one test for each row of a table that names a hero, a talent, the column with its odds and
 * a check on the battle. The test raises the odds to 100 and uses the ability twice, first with
 * the talent at level 0 and then at level 1. The check must stay false throughout the first use
 * and come true at some moment of the second, so a row whose check would pass without the talent
 * fails.
 */
#include "battle/abilities/AbilityTest.h"

struct AbilityTalentCase {
    const char* name;
    const char* heroId;
    AbilityId talent;
    // The column that holds the talent's chance.
    float SkillTreeNode::*odds;
    // Called again and again during a use, so it should look at the battle without changing it. A
    // lambda fits here as long as it captures nothing.
    bool (*tookEffect)();
};

// The talents that give an ability a chance of something more.
class AbilityTalentsTest : public AbilityTest, public testing::WithParamInterface<int> {
public:
    static constexpr AbilityId kFirst = AbilityId::AbilityPowerModifier;
    static constexpr AbilityId kSecond = AbilityId::AbilityPowerModifier2;
    static constexpr auto kChance = &SkillTreeNode::chanceInitial;
    // Some talents keep their odds in this column instead, so a row has to say which one to raise.
    static constexpr auto kValue = &SkillTreeNode::valueInitial;

    // The debuff is a template argument because a plain function pointer has no room for a
    // captured one.
    template <ZombieDebuff debuff>
    static bool Some() {
        return CountWith(debuff) > 0;
    }

    // A use begins with a single round in this weapon, so more than one means that it was
    // refilled.
    static bool CompanionReloaded() { return hero(1).rangedWeapon->ammoCurrent > 1; }
    static bool CompanionHasAnEffect() {
        const Skill& skill = *SkillsManager::instance()->GetSkill(AbilityId::WeaponEffect);
        // An effect that is listed with a chance of 0 does not count as lent.
        return std::ranges::any_of(skill.GetWeaponEffectSkillValue(hero(1).rangedWeapon.get()),
                                   [](const WeaponEffect& effect) { return effect.chanceToTriggerCurrent > 0; });
    }

    // The first string becomes part of the test's name, so it must be unique and hold only letters
    // and digits. A new row is picked up without further changes, as the range below is taken from
    // the size of the array.
    static inline const AbilityTalentCase kCases[] = {
        {"BillingsStuns", "H_018_Billings", kFirst, kChance, Some<ZombieDebuff::Stunned>},
        {"BaltimoreReloads", "H_004_Baltimore", kFirst, kValue, CompanionReloaded},
        {"BaltimoreExposes", "H_004_Baltimore", kSecond, kChance, Some<ZombieDebuff::Vulnerable>},
        {"CatalinaDrains", "H_006_Catalina", kFirst, kChance, [] { return CountHurt() == 3; }},
        {"CheyenneStuns", "H_007_Cheyenne", kFirst, kValue, Some<ZombieDebuff::Stunned>},
        {"DetroitExposes", "H_009_Detroit", kFirst, kChance, Some<ZombieDebuff::Vulnerable>},
        {"FlorenceSlows", "H_015_Florence", kFirst, kChance, Some<ZombieDebuff::Slowed>},
        {"FlorenceHastens", "H_015_Florence", kSecond, kChance,
         [] { return Total(AbilityId::WeaponAttackSpeed, 1) >= 20; }},
        {"GenevaExposes", "H_023_Geneva", kFirst, kChance, Some<ZombieDebuff::Vulnerable>},
        {"FremontWeakens", "H_024_Fremont", kFirst, kChance, Some<ZombieDebuff::Incapacitated>},
        {"GreenwichExposes", "H_026_Greenwich", kFirst, kChance, Some<ZombieDebuff::Vulnerable>},
        {"HidalgoExposes", "H_030_Hidalgo", kSecond, kChance, Some<ZombieDebuff::Vulnerable>},
        {"IndianapolisStuns", "H_032_Indianapolis", kFirst, kChance, Some<ZombieDebuff::Stunned>},
        {"BermudaConfuses", "H_034_Bermuda", kSecond, kChance, Some<ZombieDebuff::Confused>},
        {"IrvineReloads", "H_048_Irvine", kFirst, kChance, CompanionReloaded},
        {"IrvineExposes", "H_048_Irvine", kSecond, kChance, Some<ZombieDebuff::Vulnerable>},
        {"BrunswickSlows", "H_050_Brunswick", kSecond, kValue, Some<ZombieDebuff::Slowed>},
        {"AlexandriaCuts", "H_052_Alexandria", AbilityId::AbilityPowerModifier3, kChance, Some<ZombieDebuff::Bleeding>},
        {"ConeyWeakens", "H_055_Coney", kFirst, kChance, Some<ZombieDebuff::Incapacitated>},
        {"SaucersConfuse", "H_058_51", kSecond, kChance, Some<ZombieDebuff::Confused>},
        {"DarringtonWeakens", "H_061_Darrington", kSecond, kChance, Some<ZombieDebuff::Incapacitated>},
        {"AgentVReloads", "H_064_AgentV", kFirst, kChance, CompanionReloaded},
        {"AgentWExposes", "H_065_AgentW", kFirst, kValue, Some<ZombieDebuff::Vulnerable>},
        {"LondonLends", "H_073_London", kFirst, kChance, CompanionHasAnEffect},
        {"MichiganCuts", "H_075_Michigan", kFirst, kValue, Some<ZombieDebuff::Bleeding>},
        {"SalemSlows", "H_076_Salem", kFirst, kValue, Some<ZombieDebuff::Slowed>},
        {"SalemConfuses", "H_076_Salem", kSecond, kValue, Some<ZombieDebuff::Confused>},
        {"WaikikiSlows", "H_077_Waikiki", kFirst, kValue, Some<ZombieDebuff::Slowed>},
        {"MiamiCharms", "H_082_Miami", kFirst, kChance, Some<ZombieDebuff::Swooning>},
        {"LoveStuns", "H_084_Love", AbilityId::AbilityPowerModifier3, kValue, Some<ZombieDebuff::Stunned>},
        {"LaGuardiaLends", "H_090_LaGuardia", kFirst, kChance, CompanionHasAnEffect},
        {"KansasSlows", "H_092_Kansas", kFirst, kChance, Some<ZombieDebuff::Slowed>},
        {"ArlingtonConfuses", "H_093_Arlington", kSecond, kChance, Some<ZombieDebuff::Confused>},
        {"RoanokeStuns", "H_102_Roanoke", kSecond, kValue, Some<ZombieDebuff::Stunned>},
    };

protected:
    // Looks every 0.05 seconds instead of once at the end, because an effect may be over before
    // the ability is.
    static bool IsSeenDuringAUse(bool (*tookEffect)()) {
        LineUp();
        hero(1).rangedWeapon->ammoCurrent = 1;
        // Set by hand so that the second use need not wait for the ability to recharge.
        ability().status = AbilityStatus::READY;
        ability().Use();
        bool seen = false;
        while (hero().IsAbilityActive()) {
            RunFor(0.05);
            seen = seen || tookEffect();
        }
        // This last second is not watched, so an effect that first shows after the ability has
        // ended is not counted.
        RunFor(1);
        return seen;
    }
};

TEST_P(AbilityTalentsTest, ItActsOnlyOnceLearned) {
    const AbilityTalentCase& row = kCases[GetParam()];
    StartWith(row.heroId);
    SkillTreeNode& talent = *ability().GetNode(row.talent);
    // Catches a row that names the wrong column: raising a number that is 0 in the data would
    // prove nothing about the talent.
    ASSERT_GT(talent.*row.odds, 0);
    // Leaves nothing to luck, so one use is enough for either answer.
    talent.*row.odds = 100;
    // The unlearned use goes first, since effects left over from a learned one could be mistaken
    // for its own.
    talent.currentLevel = 0;
    EXPECT_FALSE(IsSeenDuringAUse(row.tookEffect));
    talent.currentLevel = 1;
    EXPECT_TRUE(IsSeenDuringAUse(row.tookEffect));
}

INSTANTIATE_TEST_SUITE_P(Shipped, AbilityTalentsTest, testing::Range<int>(0, std::size(AbilityTalentsTest::kCases)),
                         [](const auto& info) { return AbilityTalentsTest::kCases[info.param].name; });
