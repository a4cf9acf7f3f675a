#include "battle/combat/heroes/Hero.h"
#include "core/time/TimerUtility.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/ItemIds.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/tournament/CruxTier.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/Mission.h"
#include "rewards/model/Reward.h"
#include "telemetry/analytics/AnalyticsEvents.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/analytics/SquadReport.h"

namespace {

// A record with the keys that every event about a mission has.
template <class Record>
Record AboutMission(const Mission& mission) {
    Record event;
    event.mission_id = mission.missionId();
    event.mode = mission.HardMode() ? "hard" : "none";
    event.prestige_count = mission.prestigeCount();
    return event;
}

std::string ReportedLocation(const Mission& mission) {
    switch (mission.gameMode()) {
        case GameMode::ToB: return "tower_of_babylon";
        case GameMode::ToD: return "tower_of_doom";
        case GameMode::Raid: return "raids";
        default: return mission.location();
    }
}

int64_t SecondsSinceStart(const Mission& mission) {
    return TimerUtility::GetRoundedTotalSeconds(TimerUtility::CurrentTime() - mission.startTime());
}

// The counter runs through all stages, and stands at the wave that comes next.
int WavesDefeated(const Mission& mission) {
    return mission.currentWave() - 1;
}

AnalyticsEvents::CRUXEvent AboutTournament(std::string_view action) {
    AnalyticsEvents::CRUXEvent event;
    event.action = action;
    event.crux_id = std::to_string(CruxManager::instance()->GetTournamentId());
    event.league_available = CruxTier::GetHighestUnlockedTier();
    event.league_selected = CruxManager::instance()->GetJoinedTier();
    return event;
}

// Runs `send` with such a record, but only during a tournament.
void DuringTournament(std::string_view action, const std::function<void(AnalyticsEvents::CRUXEvent&)>& send) {
    Harmlessly([&] {
        if (!CruxManager::instance()->HasValidTournamentAndValidTime()) return;
        AnalyticsEvents::CRUXEvent event = AboutTournament(action);
        send(event);
    });
}

void FillLeaderboard(AnalyticsEvents::CRUXEvent& event) {
    CruxManager& tournament = *CruxManager::instance();
    event.leaderboard_id = tournament.joinedBucketId;
    event.leaderboard_score = tournament.GetCurrentScoreInJoinedTournament();
    event.leaderboard_rank = tournament.GetCurrentRankInJoinedTournament();
}

void FillRun(AnalyticsEvents::CRUXEvent& event, const SquadReport& squad) {
    FillLeaderboard(event);
    event.num_rounds = CruxManager::instance()->GetNbRunsInCurrentTournament();
    event.skill_points_assigned = squad.assignedSkillPoints;
}

List<int> GetCruxBonusLevels() {
    using enum Crux::UpgradeType;
    List<int> levels;
    for (const auto upgrade : {eHeroScore, eWeaponScore, eKillTypeScore, eHeroStartLevel, eGameDuration, eGameSpeed})
        levels.push_back(CruxManager::instance()->GetUpgradeLevel(upgrade));
    return levels;
}

}  // namespace

void AnalyticsManager::SendMissionStartEvent(const Mission& i_mission, const HeroesManager* i_activeHeroManager) {
    Harmlessly([&] {
        const SquadReport squad = SquadReport::OfBattle(i_activeHeroManager);
        GVNumber health;
        for (const Ref<Hero>& hero : i_activeHeroManager->heroesInMission) health += hero->currentHealth;

        auto event = AboutMission<AnalyticsEvents::MissionStart>(i_mission);
        event.mission_type = EnumName(i_mission.gameMode());
        event.mission_location = ReportedLocation(i_mission);
        event.hero_count = i_mission.numberOfHeroes();
        event.wave_cap = i_mission.waves() * i_mission.nbLevels();
        event.attempt_count = i_mission.attemptCount();
        event.total_team_health = health.tier();
        event.total_skills_available = squad.unlockedSkills;
        squad.FillHeroes(event);
        squad.FillGear(event);
        event.Send();
    });
}

void AnalyticsManager::SendMissionEndEvent(MissionStateProcessor::MissionEndCondition i_type, const Mission& i_mission,
                                           const HeroesManager* i_activeHeroManager) {
    using Condition = MissionStateProcessor::MissionEndCondition;
    Harmlessly([&] {
        const SquadReport squad = SquadReport::OfBattle(i_activeHeroManager);
        auto event = AboutMission<AnalyticsEvents::MissionEnd>(i_mission);
        event.action = EnumName(i_type);
        event.mission_type = EnumName(i_mission.gameMode());
        event.prestige_count_new = i_mission.prestigeCount();
        // A cash-in has been counted already.
        if (i_type == Condition::prestige) --event.prestige_count;
        event.time_spent_mission = SecondsSinceStart(i_mission);
        event.total_time_spent_mission = i_mission.history_TotalSeconds();
        event.levelups = i_mission.levelUpsPerformed();
        event.gold_spent = i_mission.GoldSpent().tier();
        event.waves_defeated = WavesDefeated(i_mission);
        event.hero_count = i_mission.numberOfHeroes();
        event.hero_levels = squad.heroLevels;
        event.death_count = i_mission.partyDeadCount();
        event.ability_usage_count = i_mission.AbilityUseCount();
        squad.FillHeroes(event);
        squad.FillGear(event);
        event.Send();
    });
}

void AnalyticsManager::MissionUnlockedEvent(std::string_view missionId, bool hardMode) {
    AnalyticsEvents::HardModeEvent event;
    event.mission_id = missionId;
    event.mode = hardMode ? "hard" : "(none)";
    event.Send();
}

void AnalyticsManager::SendTaskProgressionEvent(const Mission& i_mission, const Reward& reward) {
    Harmlessly([&] {
        auto event = AboutMission<AnalyticsEvents::TaskProgression>(i_mission);
        event.stage = reward.stage;
        event.levelups = i_mission.levelUpsPerformed();
        event.waves_defeated = WavesDefeated(i_mission);
        event.time_spent_mission = SecondsSinceStart(i_mission);
        event.Send(CreateEconomyChange(&reward));
    });
}

void AnalyticsManager::SendMineStartEvent(const MiningMission& mission) {
    Harmlessly([&] {
        SquadReport squad;
        for (const std::string& heroId : mission.heroesInMission) squad.Add(*HeroesManager::heroRoster().At(heroId));
        AnalyticsEvents::MineStart event;
        event.mine_id = mission.missionId;
        event.hero_count = mission.numberOfHeroes;
        squad.FillHeroes(event);
        event.Send();
    });
}

void AnalyticsManager::SendMineEndEvent(const MiningMission& mission, bool skipped, const Rewards& rewards) {
    AnalyticsEvents::MineEnd event;
    event.mine_id = mission.missionId;
    event.action = skipped ? "speed_up" : "end";
    event.Send(rewards.empty() ? Change() : CreateEconomyChange(rewards));
}

void AnalyticsManager::SendCRUXSelectLeagueEvent(int selectedLeague) {
    Harmlessly([&] {
        AnalyticsEvents::CRUXEvent event = AboutTournament("select_league");
        event.league_selected = selectedLeague;
        event.Send();
    });
}

void AnalyticsManager::SendCRUXStartRoundEvent() {
    DuringTournament("start_round", [](AnalyticsEvents::CRUXEvent& event) {
        FillRun(event, SquadReport::OfBattle(HeroesManager::instance()));
        event.Send();
    });
}

void AnalyticsManager::SendCRUXSpendTicketEvent(bool sugarloafsPurchase, int64_t nbSugarloafs) {
    DuringTournament("spend_ticket", [&](AnalyticsEvents::CRUXEvent& event) {
        FillLeaderboard(event);
        const CurrencyValue paid = sugarloafsPurchase ? CurrencyValue{ItemIds::kSugarloaf, -nbSugarloafs}
                                                      : CurrencyValue{ItemIds::kCruxTicket, -1};
        event.Send(CreateEconomyChange(Currencies{paid}));
    });
}

void AnalyticsManager::SendCRUXUpgradeBonusEvent(const Currencies& upgradeCost) {
    DuringTournament("upgrade_bonus", [&](AnalyticsEvents::CRUXEvent& event) {
        FillLeaderboard(event);
        event.bonus_levels = GetCruxBonusLevels();
        event.Send(CreateEconomyChange(Rewards(), upgradeCost));
    });
}

void AnalyticsManager::SendCRUXCheckLeaderboardEvent() {
    DuringTournament("check_leaderboard", [](AnalyticsEvents::CRUXEvent& event) {
        event.bonus_levels = GetCruxBonusLevels();
        event.Send();
    });
}

void AnalyticsManager::SendCRUXEndRoundEvent(int64_t totalScore, int bossKills, int zombiekills, int64_t zombieScore,
                                             int64_t heroScore, int64_t weaponScore, int64_t killScore,
                                             int abilitiesUsed, int timesTapped, bool byTimer,
                                             const Currencies& bonuses) {
    DuringTournament("end_round", [&](AnalyticsEvents::CRUXEvent& event) {
        const SquadReport squad = SquadReport::OfBattle(HeroesManager::instance());
        FillRun(event, squad);
        squad.FillHeroes(event);
        squad.FillGear(event);
        event.hero_stars = squad.heroStars;
        event.trinket_stars = squad.trinketStars;
        event.trinket_levels = squad.trinketLevels;
        event.total_power = static_cast<int>(squad.power);
        event.bonus_levels = GetCruxBonusLevels();
        event.round_score_total = totalScore;
        event.round_boss_kills = bossKills;
        event.round_zombie_kills = zombiekills;
        event.round_zombie_score = zombieScore;
        event.round_score_bonus_1 = heroScore;
        event.round_score_bonus_2 = weaponScore;
        event.round_score_bonus_3 = killScore;
        event.abilities_activated = abilitiesUsed;
        event.times_tapped = timesTapped;
        event.exit_round = !byTimer;
        event.Send(CreateEconomyChange(bonuses));
    });
}
