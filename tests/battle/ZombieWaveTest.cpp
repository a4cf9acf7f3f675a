#include "battle/driver/ZombieWaveManager.h"
#include "support/BattleTest.h"

namespace {

class ZombieWaveTest : public BattleTest {
protected:
    using enum ZombieTypes;

    void SetUp() override {
        fought = &PrepareMission();
        fought->model->averageZombies = 10;
        fought->model->specialZombieLimitPerWave = 1;
        fought->model->specialZombiePercent = 0;
        auto& kinds = MissionManager::instance()->zombieDefinitions;
        kinds.At(Zb_01).hp = 1;
        kinds.At(Zb_02).hp = 2;
        kinds.At(Zb_02).damage = 3;
        recipe.zombieHealthRelative = {{Zb_01, 0.5f}, {Zb_02, 0.5f}};
        recipe.specialPercent = {{Zb_S_Shield, 1}};
        recipe.bossesHpSlice = 0.5f;
        recipe.averageZombiesNumber = 40;
    }

    ZombieWave Make(WaveType type) {
        return *ZombieWaveManager::instance()->GetZombieWave(recipe, 1000, 7, fought, type);
    }
    static auto CountOf(const ZombieWave& wave, ZombieTypes kind) {
        return std::ranges::count(wave.zombies, kind, &ZombieDef::type);
    }

    Mission* fought = nullptr;
    ZombieWaveTemplate recipe;
};

}  // namespace

TEST_F(ZombieWaveTest, SharesTheHealthOutByKind) {
    const ZombieWave wave = Make(WaveType::Standard);
    EXPECT_EQ(CountOf(wave, Zb_01), 5);
    EXPECT_EQ(CountOf(wave, Zb_02), 3);
    EXPECT_NEAR(wave.zombies.back().hp.ToDouble_Unsafe(), 166.67, 0.01);
    EXPECT_NEAR(wave.zombies.back().damage.ToDouble_Unsafe(), 21, 1e-6);
    EXPECT_NEAR(wave.GetTotalHP().ToDouble_Unsafe(), 1000, 1e-6);
    EXPECT_EQ(std::ranges::min(wave.zombies, {}, &ZombieDef::spawnPositionPreference).spawnPositionPreference, 0);
    EXPECT_EQ(Make(WaveType::HordeAndBoss).zombies.count(), 30);

    recipe.zombieHealthRelative[Zb_01] = 0;
    EXPECT_THROW(Make(WaveType::Standard), GameError);
}

TEST_F(ZombieWaveTest, AurasTakeNineTenthsAtMost) {
    Enact(AbilityId::HeroAuraZombieHpDecrease, 120);
    Enact(AbilityId::HeroAuraZombieDpsDecrease, 50);
    const ZombieWave wave = Make(WaveType::Standard);
    EXPECT_NEAR(wave.GetTotalHP().ToDouble_Unsafe(), 100, 1e-3);
    EXPECT_NEAR(wave.zombies.front().damage.ToDouble_Unsafe(), 3.5, 1e-6);
}

TEST_F(ZombieWaveTest, OnlyBossWavesHaveABossAndOnlyStandardWavesSpecials) {
    EXPECT_EQ(CountOf(Make(WaveType::Standard), Zb_S_Shield), 0);
    fought->model->specialZombiePercent = 2;
    EXPECT_EQ(CountOf(Make(WaveType::Standard), Zb_S_Shield), 1);

    const ZombieWave wave = Make(WaveType::Boss);
    EXPECT_EQ(CountOf(wave, Zb_S_Shield), 0);
    EXPECT_TRUE(wave.zombies.back().isBoss);
    EXPECT_NEAR(wave.zombies.back().hp.ToDouble_Unsafe(), 500, 1e-6);
    EXPECT_NEAR(wave.GetTotalHP().ToDouble_Unsafe(), 1000, 1e-6);
}
