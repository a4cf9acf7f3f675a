/*
 * Takes stock of what the player owns and checks that heroes are where the game says they are.
 * Count flattens the holdings of several managers into one map, and Difference turns two such maps
 * into a line of gains and losses. The two checks look at the same bond from opposite ends: one
 * starts from the heroes, the other from the parties of battles and mines. Both throw at the first
 * contradiction.
 */
#include "Belongings.h"

#include "engine/base/Strings.h"
#include "guilds/client/GuildManager.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/tournament/CruxManager.h"
#include "missions/mines/MiningManager.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "state/startup/GameLoadingManager.h"

namespace {

// The hero's own record is not enough: the mine or city must be started and must list the hero in
// its party. A city whose recurrence has expired holds nobody for good.
bool IsHeldForGood(const HeroData& hero) {
    const auto holds = [&](GameMode mode, const List<std::string>& party) {
        return (mode == GameMode::Story || mode == GameMode::Global) && party.Contains(hero.id());
    };
    // Mines are looked up first. An id that is not among them goes on to the missions.
    if (const auto mine = MiningManager::instance()->miningMissions.ValueOr(hero.attachedToMission()))
        return mine->started && holds(mine->gameMode(), mine->heroesInMission);
    const Mission* city = MissionManager::FindMission(hero.attachedToMission());
    return city && city->started() && !city->recurrence().IsExpired() &&
           holds(city->gameMode(), city->heroesInMission());
}

}  // namespace

Value Belongings::Count() {
    Value amounts = Value::Map();
    const auto note = [&](std::string_view name, int64_t amount) {
        // Leaving out zeros means that a thing used up is missing from the later count, which
        // Difference relies on.
        if (amount != 0) amounts.Set(name, amount);
    };
    for (const auto& [id, amount] : GameLoadingManager::instance()->grInventory) note(id, amount.Get());
    // Heroes count by their stars, so another star shows as +1 under the hero's id.
    for (const auto& [id, hero] : HeroesManager::heroRoster()) note(id, hero->stars());
    note("weapons", InventoryManager::weaponsData().size());
    note("trinkets", TrinketsManager::trinketCollection.size());
    int steps = 0;
    for (const auto& [id, weapon] : InventoryManager::weaponsData()) steps += weapon->GetNumberOfPerformedUpgrades();
    for (const auto& [id, trinket] : TrinketsManager::trinketCollection)
        steps += trinket->GetNumberOfPerformedUpgrades();
    // One sum for weapons and trinkets together: it tells that gear was upgraded, but not which
    // piece.
    note("steps of gear", steps);
    for (const auto& [id, rule] : RulesManager::instance()->rules) {
        note(id, rule->currentLevel);
        note("nuggets in " + id, rule->currentNugets);
    }
    const GuildManager& guild = *OnlineManager::GuildApi();
    // The truth value becomes 1 or 0, so joining a guild reads as "guilds +1".
    note("guilds", !guild.LatestGuildId().empty());
    if (const auto& donations = guild.lastRetrievedDonationState()) {
        for (const Donations::TaskState& task : donations->tasks)
            note(fmt::format("donations to task {}", task.index), task.times_donated);
    }
    const CruxManager& tournament = *CruxManager::instance();
    note("tournaments", tournament.IsJoined());
    if (tournament.IsJoined()) note("tournament level", tournament.GetUpgradeLevel(Crux::UpgradeType::eHeroStartLevel));
    return amounts;
}

std::string Belongings::Difference(const Value& before, const Value& after) {
    List<std::string> changes;
    for (const auto& [name, amount] : after.entries()) {
        // A name missing from the earlier count stands for 0. From 5 to 8 gives "+3", and an
        // unchanged amount gives no entry.
        if (const int64_t gain = amount.AsLong() - before.Get<int64_t>(name, 0); gain != 0)
            changes.push_back(fmt::format("{} {:+}", name.AsString(), gain));
    }
    // Finds what the first loop cannot see: an amount of 4 that is gone altogether becomes "-4".
    for (const auto& [name, amount] : before.entries()) {
        if (!after.Contains(name)) changes.push_back(fmt::format("{} {:+}", name.AsString(), -amount.AsLong()));
    }
    return changes.empty() ? "nothing" : Strings::Join(changes, ", ");
}

void Belongings::ExpectHeroesBack() {
    // As every picker does when it opens.
    HeroesManager::instance()->RefreshHeroMissionStatus();
    for (const auto& [id, hero] : HeroesManager::heroRoster()) {
        // An empty id means that the hero is free.
        if (!hero->attachedToMission().empty() && !IsHeldForGood(*hero))
            throw GameError(fmt::format("{} is still held by {}", id, hero->attachedToMission()));
    }
}

void Belongings::ExpectHeroesInOnePlace() {
    // A hero names a single holder, so if two parties list the same hero, at least one of them
    // fails here. Ids without a hero in the roster are passed over.
    const auto expectHeld = [](const List<std::string>& party, const std::string& missionId) {
        for (const std::string& heroId : party) {
            const HeroData* hero = HeroesManager::FindHero(heroId);
            if (hero && hero->attachedToMission() != missionId)
                throw GameError(fmt::format("{} is in {}, but \"{}\" holds that hero", heroId, missionId,
                                            hero->attachedToMission()));
        }
    };
    for (const auto& [id, mission] : MissionManager::instance()->missions) {
        if (mission->started() && mission->gameMode() != GameMode::Crux) expectHeld(mission->heroesInMission(), id);
    }
    for (const auto& [id, mine] : MiningManager::instance()->miningMissions) {
        if (mine->started) expectHeld(mine->heroesInMission, id);
    }
}
