/*
 * Plays clips through OpenAL on a fixed set of voices and synthesises a clip's samples when they
 * are first needed. Play picks a voice and marks it as waiting; if the clip's buffer is ready the
 * voice starts at once, otherwise a worker thread is woken, renders the clip, uploads it and
 * starts the voices that wait for it. One mutex guards the voices, the buffer names and the serial
 * counter between the game and the two workers. The workers must be joined before the sources,
 * buffers or context go, which is why the destructor and the change of device both go through
 * StopOutput.
 */
#include "engine/audio/Mixer.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include "engine/audio/SoundRecipe.h"
#include "engine/audio/Synthesizer.h"
#include "engine/base/Assets.h"

namespace {

// Copies of a clip that start closer together than this are heard as one louder copy.
constexpr float kShortestRepeatSeconds = 0.04f;

// Not an owner. It is set once a mixer has fully started and cleared before it is torn down, so
// current() does not hand out a half-built one.
Mixer* openMixer = nullptr;

float SecondsPlayed(unsigned source) {
    float seconds = 0;
    alGetSourcef(source, AL_SEC_OFFSET, &seconds);
    return seconds;
}

// Half the memory, for clips that stay loaded as long as the game runs.
std::vector<int16_t> ToSixteenBits(const std::vector<float>& samples) {
    std::vector<int16_t> result(samples.size());
    std::ranges::transform(samples, result.begin(), [](float sample) {
        // Scaling by 32767 on both sides keeps the range symmetric: 0.5 becomes 16384 and -1
        // becomes -32767. Without the clamp a sample beyond full scale would not fit the type.
        return static_cast<int16_t>(std::lround(std::clamp(sample, -1.f, 1.f) * INT16_MAX));
    });
    return result;
}

}  // namespace

// A device with its context. Either is null when it could not be had.
struct Mixer::Output {
    Output(ALCdevice* device, std::vector<int> attributes) : device(device) {
        // The list is taken by value because it is extended here. The closing 0 ends it, as OpenAL
        // requires.
        attributes.insert(attributes.end(), {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, ALC_HRTF_SOFT, ALC_FALSE, 0});
        if (device) context = alcCreateContext(device, attributes.data());
    }
    Output(const Output&) = delete;
    // On the system's default device.
    static std::unique_ptr<Output> Open();
    ~Output() {
        // A context has to go before its device is closed. StopOutput has by then made it no
        // longer current.
        if (context) alcDestroyContext(context);
        if (device) alcCloseDevice(device);
    }

    ALCdevice* device;
    ALCcontext* context = nullptr;
};

std::unique_ptr<Mixer::Output> Mixer::Output::Open() {
    return std::make_unique<Output>(alcOpenDevice(nullptr), std::vector<int>());
}

std::unique_ptr<Mixer> Mixer::Open() {
    // The library reads this file after the system's and the player's own.
    setenv("ALSOFT_CONF", (Assets::root() / "sounds" / "alsoft.conf").c_str(), false);
    // The variable has to be set before the library is first used. The `false` above lets a value
    // already in the environment win.
    return OpenOn(Output::Open());
}

std::unique_ptr<Mixer> Mixer::OpenRecorder() {
    // One channel of floats at the synthesiser's rate, so that in Record one float is one frame.
    const std::vector<int> format = {ALC_FORMAT_CHANNELS_SOFT, ALC_MONO_SOFT, ALC_FORMAT_TYPE_SOFT,
                                     ALC_FLOAT_SOFT,           ALC_FREQUENCY, Synthesizer::kSampleRate};
    return OpenOn(std::make_unique<Output>(alcLoopbackOpenDeviceSOFT(nullptr), format));
}

Mixer* Mixer::current() {
    return openMixer;
}

std::unique_ptr<Mixer> Mixer::OpenOn(std::unique_ptr<Output> output) {
    if (openMixer) throw GameError("a mixer is open already");
    // Without a context the output is released here and the caller gets null.
    return std::unique_ptr<Mixer>(output->context ? new Mixer(std::move(output)) : nullptr);
}

Mixer::Mixer(std::unique_ptr<Output> opened) {
    StartOutput(std::move(opened));
    openMixer = this;
}

Mixer::~Mixer() {
    openMixer = nullptr;
    StopOutput();
}

void Mixer::StartOutput(std::unique_ptr<Output> opened) {
    output = std::move(opened);
    // Fetched first because this lookup can throw. At that point no context is current and no
    // thread runs, so the output alone has to be unwound.
    const List<AudioClip> clips = AudioClip::All();
    alcMakeContextCurrent(output->context);
    for (Voice& voice : voices) alGenSources(1, &voice.source);
    // Filled completely before the threads start: they hold pointers into this list outside the
    // lock, so it must not grow or move while they run.
    for (const AudioClip clip : clips) buffers.push_back({clip});
    effectSynthesis = std::jthread([this](const std::stop_token& stop) { SynthesizeClips(stop, false); });
    tuneSynthesis = std::jthread([this](const std::stop_token& stop) { SynthesizeClips(stop, true); });
}

void Mixer::StopOutput() {
    // Stopped and joined while the context is still there.
    effectSynthesis = {};
    // Assigning an empty jthread requests a stop and joins. A worker in the middle of a clip
    // finishes that clip first.
    tuneSynthesis = {};
    // Sources go before buffers, since OpenAL does not delete a buffer that a source still uses. A
    // name of 0, for a clip not yet synthesised, is ignored.
    for (const Voice& voice : voices) alDeleteSources(1, &voice.source);
    for (const Buffer& buffer : buffers) alDeleteBuffers(1, &buffer.name);
    alcMakeContextCurrent(nullptr);
}

void Mixer::ReplaceLostDevice() {
    int connected = ALC_TRUE;
    alcGetIntegerv(output->device, ALC_CONNECTED, 1, &connected);
    if (connected) return;
    std::unique_ptr<Output> next = Output::Open();
    // The old output is kept until a new one is there, so a later call can try again.
    if (!next->context) return;
    StopOutput();
    buffers.clear();
    // The source names belonged to the old context, so just the playbacks are of use. Loops are
    // played anew and have their clips synthesised again; one-shots are dropped.
    const auto interrupted = std::exchange(voices, {});
    StartOutput(std::move(next));
    for (const Voice& voice : interrupted) {
        if (voice.playback.loop) Play(voice.playback);
    }
}

void Mixer::Play(const Playback& playback) {
    const std::lock_guard lock(mutex);
    Voice* voice = playback.clip ? ChooseVoice(playback) : nullptr;
    if (!voice) return;
    // The chosen voice may still be sounding, and OpenAL refuses to change the buffer of a playing
    // source.
    alSourceStop(voice->source);
    *voice = {voice->source, playback, ++lastSerial, true};
    StartIfReady(*voice);
}

void Mixer::Stop(Owner owner) {
    const std::lock_guard lock(mutex);
    for (Voice& voice : voices) {
        if (voice.playback.owner != owner) continue;
        alSourceStop(voice.source);
        // Clearing `waiting` as well keeps a clip that is still being synthesised from starting
        // after the stop.
        voice = {voice.source};
    }
}

void Mixer::SetVolume(Owner owner, float volume) {
    const std::lock_guard lock(mutex);
    for (Voice& voice : voices) {
        if (voice.playback.owner != owner) continue;
        // Stored too, for a voice that has yet to start and for a loop that is restarted on
        // another device.
        voice.playback.volume = volume;
        alSourcef(voice.source, AL_GAIN, volume);
    }
}

bool Mixer::IsPlaying(Owner owner) {
    const std::lock_guard lock(mutex);
    return std::ranges::any_of(voices,
                               [owner](const Voice& voice) { return voice.playback.owner == owner && IsBusy(voice); });
}

void Mixer::SetPaused(bool paused) {
    paused ? alcDevicePauseSOFT(output->device) : alcDeviceResumeSOFT(output->device);
}

std::vector<float> Mixer::Record(float seconds) {
    std::unique_lock lock(mutex);
    // Waiting releases the mutex, which the workers need to deliver their clips. The recording
    // thus does not depend on how fast they are.
    clipFinished.wait(lock, [this] { return std::ranges::none_of(voices, &Voice::waiting); });
    std::vector<float> samples(Math::RoundToInt(seconds * Synthesizer::kSampleRate));
    alcRenderSamplesSOFT(output->device, samples.data(), static_cast<int>(samples.size()));
    return samples;
}

// A clip at its limit takes over its own oldest voice, and when all are busy the oldest effect gives way. Loops never
// do.
Mixer::Voice* Mixer::ChooseVoice(const Playback& playback) {
    Voice *idle = nullptr, *oldest = nullptr, *oldestCopy = nullptr;
    int copies = 0;
    for (Voice& voice : voices) {
        if (!IsBusy(voice)) {
            idle = &voice;
        } else if (!voice.playback.loop) {
            if (!oldest || voice.serial < oldest->serial) oldest = &voice;
            if (playback.loop || voice.playback.clip != playback.clip) continue;
            // Dropping the request is enough here. A waiting voice has played 0 seconds, so
            // repeated requests for a clip still in synthesis also end up as one voice.
            if (SecondsPlayed(voice.source) < kShortestRepeatSeconds) return nullptr;
            if (!oldestCopy || voice.serial < oldestCopy->serial) oldestCopy = &voice;
            ++copies;
        }
    }
    // With three copies sounding, a fourth replaces the oldest of them even if other voices are
    // idle. The result is null when loops hold all the voices.
    return copies >= kVoicesPerClip ? oldestCopy : idle ? idle : oldest;
}

void Mixer::StartIfReady(Voice& voice) {
    if (!voice.waiting) return;
    const unsigned buffer = std::ranges::find(buffers, voice.playback.clip, &Buffer::clip)->name;
    // Both workers wait on this condition, so waking just one could wake the one that does not
    // make this kind of clip.
    if (buffer == 0) return clipWanted.notify_all();
    alSourcei(voice.source, AL_BUFFER, static_cast<int>(buffer));
    alSourcei(voice.source, AL_LOOPING, voice.playback.loop);
    alSourcef(voice.source, AL_GAIN, voice.playback.volume);
    alSourcef(voice.source, AL_PITCH, voice.playback.pitch);
    alSourcePlay(voice.source);
    voice.waiting = false;
}

bool Mixer::IsBusy(const Voice& voice) {
    int state = AL_STOPPED;
    alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
    // A waiting voice has a silent source, yet it is taken.
    return voice.waiting || state == AL_PLAYING;
}

void Mixer::SynthesizeClips(const std::stop_token& stop, bool tunes) {
    while (Buffer* buffer = NextToSynthesize(stop, tunes)) {
        // Rendered and uploaded without the lock, so that the game can go on playing sounds
        // meanwhile.
        const std::vector<int16_t> samples = ToSixteenBits(Synthesizer::Render(buffer->clip.recipe()));
        unsigned name = 0;
        alGenBuffers(1, &name);
        alBufferData(name, AL_FORMAT_MONO16, samples.data(), static_cast<int>(samples.size() * sizeof(int16_t)),
                     Synthesizer::kSampleRate);

        const std::lock_guard lock(mutex);
        // A name other than 0 tells StartIfReady that the clip can be played, so it is published
        // after the upload.
        buffer->name = name;
        for (Voice& voice : voices) StartIfReady(voice);
        clipFinished.notify_all();
    }
}

Mixer::Buffer* Mixer::NextToSynthesize(const std::stop_token& stop, bool tunes) {
    const auto waitsForUs = [&](const Voice& voice) {
        // The recipe's own loop flag divides the clips between the workers, not the playback's, so
        // the two do not take the same clip.
        return voice.waiting && voice.playback.clip.recipe().loop == tunes;
    };
    std::unique_lock lock(mutex);
    clipWanted.wait(lock, stop, [&] { return std::ranges::any_of(voices, waitsForUs); });
    // The wait also ends on a stop request, when there may be no waiting voice to look up below.
    if (stop.stop_requested()) return nullptr;
    return &*std::ranges::find(buffers, std::ranges::find_if(voices, waitsForUs)->playback.clip, &Buffer::clip);
}
