/*
 * Renders a recipe to samples. Each layer runs an oscillator through drive, filters and envelope;
 * layers are summed into notes, notes into tracks, and the tracks with the recipe's own layers
 * into one mix. The echo comes next, then the folding of a loop, and the scaling to the peak last,
 * since each step changes what the next one measures. Nothing is kept between calls, and noise is
 * seeded by a layer's position, so the result depends on the recipe alone.
 */
#include "engine/audio/Synthesizer.h"

#include <map>

#include "engine/audio/SoundRecipe.h"
#include "engine/base/Random.h"

namespace {

using Samples = std::vector<float>;

constexpr float kSampleSeconds = 1.0f / Synthesizer::kSampleRate;
// 14,400 Hz, a little below half the sample rate, where the tangent in SweptFilter::Tune would
// grow without bound.
constexpr float kHighestFrequency = 0.45f * Synthesizer::kSampleRate;
constexpr float kFullTurn = 2 * Math::kPi;
constexpr float kFaintestEcho = 0.005f;
// Pitch and filters move slowly enough to be worked out only this often.
constexpr size_t kControlSamples = 8;

size_t SampleCount(double seconds) {
    return static_cast<size_t>(std::llround(seconds * Synthesizer::kSampleRate));
}

// Moves by equal musical intervals.
float SweptFrequency(Vec2 sweep, float progress) {
    // Halfway from 440 to 880 this gives about 622. Equal ends are returned as they are, which
    // also avoids 0 / 0 for a filter that is off.
    return sweep.x == sweep.y ? sweep.x : sweep.x * std::pow(sweep.y / sweep.x, progress);
}

class Oscillator {
public:
    Oscillator(Waveform wave, uint64_t seed) : wave(wave), noise(seed) {}

    // In turns per sample: 440 Hz is 0.01375. The cap keeps it at 0.45, so the phase passes 1 at
    // most once a sample and one subtraction wraps it.
    void Tune(float frequency) { step = std::min(frequency, kHighestFrequency) * kSampleSeconds; }

    float Next() {
        phase = Wrapped(phase + step);
        switch (wave) {
            case Waveform::Sine: return std::sin(kFullTurn * phase);
            // The shift by three quarters makes it start at 0 and rise, as the sine does.
            case Waveform::Triangle: return 4 * std::abs(Wrapped(phase + 0.75f) - 0.5f) - 1;
            // Two saws half a turn apart differ by a constant, 1 in the first half and -1 in the
            // second, and inherit the rounded jumps.
            case Waveform::Square: return Saw(Wrapped(phase + 0.5f)) - Saw(phase);
            // Here the difference is 0.5 for three quarters of the turn and -1.5 for the rest,
            // which averages to 0.
            case Waveform::Pulse: return Saw(Wrapped(phase + 0.25f)) - Saw(phase);
            case Waveform::Saw: return Saw(phase);
            case Waveform::Noise: break;
        }
        return noise.Range(-1.0f, 1.0f);
    }

private:
    static float Wrapped(float turns) { return turns < 1 ? turns : turns - 1; }

    // The jump is rounded off over two samples, or high notes would alias.
    float Saw(float at) const {
        const float ramp = 2 * at - 1;
        // The added square pulls the ramp's -1 up to 0 at the jump and fades out one step later;
        // the next line mirrors this before the jump. With a step of 0 neither branch is taken, so
        // nothing is divided by 0.
        if (at < step) return ramp + (1 - at / step) * (1 - at / step);
        if (1 - at < step) return ramp - (1 - (1 - at) / step) * (1 - (1 - at) / step);
        return ramp;
    }

    Waveform wave;
    RandomGenerator noise;
    float phase = 0;
    float step = 0;
};

// A two-pole state-variable filter, which stays stable while its cutoff moves.
class SweptFilter {
public:
    explicit SweptFilter(float resonance) : damping(1 / resonance) {}

    void Tune(float cutoff) {
        slope = std::tan(Math::kPi * std::min(cutoff, kHighestFrequency) * kSampleSeconds);
        scale = 1 / (1 + slope * (slope + damping));
    }

    float Low(float input) { return Step(input).low; }
    float High(float input) { return Step(input).high; }

private:
    struct Outputs {
        float low, high;
    };

    Outputs Step(float input) {
        // The output feeds back within the same sample, so `high` is solved for directly, with
        // `scale` as the divisor worked out in Tune. The two states carry the integrators to the
        // next sample, so Step must run once a sample.
        const float high = (input - (damping + slope) * bandState - lowState) * scale;
        const float band = slope * high + bandState;
        const float low = slope * band + lowState;
        bandState = band + slope * high;
        lowState = low + slope * band;
        return {low, high};
    }

    float damping;
    float slope = 0, scale = 1;
    float bandState = 0, lowState = 0;
};

float LoudnessAt(const SoundLayer& layer, float time, float held) {
    float loudness = layer.gain;
    if (time < layer.attack) {
        loudness *= time / layer.attack;
    } else if (layer.decay > 0) {
        // After `decay` seconds exp(-3) leaves 5% of the way to go. Without a decay the layer
        // stays at its gain and `sustain` has no effect.
        loudness *= layer.sustain + (1 - layer.sustain) * std::exp(-3 * (time - layer.attack) / layer.decay);
    }
    // The release scales the loudness reached so far, so a note let go during its attack fades
    // from there without a jump.
    if (time > held) loudness *= std::max(0.0f, 1 - (time - held) / layer.release);
    // Swings between full loudness and 1 minus the depth, starting at full.
    if (layer.tremolo.y > 0) loudness *= 1 - layer.tremolo.y * (1 - std::cos(kFullTurn * layer.tremolo.x * time)) / 2;
    return loudness;
}

Samples RenderLayer(const SoundLayer& layer, int semitones, float noteSeconds, uint64_t seed) {
    const float held = layer.length > 0 ? layer.length : noteSeconds;
    Oscillator oscillator(layer.wave, seed);
    SweptFilter lowpass(layer.resonance), highpass(layer.resonance);
    Samples samples(SampleCount(held + layer.release));
    for (size_t i = 0; i < samples.size(); ++i) {
        const float time = static_cast<float>(i) * kSampleSeconds;
        // Every quarter of a millisecond. The first sample tunes too, before the oscillator and
        // filters are used.
        if (i % kControlSamples == 0) {
            // Capped at 1, so the last frequency holds through the release or after a short sweep.
            const float progress = std::min(1.0f, time / (layer.sweep > 0 ? layer.sweep : held));
            const float bend =
                static_cast<float>(semitones) + layer.vibrato.y * std::sin(kFullTurn * layer.vibrato.x * time);
            // Twelve semitones double the frequency. At -9 a pitch of 440 becomes about 261.6,
            // which is C4.
            oscillator.Tune(SweptFrequency(layer.pitch, progress) * std::exp2(bend / 12));
            lowpass.Tune(SweptFrequency(layer.lowpass, progress));
            highpass.Tune(SweptFrequency(layer.highpass, progress));
        }
        float sample = oscillator.Next();
        if (layer.drive > 0) sample = std::tanh(sample * (1 + layer.drive));
        if (layer.lowpass.x > 0) sample = lowpass.Low(sample);
        if (layer.highpass.x > 0) sample = highpass.High(sample);
        samples[i] = sample * LoudnessAt(layer, time, held);
    }
    return samples;
}

void MixInto(Samples& mix, size_t start, std::span<const float> samples, float gain = 1) {
    // Grows the mix when needed and does not shrink it. A start beyond the end leaves silence in
    // between.
    mix.resize(std::max(mix.size(), start + samples.size()));
    float* target = mix.data() + start;
    for (const float sample : samples) *target++ += sample * gain;
}

Samples RenderLayers(const List<SoundLayer>& layers, int semitones = 0, float noteSeconds = 0) {
    Samples mix;
    // Differing seeds keep two noise layers from being identical.
    uint64_t seed = 0;
    for (const SoundLayer& layer : layers)
        MixInto(mix, SampleCount(layer.delay), RenderLayer(layer, semitones, noteSeconds, ++seed));
    return mix;
}

void AddEcho(Samples& samples, Vec2 echo) {
    const size_t delay = SampleCount(echo.x);
    if (delay == 0 || echo.y == 0) return;
    // Room for the echoes until they fall below the faintest. A feedback of 0.5 needs 7.64
    // repeats, rounded up to 8; with a delay of 0.25 seconds that adds 64,000 samples.
    samples.resize(samples.size() + delay * Math::CeilToInt(std::log(kFaintestEcho) / std::log(echo.y)));
    // Going forwards, it reads samples that already hold earlier echoes, and this is what makes
    // the echo repeat.
    for (size_t i = delay; i < samples.size(); ++i) samples[i] += samples[i - delay] * echo.y;
}

// A track shorter than `bars` repeats.
Samples RenderTrack(const SoundTrack& track, int bars, double barSeconds) {
    // Notes of equal pitch and length are rendered once. Strength is left out of the key because
    // it is applied while mixing.
    std::map<std::pair<int, float>, Samples> played;
    Samples mix;
    for (int firstBar = 0; firstBar < bars; firstBar += track.bars) {
        for (const SoundNote& note : track.notes) {
            // Notes stand in order of start, so the rest lie past the end too. Of a 3-bar track in
            // a 4-bar tune the second round plays just its first bar. A note that starts in time
            // still rings on in full.
            if (firstBar + note.start >= bars) break;
            const auto seconds = static_cast<float>(note.length * barSeconds);
            Samples& samples = played[{note.semitones, seconds}];
            if (samples.empty()) samples = RenderLayers(track.instrument, note.semitones + track.transpose, seconds);
            MixInto(mix, SampleCount((firstBar + note.start) * barSeconds), samples, note.strength * track.gain);
        }
    }
    AddEcho(mix, track.echo);
    return mix;
}

void FoldIntoLoop(Samples& samples, size_t length) {
    // The remainder also wraps a tail that is longer than the loop itself.
    for (size_t i = length; i < samples.size(); ++i) samples[i % length] += samples[i];
    // This can lengthen the samples as well: a tune that ends in a rest keeps its silence, and so
    // its beat.
    samples.resize(length);
}

void ScaleToPeak(Samples& samples, float level) {
    float peak = 0;
    for (const float sample : samples) peak = std::max(peak, std::abs(sample));
    // Silence has no peak to divide by.
    if (peak == 0) return;
    for (float& sample : samples) sample *= level / peak;
}

}  // namespace

std::vector<float> Synthesizer::Render(const SoundRecipe& recipe) {
    const double barSeconds = 4 * 60.0 / recipe.tempo;
    int bars = 0;
    for (const SoundTrack& track : recipe.tracks) bars = std::max(bars, track.bars);

    Samples mix = RenderLayers(recipe.layers);
    for (const SoundTrack& track : recipe.tracks) MixInto(mix, 0, RenderTrack(track, bars, barSeconds));
    AddEcho(mix, recipe.echo);
    // A looping recipe without tracks has no bars to give a length, and keeps that of its layers
    // and echo.
    if (recipe.loop && bars > 0) FoldIntoLoop(mix, SampleCount(bars * barSeconds));
    ScaleToPeak(mix, recipe.level);
    return mix;
}
