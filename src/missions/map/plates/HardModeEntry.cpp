#include "missions/map/plates/HardModeEntry.h"

#include <numeric>

#include "core/util/CommonUtils.h"
#include "engine/base/Strings.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/roster/SquadData.h"
#include "missions/model/Mission.h"

namespace {

struct EntryConditions {
    explicit EntryConditions(const List<std::string>& requirements) {
        for (const std::string& entry : requirements) {
            if (Strings::Contains(entry, "H_")) {
                heroIds.push_back(entry);
            } else if (HeroesManager::instance()->squadData->Contains(entry) || !Strings::Contains(entry, "NO_")) {
                tags.push_back(entry);
            } else if (excludedTag.empty()) {
                excludedTag = Strings::Split(entry, "_")[1];
            }
        }
    }

    bool Admit(const HeroData& hero) const {
        return CommonUtils::CheckTags(tags, hero.Tags()) &&
               (excludedTag.empty() || !CommonUtils::CheckTags(excludedTag, hero.Tags()));
    }

    List<std::string> heroIds;
    // Squads are tags too.
    List<std::string> tags;
    std::string excludedTag;
};

}  // namespace

bool CanPlayThisHardMission(const Mission& mission) {
    const EntryConditions conditions(mission.entryRequirments());
    const auto isFit = [&](HeroData& hero) { return hero.IsHeroUnlocked(true) && hero.stars() >= mission.minStars(); };

    int64_t power = 0;
    for (const std::string& id : conditions.heroIds) {
        HeroData* hero = HeroesManager::FindHero(id);
        if (!hero || !isFit(*hero)) return false;
        power += hero->GetHeroPower();
    }

    int admitted = 0;
    List<int64_t> others;
    for (const auto& [id, hero] : HeroesManager::heroRoster()) {
        if (!conditions.Admit(*hero) || !isFit(*hero)) continue;
        ++admitted;
        if (!conditions.heroIds.Contains(id)) others.push_back(hero->GetHeroPower());
    }
    if (admitted < mission.numberOfHeroes()) return false;

    others.Sort(std::greater<>());
    const int freeSlots = Math::Clamp(mission.numberOfHeroes() - conditions.heroIds.count(), 0, others.count());
    return std::accumulate(others.begin(), others.begin() + freeSlots, power) >= mission.minPower();
}
