#pragma once

#include <string>
#include <string_view>

#include "engine/base/List.h"

struct SoundRecipe;

// A handle to one of the sounds under assets/sounds, or to none. As a field it is written as the sound's id. The
// recipes are read at the first lookup, which throws a DataError if one is faulty.
class AudioClip {
public:
    AudioClip() = default;

    // Empty for an unknown id.
    static AudioClip Find(std::string_view id);
    // Throws for an unknown id.
    static AudioClip Load(std::string_view id);
    static List<AudioClip> All();

    explicit operator bool() const { return recipe_ != nullptr; }
    bool operator==(const AudioClip&) const = default;

    std::string id() const;
    const SoundRecipe& recipe() const;

private:
    explicit AudioClip(const SoundRecipe* recipe) : recipe_(recipe) {}

    const SoundRecipe* recipe_ = nullptr;
};

void ParseText(std::string_view text, AudioClip& out);
std::string ToText(const AudioClip& clip);
