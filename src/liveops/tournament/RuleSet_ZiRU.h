#pragma once

#include "battle/modes/RuleSet.h"
#include "liveops/tournament/RunResult.h"
#include "online/session/TournamentRecords.h"

class CruXGameplayUI;
class InfoPopupBehavior;
struct Notification;

// A run of the weekly tournament: a race for points against the clock. The heroes have a fixed level and earn no gold,
// waves come on a timer and grow by a formula of their own, and bosses drop what upgrades are bought with.
class RuleSet_ZiRU : public RuleSet {
public:
    NESTED_ENUM(CruxPlayState, NotInitialized, Preparing, Gameplay, Victory);

    bool HasGold() override { return false; }
    bool HasTimer() override { return true; }
    bool HasScore() override { return true; }
    bool HasDrone() override { return false; }
    bool BackgroundStatic() override { return true; }
    bool RestartAfterDeath() override { return false; }
    bool AutoStart() override { return false; }
    bool CanResetSkillPoints() override { return true; }
    Mission* MissionToFocus() override;

    void StartMission() override;
    void EndMission() override;
    void SetUpTopMenu(TopMenu* bar) override;
    void ResetTopMenu() override;
    // What the start button does.
    void StartGame();
    void Update() override;
    TimeSpan GetTimeLeft() override;
    bool HandleMapButton() override;
    // Only the first call of a run counts.
    void EndGame(bool byTimer, bool tournamentExpired);
    Routine MissionEndAnimations(RoutineHandle postScore, bool expired, bool byTimer) override;

    // The waves (RuleSet_ZiRUWaves.cpp).
    void StartWave() override;
    bool ForceStartWave() override;
    void IncrementWave() override;
    GVNumber GetZombiesHealth(WaveType waveType, Mission* miss) override;
    GVNumber GetZombiesDamage(WaveType waveType, Mission* miss) override;
    // For tuning: the tier at which this party will be outgrown.
    int GetEstimatedPlateauWave(GVNumber& teamDamage, GVNumber& zombieHealth);

    // The score (RuleSet_ZiRUScore.cpp).
    void GiveRewardForZombie(Zombie* zombie, const DamageInformation* dmgInfo, bool fromTap) override;
    void OnDealtCrit(Weapon*, Zombie* targetZombie) override { ScoreHit("Critical Kill", *targetZombie); }
    void OnDealtPierce(Weapon*, Zombie* targetZombie) override { ScoreHit("Pierce Kill", *targetZombie); }
    void OnDealtKnockback(Weapon*, Zombie* targetZombie) override { ScoreHit("Knockback Kill", *targetZombie); }
    void OnApplyDebuff(ZombieDebuff debuff, Hero* sourceHero, Zombie* targetZombie) override;
    static int GetBaseScore(const Zombie& zombie);
    int64_t CalculateTotalScore() const { return run.total(); }

    CruxPlayState state() const { return cruxState; }
    const Crux::RunResult& result() const { return run; }

    FIELDS(waveEveryXSeconds, teamDamagePlateauMult, waveHealthPlateauMult, plateuIncrementalMultiplier,
           maxZombiesOnScreen, spawnWaveOffset, plateauWaveTimer)

private:
    static constexpr int kNoPlateau = 10000;

    void OnEnable() override;
    void OnDisable() override;

    Routine PrepareScene();
    void TakeUpgrades();
    Routine StartGameCallback();
    Routine EndGameRoutine(bool byTimer, bool tournamentExpired);
    void ShowResult(RoutineHandle postScore, bool byTimer);
    void AllHeroesDead(const Notification&) { EndGame(false, false); }
    void OnTournamentExpiredCB(GvOnline::Tournament*);
    void OnServerTimeInvalidCB();

    GVNumber AtCurrentTier(const GVNumber& factor, const GVNumber& base, const GVNumber& exponentPerTier) const;
    GVNumber WeightedTeamDamage() const;
    bool Outgrows(const GVNumber& waveHealth, const GVNumber& teamDamage) const;
    TimeSpan WaveInterval() const;

    // Returns the points.
    float ScoreKillType(const Zombie& zombie);
    void ScoreHit(std::string_view killType, const Zombie& zombie);
    void DropEventItems(const Zombie& boss);

    // Seconds of game time between waves, and real seconds between those from shortly before the plateau on.
    float waveEveryXSeconds = 10;
    float plateauWaveTimer = 0;
    int spawnWaveOffset = 0;
    // No wave is forced on a field that holds this many.
    int maxZombiesOnScreen = 0;
    // The plateau is the wave whose weighted health passes the team's weighted damage. Health grows anew from there.
    float teamDamagePlateauMult = 5;
    float waveHealthPlateauMult = 0.125f;
    float plateuIncrementalMultiplier = 1.5f;

    // From the league, the week's rule and the upgrades.
    int offsetStages = 2, offsetPower = 7;
    GvOnline::TournamentRule currentTournamentRules;
    int heroStartLevel = 10;
    float timeInSeconds = 180;
    double totalHeroScoreMultiplier = 0;
    float weaponScoreMultiplier = 0, killTypeScoreMultiplier = 0;

    CruxPlayState cruxState = CruxPlayState::NotInitialized;
    bool hasBegun = false;
    DateTime startTime, nextWaveTime;
    int difficultyTier = 1;
    bool plateauEnabled = false;
    int plateauWave = kNoPlateau;
    GVNumber plateauWaveHealth;
    Crux::RunResult run;

    Ref<InfoPopupBehavior> connectionPopup;
    Ref<TopMenu> topMenu;
    Ref<CruXGameplayUI> menu;
};
