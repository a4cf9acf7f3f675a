/*
 * Turns a hero's tags into a row of badges. FillSquadInfo walks the tags in the hero's order,
 * gives each matching entry the next free badge through FillBadge, hides the badges left over and
 * then lays the row out again. Find is the separate way in for a single tag.
 */
#include "heroes/roster/SquadData.h"

#include "core/locale/Locale.h"
#include "core/util/CommonUtils.h"
#include "engine/base/Strings.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/Layout.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/SquadPanel.h"

REGISTER_COMPONENT(SquadData)
REGISTER_COMPONENT(SquadPanel)
REGISTER_COMPONENT(SquadUIItem)

namespace {

void FillBadge(SquadUIItem& badge, const SquadEntry& entry, const HeroData& hero, bool showText, bool showIcon) {
    const bool isClass = CommonUtils::IsHeroClassString(entry.tagName);
    // A class badge is tinted by the hero's rarity, so the colour of its entry goes unused.
    const Color color = isClass ? CommonUtils::GetColorFromRarity(hero.rarity()) : entry.color;
    badge.gameObject().SetActive(true);
    if (showText && badge.text) {
        // Class names have lowercase text keys: a class tag "Tank" is looked up as "String_tank".
        // Squads use their own key prefix.
        const std::string name =
            isClass ? Locale::GetString("String_" + Utf8::ToLower(entry.tagName)) : entry.LocalizedName();
        badge.text->SetText(fmt::format("<color=#{}>{}</color>", color.ToHex(), name));
    }
    if (showIcon && badge.icon) {
        badge.icon->SetSprite(entry.icon);
        // The badge may have shown a class before.
        badge.icon->SetColor(isClass ? color : Colors::kWhite);
    }
}

}  // namespace

std::string SquadEntry::LocalizedName() const {
    // Text keys hold no spaces, so a tag "Iron Fist" reads "String_Squad_IronFist".
    return Locale::GetString("String_Squad_" + Strings::Replace(tagName, " ", ""));
}

const SquadEntry* SquadData::Find(std::string_view tag) const {
    const auto found = std::ranges::find_if(entries, [&](const SquadEntry& entry) {
        return entry.tagName == tag || Strings::Replace(entry.tagName, " ", "") == tag;
    });
    // The pointer leads into entries, so it must not outlive a change to that list.
    return found == entries.end() ? nullptr : &*found;
}

void SquadData::FillSquadInfo(const HeroData& hero, SquadPanel& panel, bool showText, bool showIcon) const {
    auto badge = panel.items.begin();
    for (const std::string& tag : hero.Tags()) {
        for (const SquadEntry& entry : entries) {
            // Unlike in Find, the tag must match with its spaces. Matches beyond the last badge
            // are dropped.
            if (entry.tagName == tag && badge != panel.items.end())
                FillBadge(**badge++, entry, hero, showText, showIcon);
        }
    }
    // The panel is reused, so badges from a hero with more tags must be switched off.
    for (; badge != panel.items.end(); ++badge) (*badge)->gameObject().SetActive(false);
    Layout::RebuildNow(panel.gameObject());
}
