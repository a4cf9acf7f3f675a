#pragma once

#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"

class HeroData;
class SquadPanel;

// The look of one squad. A hero belongs to it by having its tag.
struct SquadEntry {
    std::string LocalizedName() const;
    // By the names in the player's language.
    int CompareTo(const SquadEntry& other) const { return LocalizedName().compare(other.LocalizedName()); }
    bool operator<(const SquadEntry& other) const { return CompareTo(other) < 0; }

    FIELDS(tagName, icon, color)

    std::string tagName;
    const Sprite* icon = nullptr;
    Color color;
};

// The catalogue of squads and class badges, kept in the template "Data/Squads".
class SquadData : public Component {
public:
    // The tag may be written without its spaces.
    const SquadEntry* Find(std::string_view tag) const;
    bool Contains(std::string_view tag) const { return Find(tag) != nullptr; }
    // Gives the panel one badge for each of the hero's tags that has an entry, as far as its badges go.
    void FillSquadInfo(const HeroData& hero, SquadPanel& panel, bool showText, bool showIcon) const;

    FIELDS(entries)

    List<SquadEntry> entries;
};
