#include "AbilityRows.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/zombies/states/TauntedZombieState.h"
#include "core/tables/HeroTables.h"
#include "engine/base/Random.h"

class HeroAbilitiesTest : public AbilityTest, public testing::WithParamInterface<int> {
protected:
    static constexpr float kLongestUse = 30;
    // Whatever chance a buff adds.
    static constexpr float kNeverCritical = -1000;
    static constexpr float kLastShotSeconds = 1;
    static constexpr float kLineSpacing = 3;
    static constexpr int kLineLength = 6;

    // Follows an amount through one use.
    struct Meter {
        explicit Meter(const Amount& amount)
            : amount(amount), before(amount.gauge()), unit(amount.unit ? PlainDamage(*amount.unit) : 1) {}

        bool HasMoved() const { return std::abs(amount.gauge() - before) > 1e-3f; }
        bool IsCounting() const { return amount.reading == Amount::Reading::Seconds && HasMoved(); }

        void Sample(float seconds) {
            if (!HasMoved()) return;
            const float change = (amount.gauge() - before) / unit;
            if (amount.reading == Amount::Reading::Seconds) {
                reading += seconds;
            } else if (amount.reading == Amount::Reading::Peak ? std::abs(change) > std::abs(reading) : reading == 0) {
                reading = change;
            }
        }

        const Amount& amount;
        float before, unit, reading = 0;
    };

    static const AbilityRow& row() { return AbilityRows::All()[GetParam()]; }

    static float PlainDamage(AbilityDamageType type) {
        return SkillUtils::WeaponFor(hero(), type)->GetDamage(nullptr).ToFloat_Unsafe();
    }

    void Start() {
        StartWith(row().heroId);
        home = hero().transform().position();
        // The weapons' own luck is not the ability's.
        for (const AbilityDamageType type : EnumValues<AbilityDamageType>()) {
            Weapon* weapon = SkillUtils::WeaponFor(hero(), type);
            if (!weapon) continue;
            weapon->critChance = kNeverCritical;
            weapon->weaponEffects.clear();
        }
    }

    // Or for that long at the most.
    void StepUntil(const std::function<bool()>& condition, float seconds) const {
        for (float waited = 0; waited < seconds && !condition(); waited += frameSeconds) {
            hero().attackAllowed = row().fires && hero().IsAbilityActive();
            RunFrameOf(frameSeconds);
            hero(1).attackAllowed = false;
        }
        hero().attackAllowed = false;
    }

    // Some debuffs last until death, so each use gets zombies of its own.
    static void SetTheField() {
        if (row().fires) RunFor(kLastShotSeconds);
        battle().ResetZombies();
        battle().SpawnWave(WaveType::Standard);
        for (int i = 0; i < wave().count(); ++i) {
            Zombie& zombie =
                Hold(*wave()[i], row().firstInLine + Vec3(kLineSpacing * static_cast<float>(i % kLineLength), 0, 0));
            if (!row().tauntedWalk) Root(zombie);
        }
        RunFor(0.1);
        hero(1).currentHealth = hero(1).GetMaxHealth() / 4;
    }

    static void Use() {
        ability().status = AbilityStatus::READY;
        ability().Use();
        ASSERT_EQ(ability().status, AbilityStatus::ACTIVE);
    }

    static bool AnyTaunted() {
        return std::ranges::any_of(wave(), [](Zombie* zombie) { return zombie->GetState() == zombie->taunt.get(); });
    }

    // The first thing that is left of a use, or nothing.
    std::string_view Leftover() const {
        if (hero().IsAbilityActive() || ability().GetActiveTimeLeft() != 0) return "active time";
        if (hero().currentState == hero().activatedState || hero().forcedState || hero().IsDead()) return "a state";
        if (glm::distance(hero().transform().position(), home) > 0.2f) return "the hero out of place";
        if (!ability().IsAtRest()) return "a routine or an object";
        return AnyTaunted() ? "a taunt" : "";
    }

    // `sample` is called once in every frame, and answers whether it wants more of them when nothing is left.
    void RunOut(
        std::string_view ending, const std::function<bool()>& sample = [] { return false; }) const {
        const auto sampleUntil = [&](const std::function<bool()>& isOver, float seconds) {
            StepUntil(
                [&] {
                    if (isOver()) return true;
                    sample();
                    return false;
                },
                seconds);
        };
        sampleUntil([] { return !hero().IsAbilityActive(); }, kLongestUse);
        sampleUntil([this] { return Leftover().empty(); }, row().secondsToSettle);
        EXPECT_EQ(Leftover(), "") << "after " << ending;
        StepUntil([&] { return !sample(); }, kLongestUse);
    }

    // The mean reading of each of the row's amounts.
    List<float> Measure(int framesPerSecond) {
        frameSeconds = 1.0f / static_cast<float>(framesPerSecond);
        List<float> means;
        means.resize(row().amounts.size());
        for (int use = 0; use < row().uses; ++use) {
            Random::Seed(use);
            SetTheField();
            std::vector<Meter> meters(row().amounts.begin(), row().amounts.end());
            Use();
            RunOut("timeout", [&] {
                for (Meter& meter : meters) meter.Sample(frameSeconds);
                return std::ranges::any_of(meters,
                                           [](const Meter& meter) { return meter.IsCounting() || meter.reading == 0; });
            });
            for (int i = 0; i < means.count(); ++i) means[i] += meters[i].reading / static_cast<float>(row().uses);
        }
        return means;
    }

    void ExpectTheAmountsAtEveryFrameRate() {
        const List<float> atSixty = Measure(60);
        for (const int rate : {60, 144, 30}) {
            const List<float> readings = rate == 60 ? atSixty : Measure(rate);
            for (int i = 0; i < readings.count(); ++i) {
                const Amount& amount = row().amounts[i];
                SCOPED_TRACE(fmt::format("{} at {} frames a second", amount.name, rate));
                EXPECT_NEAR(readings[i], amount.expected, std::abs(amount.expected) * amount.tolerance);
                EXPECT_NEAR(readings[i], atSixty[i], std::abs(atSixty[i]) / 10);
            }
        }
    }

    // Or until it is over, where chance may keep the effect away.
    void UseUntilItTakesEffect() const {
        SetTheField();
        const Meter meter(row().amounts.front());
        Use();
        StepUntil([&] { return meter.HasMoved() || !hero().IsAbilityActive(); }, kLongestUse);
    }

    // But for the talents that use the ability or taunt by themselves, which would never let the field rest.
    static void LearnTheWholeTree() {
        for (SkillTreeNode& node : hero().data->skillTree().skills) node.currentLevel = node.maxLevel;
        for (const AbilityId restless : {AbilityId::Ability, AbilityId::HeroAuraTaunt, AbilityId::TauntSingle,
                                         AbilityId::TauntRandomZombie, AbilityId::TauntAll}) {
            if (SkillTreeNode* node = ability().GetNode(restless)) node->currentLevel = 0;
        }
        NotificationCenter::PostNotification("InvalidateCache");
    }

    static void Die() {
        hero().forcedState = nullptr;
        hero().ChangeState(hero().dieState);
        RunFor(0.1);
        hero().dieTime = DateTime::Min();
    }

    static void EndMission() {
        ability().Interrupt();
        hero().ChangeState(hero().winState);
    }

    Vec3 home;
    float frameSeconds = 1.0f / 30;
};

// One test for each hero, since launching the game is the dearest part of it.
TEST_P(HeroAbilitiesTest, ItDoesItsAmountsAndEveryEndingTidiesUp) {
    Start();
    ExpectTheAmountsAtEveryFrameRate();

    for (Zombie* zombie : wave()) Hold(*zombie, {200, 0, 0});
    RunFor(0.1);
    Use();
    RunOut("a use on an empty field");

    const std::pair<const char*, void (*)()> endings[] = {
        {"a stage advance", [] { hero().CancelAbility(); }}, {"death", Die}, {"the mission's end", EndMission}};
    for (const auto& [name, end] : endings) {
        UseUntilItTakesEffect();
        end();
        EXPECT_FALSE(hero().IsAbilityActive()) << name;
        RunOut(name);
    }

    hero().ChangeToDefaultState();
    LearnTheWholeTree();
    SetTheField();
    Use();
    StepUntil([] { return !hero().IsAbilityActive(); }, kLongestUse);
    StepUntil([this] { return Leftover().empty(); }, kLongestUse);
    EXPECT_EQ(Leftover(), "") << "with the whole tree learnt";

    UseUntilItTakesEffect();
    HeroesManager::instance()->DeleteHeroes();
    RunFor(1);
    EXPECT_FALSE(AnyTaunted()) << "after the hero's removal";
}

INSTANTIATE_TEST_SUITE_P(Shipped, HeroAbilitiesTest, testing::Range(0, AbilityRows::All().count()),
                         [](const auto& info) { return AbilityRows::All()[info.param].heroId; });

using AbilityTable = EngineTest;

TEST_F(AbilityTable, EveryHeroHasARowWithAnAmount) {
    for (const HeroEntry& hero : HeroesData::Get().list) {
        const auto isTheirs = [&](const AbilityRow& row) { return row.heroId == hero.ID && !row.amounts.empty(); };
        EXPECT_EQ(std::ranges::count_if(AbilityRows::All(), isTheirs), 1) << hero.ID;
    }
}
