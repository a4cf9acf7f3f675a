/*
 * Declares the reader that turns one element into an Animation, with the length, events and
 * default ease it settles along the way.
 */
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Xml.h"
#include "engine/skeleton/SkeletonData.h"

// Reads the lines of keys inside one <animation> or <pose>.
class AnimationReader {
public:
    // Written where an attachment or a picture is expected, to show none.
    static constexpr std::string_view kNothing = "-";

    // Both are held by reference and must outlive the reader.
    AnimationReader(const SkeletonData& data, const XmlElement& element) : data(data), element(element) {}

    Animation Read();

private:
    struct WrittenKey {
        float time = 0;
        List<std::string> words;
        // None makes the value jump at this key.
        std::optional<Ease> ease;
    };

    void ReadBases();
    void ReadLine(std::string_view line);
    List<WrittenKey> ReadKeys(std::string_view text, bool eased);
    float ReadTime(std::string_view text) const;
    void ReadEvents(const List<WrittenKey>& keys);
    void ReadPoses(const List<WrittenKey>& keys);
    void ReadChannel(std::string_view property, std::string_view keys);
    Vec4 ReadValue(ChannelKeys& timeline, const List<std::string>& words) const;
    void RequireAttachment(int slot, const std::string& name) const;
    Vec4 ValueFrom(const List<const Animation*>& poses, ChannelKeys& timeline) const;
    Vec4 SetupValue(ChannelKeys& timeline) const;
    void Put(ChannelKeys timeline);

    const SkeletonData& data;
    const XmlElement& element;
    Animation animation;
    // While false, the length follows the latest key, and times in percent are refused.
    bool durationIsFixed = false;
    // Set by the first event statement, which discards the inherited events.
    bool hasOwnEvents = false;
    // For keys that name no ease of their own. It is empty when the element asks for "Step".
    std::optional<Ease> defaultEase = Ease::InOutSine;
};
