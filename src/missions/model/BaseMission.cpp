#include "missions/model/BaseMission.h"

#include "engine/base/Strings.h"
#include "guilds/GuildsRaidsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"

List<std::string> BaseMission::ParseEntryRequirements(std::string_view cell) {
    List<std::string> requirements = Strings::Split(Strings::Replace(cell, " ", ""), "|");
    requirements.RemoveIf([](const std::string& piece) { return Strings::Trim(piece).empty(); });
    return requirements;
}

void BaseMission::Release(List<std::string>& heroIds, bool resetMissionData) const {
    // A tower or a raid can end during a tournament run of the same heroes.
    const HeroGameModeHelper::Scope main(HeroGameModeEnum::eMain);
    for (const std::string& heroId : std::exchange(heroIds, {})) {
        HeroData* hero = HeroesManager::FindHero(heroId);
        if (!hero) continue;
        if (gameMode() == GameMode::Raid) GuildsRaidsManager::instance()->AddHeroCooldown(heroId);
        hero->SetAttachedToMission("");
        if (resetMissionData) hero->ResetHeroMissionData();
    }
}
