/*
 * Tests sound from recipe to loudspeaker without needing one. Recipes written as XML are rendered
 * to samples, whose pitch, peak and ends are measured; a recorder then takes the place of the
 * device, so that the mix of playing sources can be measured in the same way. The recorder
 * advances by the seconds asked for, which makes each Record call both a measurement and a step in
 * time.
 */
#include <gmock/gmock.h>

#include "engine/audio/AudioSource.h"
#include "engine/audio/Mixer.h"
#include "engine/audio/SoundRecipe.h"
#include "engine/audio/Synthesizer.h"
#include "engine/base/Xml.h"
#include "support/EngineTest.h"

namespace {

// Offers one instrument, "sine", so any other name is a fault. The file name given here is what
// the error texts start with.
SoundRecipe RecipeOf(std::string_view xml) {
    return SoundRecipe::Read(XmlElement::Parse(xml, "test.xml"), {{"sine", {SoundLayer()}}});
}

float PeakOf(std::span<const float> samples) {
    float peak = 0;
    // A NaN or infinite sample makes the peak infinite for good, so broken output can't pass an
    // upper limit.
    for (const float sample : samples) peak = std::isfinite(sample) ? std::max(peak, std::abs(sample)) : INFINITY;
    return peak;
}

// Of a pure tone, over the half second from `start`.
int FrequencyAt(const std::vector<float>& samples, double start) {
    // A tone crosses zero twice per cycle, so the crossings in half a second equal its frequency:
    // 440 Hz has 220 cycles and 440 crossings. One sample beyond the half second is read too, so
    // the start must leave room for it.
    const auto first = static_cast<size_t>(start * Synthesizer::kSampleRate);
    int crossings = 0;
    for (size_t i = first; i < first + Synthesizer::kSampleRate / 2; ++i)
        crossings += (samples[i] < 0) != (samples[i + 1] < 0);
    return crossings;
}

}  // namespace

TEST(SynthesizerTest, PlaysAPatternInTuneAndInTimeAndFoldsItsTail) {
    const auto samples = Synthesizer::Render(RecipeOf(
        R"(<sound id="s" tempo="60" loop="true"><track instrument="sine">. A4 - C#5 | % | . Eb3</track></sound>)"));
    ASSERT_EQ(samples.size(), 12u * Synthesizer::kSampleRate);
    // Three bars of four one-second beats make 12 s. The second bar repeats the first, so C#5
    // returns at 7 s; the last bar has two entries of two seconds each, and Eb3 starts at 10 s.
    const std::pair<double, int> tones[] = {{0.2, 0}, {1.2, 440}, {2.2, 440}, {3.2, 554}, {7.2, 554}, {11.2, 156}};
    for (const auto& [time, frequency] : tones) EXPECT_NEAR(FrequencyAt(samples, time), frequency, 1) << time;
    // The pattern opens with a rest, so this sound is the tail of the last note, carried round to
    // the start of the loop.
    EXPECT_GT(PeakOf(std::span(samples).first(200)), 0.2f);
}

TEST(SynthesizerTest, AFaultyRecipeNamesItsLine) {
    for (const char* bad : {R"(<track instrument="sine">H4</track>)", R"(<track instrument="kazoo">x</track>)",
                            R"(<track instrument="sine">x | | x</track>)", R"(<layer length="1" colour="red"/>)",
                            R"(<layer length="1" lowpass="900 0"/>)", "<layer/>"}) {
        EXPECT_THAT([&] { RecipeOf(fmt::format("<sound id='s'>\n{}</sound>", bad)); },
                    testing::ThrowsMessage<DataError>(testing::StartsWith("test.xml:2")))
            << bad;
    }
}

TEST(SynthesizerTest, EverySoundIsAudibleAndEndsWithoutAClick) {
    for (const AudioClip clip : AudioClip::All()) {
        SCOPED_TRACE(clip.id());
        const SoundRecipe& recipe = clip.recipe();
        const auto samples = Synthesizer::Render(recipe);
        ASSERT_NEAR(PeakOf(samples), recipe.level, 1e-4);
        // A single sound must end near silence, and a loop near its own first sample, or the seam
        // would click.
        EXPECT_NEAR(samples.back(), recipe.loop ? samples.front() : 0, 0.03);
        if (!recipe.loop) continue;
        for (const SoundTrack& track : recipe.tracks) {
            // Lengths such as 1, 2, 4, 8 or 16 bars pass; 3 or 6 would drift against the phrases.
            EXPECT_TRUE(track.bars % 8 == 0 || 8 % track.bars == 0)
                << "a track is out of step with the eight-bar phrases";
        }
    }
}

class AudioSourceTest : public EngineTest {
protected:
    Ref<AudioSource> source = Spawn<AudioSource>();
    const AudioClip growl = AudioClip::Load("zombie_walk1");
};

TEST_F(AudioSourceTest, ALoopPlaysUntilItsObjectIsHiddenWithOrWithoutADevice) {
    source->SetClip(growl);
    source->SetLoop(true);
    source->Play();
    EXPECT_TRUE(source->isPlaying());

    const auto mixer = Mixer::OpenRecorder();
    source->Play();
    mixer->Record(3);
    EXPECT_GT(PeakOf(mixer->Record(1)), 0.05f);
    source->gameObject().SetActive(false);
    EXPECT_FALSE(source->isPlaying());
    // Skips the short time the voice may take to die away, so the next second must be silent.
    mixer->Record(0.2f);
    EXPECT_LT(PeakOf(mixer->Record(1)), 0.001f);
}

TEST_F(AudioSourceTest, AVolleyOfOneClipIsNoLouderThanOneShot) {
    const auto mixer = Mixer::OpenRecorder();
    source->PlayOneShot(growl);
    // Two seconds are recorded to let the single shot pass before the volley starts.
    const float single = PeakOf(mixer->Record(2));
    for (int i = 0; i < 10; ++i) source->PlayOneShot(growl);
    EXPECT_NEAR(PeakOf(mixer->Record(2)), single, 0.01);
}

TEST_F(AudioSourceTest, EveryEffectAtOnceNeitherClipsNorStopsTheLoop) {
    const auto mixer = Mixer::OpenRecorder();
    // The test itself serves as the owner, which keeps this loop apart from the effects of the
    // source.
    mixer->Play({.owner = this, .clip = growl, .loop = true});
    float peak = 0;
    // Twenty steps of 0.05 s restart the effects throughout one second. The lower limit below
    // shows that sound did arrive, the upper one that the sum is held at full scale.
    for (int step = 0; step < 20; ++step) {
        for (const AudioClip clip : AudioClip::All()) {
            if (!clip.recipe().loop) source->PlayOneShot(clip);
        }
        peak = std::max(peak, PeakOf(mixer->Record(0.05f)));
    }
    EXPECT_GT(peak, 0.5f);
    EXPECT_LE(peak, 1.001f);
    EXPECT_TRUE(mixer->IsPlaying(this));
}
