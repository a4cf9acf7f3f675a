/*
 * Reads sounds and instruments from XML elements into the records that the synthesiser renders.
 * Attributes fill a record through its field list, then the values are checked, and a fault is
 * reported on the element that holds it. The text of a track goes through PatternReader, which
 * turns it into notes timed in bars, so the tempo does not matter until rendering. The range
 * checks here are what lets the synthesiser divide and take logarithms without checks of its own.
 */
#include "engine/audio/SoundRecipe.h"

#include <fmt/format.h>

#include "engine/base/Strings.h"
#include "engine/base/Xml.h"

namespace {

constexpr float kSoftHitStrength = 0.45f;
constexpr float kLongestLayerSeconds = 30;

// Fills a record from an element's attributes alone, leaving out one that the caller reads itself.
template <class Record>
Record ReadSoundAttributes(XmlElement element, std::string_view except = "") {
    // The element is a copy, so the caller can still read the children and text of its own.
    element.children.clear();
    element.text.clear();
    std::erase_if(element.attributes, [&](const auto& attribute) { return attribute.name == except; });
    Record record;
    ReadXml(element, record);
    return record;
}

void CheckEcho(const XmlElement& element, Vec2 echo) {
    // Feedback well below 1 makes the echo die away in a bounded time: at 0.9 it takes 51 repeats
    // to fall under the synthesiser's faintest echo.
    const bool isValid = echo.x >= 0 && echo.x <= 2 && echo.y >= 0 && echo.y <= 0.9f;
    if (!isValid) element.Fail("an echo has a delay of up to 2 and a feedback of up to 0.9");
}

SoundLayer ReadSoundLayer(const XmlElement& element) {
    if (element.name != "layer") element.Fail(fmt::format("<{}> does not belong here", element.name));
    const auto layer = ReadSoundAttributes<SoundLayer>(element);
    for (const float time : {layer.delay, layer.length, layer.attack, layer.decay, layer.release, layer.sweep}) {
        // Written as a negated range so that a NaN, which fails every comparison, is refused too.
        if (!(time >= 0 && time <= kLongestLayerSeconds)) element.Fail("times lie between 0 and 30 seconds");
    }
    for (const Vec2& sweep : {layer.pitch, layer.lowpass, layer.highpass}) {
        // Two zeros leave a filter off. A single zero is refused, because a sweep is worked out
        // from the ratio of its two ends.
        if (sweep != Vec2(0) && !(sweep.x > 0 && sweep.y > 0)) element.Fail("frequencies lie above 0");
    }
    if (!(layer.resonance > 0)) element.Fail("the resonance lies above 0");
    return layer;
}

// A name such as C4, F#3 or Bb5.
int SemitonesOfNote(std::string_view name) {
    // The position of a letter is its distance from C in semitones; the spaces stand for the black
    // keys.
    constexpr std::string_view kScale = "C D EF G A B";
    constexpr int kSemitonesOfA4 = 4 * 12 + 9;
    const size_t step = name.empty() ? name.npos : kScale.find(name[0]);
    const int accidental = name.size() != 3 ? 0 : name[1] == '#' ? 1 : name[1] == 'b' ? -1 : 0;
    // A three-character name without # or b in the middle has no accidental, so it fails the
    // length check here.
    if (step == name.npos || name.size() != (accidental ? 3 : 2) || name.back() < '0' || name.back() > '8') {
        Strings::ThrowNotA("note", name);
    }
    // C4 gives 48 + 0 - 57 = -9, and Bb5 gives 60 + 11 - 1 - 57 = 13.
    return (name.back() - '0') * 12 + static_cast<int>(step) + accidental - kSemitonesOfA4;
}

// Turns the text of a track into its notes. The steps of a bar share its length evenly.
class PatternReader {
public:
    explicit PatternReader(SoundTrack& track) : track(track) {}

    void Read(std::string_view pattern) {
        const List<std::string> bars = Strings::Split(pattern, "|");
        List<std::string_view> steps;
        for (const std::string& bar : bars) {
            // For a bar of % the steps of the bar before are left in place and read again. In the
            // first bar there are none, which is reported as an empty bar.
            if (Strings::Trim(bar) != "%") steps = Strings::Words(bar);
            if (steps.empty()) throw GameError(fmt::format("bar {} is empty", track.bars + 1));
            const double length = 1.0 / steps.count();
            // Three steps in the second bar start at 1, 1.33 and 1.67, each a third of a bar long.
            for (int i = 0; i < steps.count(); ++i) ReadStep(steps[i], track.bars + i * length, length);
            ++track.bars;
        }
    }

private:
    void ReadStep(std::string_view step, double start, double length) {
        if (step == "-") {
            // Lengthens the whole chord of the last step, also across a bar line. In "C4+E4 - . -"
            // both notes grow from a quarter to half a bar; the last dash adds nothing, because
            // the rest has moved `firstSounding` past them.
            for (int i = firstSounding; i < track.notes.count(); ++i) track.notes[i].length += length;
            return;
        }
        firstSounding = track.notes.count();
        if (step == "x" || step == "o") {
            // A hit has no note name and sounds at the instrument's own pitch, that of A4.
            track.notes.push_back({start, length, 0, step == "x" ? 1 : kSoftHitStrength});
        } else if (step != ".") {
            for (const auto& name : Strings::Split(step, "+"))
                track.notes.push_back({start, length, SemitonesOfNote(name)});
        }
    }

    SoundTrack& track;
    int firstSounding = 0;
};

SoundTrack ReadSoundTrack(const XmlElement& element, const SoundRecipe::Instruments& instruments) {
    auto track = ReadSoundAttributes<SoundTrack>(element, "instrument");
    CheckEcho(element, track.echo);
    element.Blame([&] { track.instrument = instruments.At(element.Require("instrument")); }, "instrument");
    element.Blame([&] { PatternReader(track).Read(element.text); });
    return track;
}

}  // namespace

SoundRecipe SoundRecipe::Read(const XmlElement& sound, const Instruments& instruments) {
    auto recipe = ReadSoundAttributes<SoundRecipe>(sound);
    recipe.id = sound.Require("id");
    CheckEcho(sound, recipe.echo);
    if (!(recipe.level > 0 && recipe.level <= 1)) sound.Fail("the level lies above 0, up to 1");
    // The tempo divides when a bar's length is worked out. At 20 a bar lasts 12 seconds.
    if (!(recipe.tempo >= 20)) sound.Fail("the tempo is at least 20");
    if (sound.children.empty()) sound.Fail("a sound needs a layer or a track");
    for (const XmlElement& child : sound.children) {
        if (child.name == "track") {
            recipe.tracks.push_back(ReadSoundTrack(child, instruments));
            continue;
        }
        // Whatever is not a track is taken for a layer, and ReadSoundLayer refuses other names.
        recipe.layers.push_back(ReadSoundLayer(child));
        // Inside an instrument a length of 0 stands for the note's length, but here there is no
        // note.
        if (recipe.layers.back().length == 0) child.Fail("a layer outside an instrument needs a length");
    }
    return recipe;
}

List<SoundLayer> SoundRecipe::ReadInstrument(const XmlElement& instrument) {
    List<SoundLayer> layers;
    for (const XmlElement& child : instrument.children) layers.push_back(ReadSoundLayer(child));
    return layers;
}
