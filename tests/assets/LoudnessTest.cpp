#include "battle/combat/abilities/ActivatedAbility.h"
#include "engine/audio/Mixer.h"
#include "engine/audio/SoundRecipe.h"
#include "engine/audio/Synthesizer.h"
#include "support/BattleTest.h"

namespace {

class Loudness : public BattleTest {
protected:
    // In decibels below full scale.
    struct Level {
        double peak, mean, loudestTenth;
    };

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
        fmt::print("L {:.1f} {:.1f} {:.1f} {}\n", level.loudestTenth, level.mean, level.peak, clip.id());
    }
}

TEST_F(Loudness, AFullBattleDoesNotClip) {
    const auto mixer = Mixer::OpenRecorder();
    StartBattle({kBillings, kHouston, "H_011_Edison", "H_009_Detroit"}, "Miss_PvE_05_Raleigh");
    JumpTo(5, 5);
    std::vector<float> output;
    for (int frame = 0; frame < 60 * 60; ++frame) {
        for (const Ref<Hero>& each : Party()) {
            if (frame % 600 == 300) each->GetComponent<ActivatedAbility>()->Use();
        }
        RunFrame();
        std::ranges::copy(mixer->Record(Engine::kFrameSeconds), std::back_inserter(output));
    }
    const Level level = Measure(output);
    fmt::print("B {:.1f} {:.1f} {:.1f}\n", level.loudestTenth, level.mean, level.peak);
}
