// The rest that heroes need after a raid node.
#include "guilds/GuildsRaidsManager.h"
#include "guilds/raids/client/RaidManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/SkillsManager.h"

// After a launch a battle can end before any raid has been on screen.
RaidInstance* GuildsRaidsManager::RaidOfCooldowns() const {
    for (const auto& raid : RaidManager::StartedRaids()) {
        if (raid->joinedRoom()) return raid.get();
    }
    return raidInstance.get();
}

void GuildsRaidsManager::AddHeroCooldown(std::string_view heroId) {
    const RaidInstance* raid = RaidOfCooldowns();
    const HeroData* hero = HeroesManager::FindHero(heroId);
    if (!raid || !hero) return;
    const float percentShorter =
        SkillsManager::GetRulesValue(hero, AbilityId::DecreaseHeroGuildCoolDown).ToFloat_Unsafe();
    const double hours = raid->raidModel->RestHours();
    const DateTime end = TimerUtility::CurrentTime() + TimeSpan::FromHours(hours + hours * (percentShorter / -100));
    raid->raidSave->AddHeroCooldown({std::string(heroId), end.ToBinary()});
}

void GuildsRaidsManager::RemoveHeroCooldown(std::string_view heroId) {
    if (const RaidInstance* raid = RaidOfCooldowns()) raid->raidSave->RemoveHeroCooldown(heroId);
}

void GuildsRaidsManager::UpdateHeroCooldown(std::string_view heroId, int hoursNumber) {
    if (!IsHeroInCooldown(heroId)) return;
    const DateTime end = DateTime::FromBinary(GetHeroCooldownTime(heroId)).AddHours(-hoursNumber);
    RaidOfCooldowns()->raidSave->UpdateHeroCooldown(heroId, end <= TimerUtility::CurrentTime(), end.ToBinary());
}

bool GuildsRaidsManager::IsHeroInCooldown(std::string_view heroId) const {
    const RaidInstance* raid = RaidOfCooldowns();
    return raid && raid->raidSave->IsHeroInCooldown(heroId);
}

int64_t GuildsRaidsManager::GetHeroCooldownTime(std::string_view heroId) const {
    const RaidInstance* raid = RaidOfCooldowns();
    return raid ? raid->raidSave->GetHeroCooldownTime(heroId) : RaidSave::kNoDate;
}

void GuildsRaidsManager::AddHeroAdsCooldown(std::string_view heroId, int hoursNumber) {
    if (const RaidInstance* raid = RaidOfCooldowns()) raid->raidSave->AddHeroAdsCooldown(heroId, hoursNumber);
}

int64_t GuildsRaidsManager::GetHeroAdsCooldownTime(std::string_view heroId) const {
    const RaidInstance* raid = RaidOfCooldowns();
    return raid ? raid->raidSave->GetHeroAdsCooldownTime(heroId) : RaidSave::kNoDate;
}
