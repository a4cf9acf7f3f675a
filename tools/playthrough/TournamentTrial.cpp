#include "TournamentTrial.h"

#include "Autoplayer.h"
#include "Hands.h"
#include "Quartermaster.h"
#include "Sortie.h"
#include "Wayfinding.h"
#include "battle/combat/weapons/Weapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/modes/GameModeManager.h"
#include "core/time/TimerUtility.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/tournament/CruxTier.h"
#include "liveops/tournament/RuleSet_ZiRU.h"
#include "missions/model/Mission.h"

namespace {

void EnterLeague(const TournamentTrial::Terms& terms) {
    CruxManager& crux = *CruxManager::instance();
    const RoutineHandle joining = crux.StartRoutine(crux.JoinTournament(terms.league));
    while (joining.running()) Hands::RunFrame();
    if (crux.GetJoinedTier() != terms.league) throw GameError("the player cannot be in that league this week");
    for (const Crux::UpgradeType type : EnumValues<Crux::UpgradeType>()) {
        while (crux.GetUpgradeLevel(type) < terms.upgrades && crux.UpgradeCruxStat(type)) {
        }
    }
}

bool Suits(TournamentTrial::Team team, bool hasTag) {
    using enum TournamentTrial::Team;
    return team == Strongest || hasTag == (team == Fitting);
}

// The strongest of those who suit, and then of the rest. They are given the stars that the league asks for.
List<HeroData*> PickTeam(const TournamentTrial::Terms& terms, std::string_view heroTag) {
    List<HeroData*> heroes;
    for (const auto& [id, hero] : HeroesManager::heroRoster()) {
        if (hero->IsHeroUnlocked()) heroes.push_back(hero.get());
    }
    const auto merit = [&](HeroData* hero) {
        return std::tuple(hero->id() == terms.guestId, Suits(terms.team, hero->Tags().Contains(heroTag)),
                          hero->GetBaseHeroPower());
    };
    heroes.Sort([&](HeroData* a, HeroData* b) { return merit(a) > merit(b); });
    if (heroes.count() < CruxTier::minNumberOfHeroes) throw GameError("there are too few heroes for a team");
    if (!terms.guestId.empty() && heroes[0]->id() != terms.guestId) throw GameError("the player has no such hero");
    heroes.resize(CruxTier::minNumberOfHeroes);
    for (HeroData* hero : heroes) hero->SetStars(std::max(hero->stars(), CruxTier::MinStars(terms.league)));
    return heroes;
}

// Each takes the strongest gun that suits and is left.
void Arm(const List<HeroData*>& team, TournamentTrial::Team kind, std::string_view weaponTag) {
    List<WeaponData*> weapons;
    for (const auto& [id, owned] : InventoryManager::weaponsData()) {
        if (Suits(kind, owned->weapon->tags.Contains(weaponTag)) && owned->weaponClass == "Ranged")
            weapons.push_back(owned.get());
    }
    weapons.Sort([](WeaponData* a, WeaponData* b) { return a->GetWeaponPower() > b->GetWeaponPower(); });
    for (int i = 0; i < std::min(team.count(), weapons.count()); ++i)
        WeaponsManager::instance()->EquipWeapon(*team[i], weapons[i]);
}

}  // namespace

void TournamentTrial::OpenRun(const Terms& terms) {
    EnterLeague(terms);
    const GvOnline::TournamentRule& rule = *CruxManager::instance()->GetTournamentRule();
    const List<HeroData*> team = PickTeam(terms, rule.hero_tag);
    {
        const HeroGameModeHelper::Scope tournament(HeroGameModeEnum::eCrux);
        Quartermaster::Equip(team);
        if (terms.team != Team::Strongest) Arm(team, terms.team, rule.weapon_tag);
    }
    Mission& mission = *CruxManager::instance()->GetCurrentCruxMission();
    Sortie::SetOut(mission, team);
    Hands::RunFor(1);
}

std::string TournamentTrial::Play(Terms terms) {
    Wayfinding::GoToMap();
    OpenRun(terms);
    const auto& rules = dynamic_cast<RuleSet_ZiRU&>(*LevelManager::instance()->currentGameRules);
    const DateTime began = TimerUtility::CurrentTime();
    while (rules.state() != RuleSet_ZiRU::CruxPlayState::Victory) {
        Autoplayer::MakeAMove();
        Wayfinding::TapIfThere("TournamentHud/Start");
        Hands::RunFor(1);
    }
    const double seconds = (TimerUtility::CurrentTime() - began).totalSeconds();
    const int waves = LevelManager::instance()->GetCurrentWave();
    Wayfinding::GoToMap();

    const Crux::RunResult& run = rules.result();
    const GvOnline::TournamentRule& rule = *CruxManager::instance()->GetTournamentRule();
    return fmt::format("{} points (kills {}, {} {}, {} {}, {} {}) in {:.0f} s and {} waves; {} knuckles; rank {}",
                       run.total(), run.totalZombieKillScore, rule.hero_tag, run.heroScore(), rule.weapon_tag,
                       run.weaponScore(), rule.debuff_type.empty() ? rule.kill_type : rule.debuff_type, run.killScore(),
                       seconds, waves, run.crux1count, CruxManager::instance()->GetCurrentRankInJoinedTournament());
}
