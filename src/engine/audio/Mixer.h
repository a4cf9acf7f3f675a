#pragma once

#include <array>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/audio/AudioClip.h"

// The sound device and the voices that play on it; game code goes through AudioSource. While no mixer is open, nothing
// is synthesised or played.
//
// A clip is synthesised when it is first played, on a thread of the mixer's own, and its voice starts when it is ready.
// Voices are limited, in all and for each clip, and a limiter keeps
// their sum from clipping.
class Mixer {
public:
    static constexpr int kVoiceCount = 24;
    static constexpr int kVoicesPerClip = 3;

    // Whatever address the caller likes to know its voices by.
    using Owner = const void*;

    struct Playback {
        Owner owner = nullptr;
        AudioClip clip;
        float volume = 1;
        float pitch = 1;
        bool loop = false;
    };

    // Null when the machine has no sound device.
    static std::unique_ptr<Mixer> Open();
    // A mixer that plays into Record instead of a device.
    static std::unique_ptr<Mixer> OpenRecorder();
    // Null while none is open.
    static Mixer* current();

    ~Mixer();

    void Play(const Playback& playback);
    void Stop(Owner owner);
    void SetVolume(Owner owner, float volume);
    bool IsPlaying(Owner owner);
    // A device can go: a headset is unplugged, a sound server starts anew. Then the one that the system has now plays
    // on, with the tunes from their beginning.
    void ReplaceLostDevice();
    // Holds every voice where it is.
    void SetPaused(bool paused);

    // The next stretch of a recorder's output, in one channel at the synthesiser's rate.
    std::vector<float> Record(float seconds);

private:
    struct Output;

    struct Voice {
        unsigned source = 0;
        Playback playback;
        uint64_t serial = 0;
        bool waiting = false;  // For its clip.
    };

    struct Buffer {
        AudioClip clip;
        unsigned name = 0;  // 0 until it is synthesised.
    };

    static std::unique_ptr<Mixer> OpenOn(std::unique_ptr<Output> output);
    explicit Mixer(std::unique_ptr<Output> output);

    void StartOutput(std::unique_ptr<Output> opened);
    void StopOutput();
    Voice* ChooseVoice(const Playback& playback);
    void StartIfReady(Voice& voice);
    static bool IsBusy(const Voice& voice);
    void SynthesizeClips(const std::stop_token& stop, bool tunes);
    // Waits for one. Null when it is told to stop.
    Buffer* NextToSynthesize(const std::stop_token& stop, bool tunes);

    std::unique_ptr<Output> output;
    std::mutex mutex;
    std::condition_variable_any clipWanted;
    std::condition_variable clipFinished;
    std::array<Voice, kVoiceCount> voices;
    List<Buffer> buffers;
    uint64_t lastSerial = 0;
    // An effect takes a moment, and must not wait for a tune, which takes much longer.
    std::jthread effectSynthesis;
    std::jthread tuneSynthesis;
};
