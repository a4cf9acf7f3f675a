#pragma once

#include <string>

#include "engine/base/Fields.h"

struct XmlElement;

ENUM(Waveform, Sine, Triangle, Square, Pulse, Saw, Noise);

// One oscillator with its envelope and filters. Times are in seconds. A pair of frequencies, in hertz, is a sweep from
// the first to the second.
struct SoundLayer {
    FIELDS(wave, gain, delay, length, attack, decay, sustain, release, pitch, lowpass, highpass, sweep, resonance,
           vibrato, tremolo, drive)

    Waveform wave = Waveform::Sine;
    float gain = 1;
    float delay = 0;
    float length = 0;  // Until the release. 0 is the length of the note played.
    float attack = 0.002f;
    float decay = 0;  // To get 95% of the way down to `sustain`. 0 is no decay.
    float sustain = 0;
    float release = 0.03f;
    Vec2 pitch{440};  // For the note A4; other notes scale it.
    Vec2 lowpass{0};
    Vec2 highpass{0};
    float sweep = 0;  // How long the sweeps take. 0 is the whole length.
    float resonance = 0.7f;
    Vec2 vibrato{0};  // Rate and semitones.
    Vec2 tremolo{0};  // Rate and depth.
    float drive = 0;
};

// One note of a track. Its start and length are in bars.
struct SoundNote {
    double start = 0;
    double length = 0;
    int semitones = 0;  // Above A4.
    float strength = 1;
};

// An instrument with what it plays.
struct SoundTrack {
    FIELDS(gain, transpose, echo)

    float gain = 1;
    int transpose = 0;
    Vec2 echo{0};  // Delay and feedback.
    List<SoundLayer> instrument;
    List<SoundNote> notes;
    int bars = 0;
};

// How to make one effect or tune. docs/engine/sound.md describes the files that these are read from.
struct SoundRecipe {
    using Instruments = OrderedMap<std::string, List<SoundLayer>>;

    // Both throw a DataError for any fault.
    static SoundRecipe Read(const XmlElement& sound, const Instruments& instruments);
    static List<SoundLayer> ReadInstrument(const XmlElement& instrument);

    FIELDS(id, level, tempo, loop, echo)

    std::string id;
    float level = 0.5f;  // The peak, as a part of full scale.
    float tempo = 120;   // Beats a minute, four to the bar.
    bool loop = false;
    Vec2 echo{0};
    List<SoundLayer> layers;
    List<SoundTrack> tracks;
};
