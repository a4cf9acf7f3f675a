#include "heroes/roster/HeroModel.h"

#include "core/tables/HeroTables.h"
#include "engine/base/Strings.h"
#include "heroes/skills/SkillTree.h"

namespace {

OrderedSet<std::string> HeroTagsOf(const HeroEntry& row) {
    OrderedSet<std::string> tags{row.ID, EnumName(row.heroClass), row.rarity};
    for (const std::string& tag : Strings::Split(row.tags, "|")) {
        if (!tag.empty() && tags.Add(tag)) tags.Add(Strings::Replace(tag, " ", ""));
    }
    return tags;
}

}  // namespace

HeroModel HeroModel::Load(const HeroEntry& row) {
    HeroModel model{.id = row.ID,
                    .heroName = row.heroName,
                    .baseHealth = row.baseHealth,
                    .baseDamage = row.baseDamage,
                    .rarity = row.rarity,
                    .descID = row.desc_id,
                    .descLongID = row.long_desc_id,
                    .utility = row.Utility1,
                    .canDrop = row.CanDrop,
                    .canDrop2 = row.CanDropGen2,
                    .originalStars = row.stars,
                    .heroClass = row.heroClass,
                    .tags = HeroTagsOf(row),
                    .defaultMelee = row.def_Melee,
                    .defaultRange = row.def_Range,
                    .defaultSpecial = row.def_Special,
                    .favWeapons = {row.favorite_weapon1, row.favorite_weapon2},
                    .skillTree = std::make_shared<SkillTree>(),
                    .unlockRequiredStars = row.unlock_required_stars,
                    .isSuperHero = row.is_super_hero,
                    .ribbon = row.Ribbon};
    model.favWeapons.RemoveIf([](const std::string& type) { return type.empty(); });
    model.skillTree->LoadTalentTreeParameters(row.ID);
    return model;
}
