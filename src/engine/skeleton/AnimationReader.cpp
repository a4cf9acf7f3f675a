/*
 * Builds an Animation from the attributes and text of one element. Read settles the length and the
 * default ease, copies the bases, and then takes the text statement by statement, so that what is
 * written later overrides what came before. ReadKeys splits a statement into timed words, and
 * ReadEvents, ReadPoses or ReadChannel gives them their meaning. Finished timelines go through
 * Put, which keeps one for each property. A reader serves for a single Read, since the result is
 * moved out of it.
 */
#include "engine/skeleton/AnimationReader.h"

#include <fmt/format.h>

#include "engine/base/Strings.h"

namespace {

using Channel = ChannelKeys::Channel;

constexpr std::string_view kStepEase = "Step";

// The position of the word becomes the enum value, so kNames must keep the order of Channel:
// "rotate" is word 1 and gives Channel::Rotate.
Channel ChannelNamed(std::string_view name) {
    static constexpr std::string_view kNames = "move rotate scale show color order mix";
    const int index = Strings::Words(kNames).IndexOf(name);
    if (index < 0) throw GameError(fmt::format("there is no channel \"{}\" among: {}", name, kNames));
    return static_cast<Channel>(index);
}

// Mix aims at a constraint, the channels up to Scale at a bone, and the rest at a slot. The index
// returned means nothing without the channel.
int TargetNamed(const SkeletonData& data, Channel channel, std::string_view name) {
    if (channel == Channel::Mix) return data.GetConstraint(name);
    return ChannelKeys::MovesBone(channel) ? data.GetBone(name) : data.GetSlot(name);
}

std::optional<Ease> EaseNamed(std::string_view name) {
    return name == kStepEase ? std::nullopt : std::optional(ParseEnum<Ease>(name));
}

// A whole number is not taken for an ease, so the 2 in "1 2" stays part of the value.
bool NamesAnEase(std::string_view word) {
    return word == kStepEase || (!Strings::TryParse<int>(word) && TryParseEnum<Ease>(word));
}

// A key holds numbers only, so the name goes into the timeline's own list and its index into the
// key. The second name added gives 1, which NameAt turns back into the name.
Vec4 NameValue(ChannelKeys& timeline, std::string name) {
    timeline.names.push_back(std::move(name));
    return Vec4(static_cast<float>(timeline.names.size() - 1));
}

bool Jumps(Channel channel) {
    return channel == Channel::Show || channel == Channel::Order;
}

const ChannelKeys* TimelineLike(const Animation& animation, const ChannelKeys& like) {
    const int index = animation.timelines().FindIndex([&](const ChannelKeys& each) { return each.SameProperty(like); });
    return index < 0 ? nullptr : &animation.timelines()[index];
}

}  // namespace

Animation AnimationReader::Read() {
    animation.name_ = element.Require("name");
    animation.duration_ = element.Get("duration", 0.f);
    // A pose counts as having a fixed length even when none is written. That length is then 0, so
    // a key at a later time is refused.
    durationIsFixed = element.Find("duration") || element.name == "pose";
    if (!std::isfinite(animation.duration_) || animation.duration_ < 0) element.Fail("the duration must be 0 or more");
    if (const std::string* ease = element.Find("ease")) defaultEase = EaseNamed(*ease);
    ReadBases();

    // Counts every line of the text, empty ones too, so that an error names the line it came from.
    int lineNumber = element.textLine;
    for (const std::string& line : Strings::Split(element.text, "\n")) {
        try {
            for (const std::string& statement : Strings::Split(line, ";")) ReadLine(Strings::Trim(statement));
        } catch (const GameError& error) {
            throw DataError(*element.file, lineNumber, fmt::format("{}: {}", animation.name_, error.what()));
        }
        ++lineNumber;
    }
    // Bases and separate event statements add their events one after another, so the times can be
    // out of order until here.
    animation.events_.Sort([](const AnimationEvent& a, const AnimationEvent& b) { return a.time < b.time; });
    return std::move(animation);
}

// Of several bases, a later one replaces the timelines it shares with an earlier one, while their
// events add up. Without a written duration, the first base that has a length gives it.
void AnimationReader::ReadBases() {
    const auto names = element.Get<std::string>("base");
    for (const std::string_view name : Strings::Words(names)) {
        const Animation& base = *data.GetPose(name);
        if (!durationIsFixed && base.duration() > 0) {
            animation.duration_ = base.duration();
            durationIsFixed = true;
        }
        // Fits the base to this length: a key at 0.5 in a base of 1 second lands at 1 when this
        // animation lasts 2. A base without a length has everything at 0.
        const auto stretched = [&](float time) {
            return base.duration() > 0 ? time / base.duration() * animation.duration_ : 0;
        };
        for (ChannelKeys timeline : base.timelines()) {
            // A pose takes over only how its base begins.
            if (element.name == "pose") timeline.keys.resize(1);
            for (ChannelKeys::Key& key : timeline.keys) key.time = stretched(key.time);
            Put(std::move(timeline));
        }
        for (const AnimationEvent& event : base.events())
            animation.events_.push_back({event.name, stretched(event.time)});
    }
}

// The line must come trimmed, because the keys are cut off by the length of the first word. An
// empty statement, as after a closing semicolon, is passed over.
void AnimationReader::ReadLine(std::string_view line) {
    if (line.empty()) return;
    const std::string_view subject = Strings::Words(line).front();
    const std::string_view keys = line.substr(subject.size());
    // Events are read without eases, so an event may bear the name of one.
    if (subject == "event") return ReadEvents(ReadKeys(keys, false));
    if (subject == "pose") return ReadPoses(ReadKeys(keys, true));
    ReadChannel(subject, keys);
}

List<AnimationReader::WrittenKey> AnimationReader::ReadKeys(std::string_view text, bool eased) {
    const List<std::string> pieces = Strings::Split(text, ",");
    // One colon anywhere makes the whole list timed, and then every piece needs its own.
    const bool timed = Strings::Contains(text, ":");
    if (!timed && pieces.count() > 1 && (!durationIsFixed || animation.duration_ == 0)) {
        throw GameError("keys without times need a duration");
    }
    List<WrittenKey> keys;
    for (const std::string& piece : pieces) {
        const List<std::string> sides = Strings::Split(piece, ":");
        if (sides.count() != (timed ? 2 : 1)) throw GameError(fmt::format("\"{}\" is not \"time: value\"", piece));
        // Keys without times spread evenly: three of them over 2 seconds fall at 0, 1 and 2. The
        // max keeps a single key from dividing by zero and puts it at 0.
        const float share = static_cast<float>(keys.count()) / static_cast<float>(std::max(pieces.count() - 1, 1));
        WrittenKey key{.time = timed ? ReadTime(sides.front()) : share * animation.duration_, .ease = defaultEase};
        if (!keys.empty() && key.time < keys.back().time) throw GameError("the times of keys must not fall");
        for (const std::string_view word : Strings::Words(sides.back())) key.words.emplace_back(word);
        if (key.words.empty()) throw GameError("a key has no value");
        // The last word is an ease only if a value is left before it, so a lone word stays the
        // value.
        if (eased && key.words.count() > 1 && NamesAnEase(key.words.back())) {
            key.ease = EaseNamed(key.words.back());
            key.words.pop_back();
        }
        // Without a fixed length, the animation grows to reach its latest key.
        animation.duration_ = std::max(animation.duration_, key.time);
        keys.push_back(std::move(key));
    }
    return keys;
}

float AnimationReader::ReadTime(std::string_view text) const {
    text = Strings::Trim(text);
    const bool relative = text.ends_with('%');
    // A length that still grows with the keys is no measure for a percentage. With 3 seconds
    // fixed, "50%" is 1.5.
    if (relative && !durationIsFixed) throw GameError("a time in percent needs a duration");
    const float time = relative ? Strings::Parse<float>(text.substr(0, text.size() - 1)) / 100 * animation.duration_
                                : Strings::Parse<float>(text);
    if (!std::isfinite(time) || time < 0 || (durationIsFixed && time > animation.duration_)) {
        throw GameError(fmt::format("the time {} lies outside the animation", text));
    }
    return time;
}

void AnimationReader::ReadEvents(const List<WrittenKey>& keys) {
    // The first event statement drops the events of the bases, and later ones add to it. A lone
    // "-" therefore leaves none.
    if (!std::exchange(hasOwnEvents, true)) animation.events_.clear();
    for (const WrittenKey& key : keys) {
        for (const std::string& name : key.words) {
            if (name != kNothing) animation.events_.push_back({name, key.time});
        }
    }
}

// First collects the properties that any of the poses sets, then gives each of them a key at every
// time. If only the first of two poses moves an arm, the arm still gets a key at the second, which
// takes it back to where ValueFrom says.
void AnimationReader::ReadPoses(const List<WrittenKey>& keys) {
    List<List<const Animation*>> posesOfKeys;
    List<ChannelKeys> timelines;
    for (const WrittenKey& key : keys) {
        List<const Animation*>& poses = posesOfKeys.emplace_back();
        for (const std::string& name : key.words) {
            if (name == kNothing) continue;
            poses.push_back(data.GetPose(name));
            for (const ChannelKeys& posed : poses.back()->timelines()) {
                if (timelines.FindIndex([&](const ChannelKeys& each) { return each.SameProperty(posed); }) >= 0)
                    continue;
                timelines.push_back({posed.channel, posed.target});
            }
        }
    }
    for (ChannelKeys& timeline : timelines) {
        for (int i = 0; i < keys.count(); ++i) {
            timeline.keys.push_back({keys[i].time, ValueFrom(posesOfKeys[i], timeline), keys[i].ease});
        }
        Put(std::move(timeline));
    }
}

// What the last of the poses that sets this property says, or else the animation so far, or else the setup pose.
Vec4 AnimationReader::ValueFrom(const List<const Animation*>& poses, ChannelKeys& timeline) const {
    const ChannelKeys* source = TimelineLike(animation, timeline);
    for (const Animation* pose : poses) {
        if (const ChannelKeys* posed = TimelineLike(*pose, timeline)) source = posed;
    }
    if (!source) return SetupValue(timeline);
    // An index into the names of the source means nothing in this timeline, so the name itself is
    // carried over.
    return timeline.channel == Channel::Show ? NameValue(timeline, source->NameAt(0)) : source->Sample(0);
}

// Keys are relative to the setup pose, so 1 leaves scale and color as they are and 0 leaves the
// default channels so. Show and Mix hold the thing itself and read it from the data.
Vec4 AnimationReader::SetupValue(ChannelKeys& timeline) const {
    switch (timeline.channel) {
        case Channel::Scale:
        case Channel::Color: return Vec4(1);
        case Channel::Show: return NameValue(timeline, data.slots()[timeline.target].shown);
        case Channel::Mix: return Vec4(data.constraints()[timeline.target].mix);
        default: return Vec4(0);
    }
}

void AnimationReader::ReadChannel(std::string_view property, std::string_view keys) {
    // The last dot divides, so a bone may have dots in its name: "arm.left.move" is the channel
    // move of "arm.left".
    const size_t dot = property.rfind('.');
    if (dot == property.npos) throw GameError(fmt::format("\"{}\" is not event, pose or name.channel", property));
    ChannelKeys timeline{ChannelNamed(property.substr(dot + 1))};
    timeline.target = TargetNamed(data, timeline.channel, property.substr(0, dot));
    for (const WrittenKey& key : ReadKeys(keys, true)) {
        timeline.keys.push_back({key.time, ReadValue(timeline, key.words), key.ease});
    }
    Put(std::move(timeline));
}

Vec4 AnimationReader::ReadValue(ChannelKeys& timeline, const List<std::string>& words) const {
    const std::string text = Strings::Join(words, " ");
    switch (timeline.channel) {
        case Channel::Move:
            // Checked here because the case falls through to Scale, which leaves the count of
            // numbers to the parser.
            if (words.count() != 2) throw GameError(fmt::format("\"{}\" is not an x and a y", text));
            [[fallthrough]];
        case Channel::Scale: return {ParseAs<Vec2>(text), 0, 0};
        case Channel::Show:
            if (text == kNothing) return NameValue(timeline, "");
            RequireAttachment(timeline.target, text);
            return NameValue(timeline, text);
        case Channel::Color: {
            const auto color = ParseAs<Color>(text);
            return {color.r, color.g, color.b, color.a};
        }
        default: return Vec4(Strings::Parse<float>(text));
    }
}

// One skin that has the piece is enough, since skins can be changed while the animation plays.
void AnimationReader::RequireAttachment(int slot, const std::string& name) const {
    if (data.skins().FindIndex([&](const Skin* skin) { return skin->Find(slot, name); }) >= 0) return;
    throw GameError(fmt::format("no skin has a piece \"{}\" for the slot \"{}\"", name, data.slots()[slot].name));
}

void AnimationReader::Put(ChannelKeys timeline) {
    if (Jumps(timeline.channel)) {
        for (ChannelKeys::Key& key : timeline.keys) key.ease.reset();
        // A late first key would otherwise show from the very start.
        if (timeline.keys.front().time > 0) timeline.keys.insert(timeline.keys.begin(), {0, SetupValue(timeline)});
    }
    // A timeline for the same property is replaced as a whole; keys are not merged. ReadPoses
    // relies on the old one staying until here, as ValueFrom still reads it.
    animation.timelines_.RemoveIf([&](const ChannelKeys& each) { return each.SameProperty(timeline); });
    animation.timelines_.push_back(std::move(timeline));
}
