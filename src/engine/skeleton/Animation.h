#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/List.h"
#include "engine/base/Math.h"
#include "engine/tween/Ease.h"

// A named moment of an animation.
struct AnimationEvent {
    std::string name;
    float time = 0;
};

// The keys of one property of one bone, slot or constraint.
struct ChannelKeys {
    enum class Channel { Move, Rotate, Scale, Show, Color, Order, Mix };

    struct Key {
        float time = 0;
        // For Show, x is an index into `names`.
        Vec4 value;
        // How the value travels here from the key before; none makes it jump.
        std::optional<Ease> ease;
    };

    static bool MovesBone(Channel channel) { return channel <= Channel::Scale; }

    // The first and last keys hold before and after their times.
    Vec4 Sample(float time) const;
    // The name of the attachment that a Show timeline gives; empty for nothing.
    const std::string& NameAt(float time) const { return names[static_cast<size_t>(Sample(time).x)]; }
    bool SameProperty(const ChannelKeys& other) const { return channel == other.channel && target == other.target; }

    Channel channel = Channel::Move;
    int target = 0;
    std::vector<Key> keys;
    std::vector<std::string> names;
};

// A movement of a skeleton. Its keys are relative to the setup pose, so it also fits every skeleton that extends its
// own. Held as `const Animation*`; animations live as long as the program.
class Animation {
public:
    const std::string& name() const { return name_; }
    float duration() const { return duration_; }
    const List<ChannelKeys>& timelines() const { return timelines_; }
    // In the order of their times.
    const List<AnimationEvent>& events() const { return events_; }
    // The first event of that name, or null.
    const AnimationEvent* FindEvent(std::string_view name) const;

private:
    friend class AnimationReader;

    std::string name_;
    float duration_ = 0;
    List<ChannelKeys> timelines_;
    List<AnimationEvent> events_;
};
