#include "battle/abilities/ActivatedAbility.h"
#include "battle/hud/UpgradeHeroButton.h"
#include "engine/audio/Mixer.h"
#include "engine/audio/SoundRecipe.h"
#include "engine/audio/Synthesizer.h"
#include "heroes/wallet/InventoryManager.h"
#include "support/BattleTest.h"

namespace {

class Loudness : public BattleTest {
protected:
    // In decibels below full scale.
    struct Level {
        double peak, mean, loudestTenth;
    };

    static testing::Matcher<double> Between(double low, double high) {
        return testing::AllOf(testing::Gt(low), testing::Lt(high));
    }

    static Level Measure(std::span<const float> samples) {
        constexpr size_t kTenth = Synthesizer::kSampleRate / 10;
        double peak = 0, total = 0, window = 0, loudest = 0;
        for (size_t i = 0; i < samples.size(); ++i) {
            const double power = samples[i] * samples[i];
            peak = std::max(peak, power);
            total += power;
            window += power - (i < kTenth ? 0 : samples[i - kTenth] * samples[i - kTenth]);
            loudest = std::max(loudest, window);
        }
        const auto decibels = [](double power) { return 10 * std::log10(power); };
        return {decibels(peak), decibels(total / static_cast<double>(samples.size())), decibels(loudest / kTenth)};
    }
};

}  // namespace

TEST_F(Loudness, NoSoundIsLostOrDrownsTheRest) {
    for (const AudioClip clip : AudioClip::All()) {
        const Level level = Measure(Synthesizer::Render(clip.recipe()));
        EXPECT_THAT(level.loudestTenth, Between(-35, -13)) << clip.id();
    }
}

TEST_F(Loudness, AFullBattleDoesNotClip) {
    const auto mixer = Mixer::OpenRecorder();
    StartBattle({kBillings, kHouston, "H_011_Edison", "H_009_Detroit"}, "Miss_PvE_05_Raleigh");
    JumpTo(5, 5);
    std::vector<float> output;
    constexpr int kFrames = 1800, kFramesBetweenAbilities = 600;
    for (int frame = 1; frame <= kFrames; ++frame) {
        for (const Ref<Hero>& each : Party()) {
            if (frame % kFramesBetweenAbilities == kFramesBetweenAbilities / 2)
                each->GetComponent<ActivatedAbility>()->Use();
        }
        RunFrame();
        std::ranges::copy(mixer->Record(Engine::kFrameSeconds), std::back_inserter(output));
    }
    const Level level = Measure(output);
    fmt::print("peak {:.1f} dB, mean {:.1f} dB\n", level.peak, level.mean);
    EXPECT_LT(level.peak, 0);
    // Any louder, and the limiter would be heard at work.
    EXPECT_THAT(level.mean, Between(-22, -14));
}

TEST_F(Loudness, AHeldUpgradeButtonDoesNotDrownTheBattle) {
    const auto mixer = Mixer::OpenRecorder();
    StartBattle();
    InventoryManager::instance()->AddGold(1e9);
    UpgradeHeroButton& button = *Scenes::FindAll<UpgradeHeroButton>().front();
    button.PointerDown();
    std::vector<float> output;
    for (int frame = 1; frame <= 180; ++frame) {
        RunFrame();
        std::ranges::copy(mixer->Record(Engine::kFrameSeconds), std::back_inserter(output));
    }
    EXPECT_LT(Measure(output).mean, -17);
}
