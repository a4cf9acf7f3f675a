#pragma once

#include "missions/model/BaseMission.h"
#include "missions/model/MissionModel.h"
#include "missions/model/MissionSave.h"

class Reward;

// One playable city, tower node, raid node or event battle: its design paired with the player's progress on it.
class Mission : public BaseMission {
public:
    using Rewards = List<std::shared_ptr<Reward>>;

    // Why a mission cannot be played now.
    NESTED_ENUM(MissionRestriction, eNoRestriction, eTimeInvalid, eNotStarted, eLocked, eTobNodeLocked, eRaidNodeLocked,
                eJoinRaidFirst, ePlayerFinishRaidPath, eIsInARaidTeam);
    enum class GetOfflineProgressionOptions { MaximumAchievable, CurrentProgress };

    struct OfflineProgressionInfo {
        int levelReached = 0;
        // Stages and waves gained.
        int levelCount = 0;
        int waveCount = 0;
        // The seconds that the simulated waves took, and that the first of them took.
        double offlineTimeLeft = 0;
        float offlinePace = 0;
    };

    static std::shared_ptr<Mission> CreateMission(std::shared_ptr<MissionModel> model,
                                                  std::shared_ptr<MissionSave> save);

    GameMode gameMode() const override { return model->gameMode; }
    const std::string& location() const override { return model->location; }
    const std::string& missionId() const { return model->missionId; }
    const std::string& eventDataSource() const { return model->eventDataSource; }
    const std::string& missionLocked() const { return model->missionLocked; }
    const std::string& viewUntil() const { return model->viewUntil; }
    const std::string& backgroundName() const { return model->backgroundName; }
    int missionNumber() const { return model->missionNumber; }
    int numberOfHeroes() const { return model->numberOfHeroes; }
    int minStars() const { return model->minStars; }
    int minPower() const { return model->minPower; }
    int nbLevels() const { return model->nbLevels; }
    int waves() const { return model->waves; }
    int hordeFrequency() const { return model->hordeFrequency; }
    int averageZombies() const { return model->averageZombies; }
    int specialZombieLimitPerWave() const { return model->specialZombieLimitPerWave; }
    int visibilityDepth() const { return model->visibilityDepth; }
    int maxItemsPerSpawn() const { return model->maxItemsPerSpawn; }
    float specialZombiePercent() const { return model->specialZombiePercent; }
    float cooldownMultiplier() const { return model->cooldownMultiplier; }
    bool repeat() const { return model->repeat; }
    bool HardMode() const { return model->hardMode; }
    SubSet subSet() const { return model->subSet; }
    const List<std::string>& entryRequirments() const { return model->entryRequirments; }
    const MissionModel::WaveTemplates& waveTemplates() const { return model->waveTemplates; }
    const MissionModel::WaveTemplates& hordeTemplates() const { return model->hordeTemplates; }
    const MissionModel::CurveSeparators& diffCurves() const { return model->diffCurves; }
    const MissionModel::CurveSeparators& goldCurves() const { return model->goldCurves; }
    const RecurrentDataModel& recurrence() const { return model->recurrentModel; }
    bool IsEvent() const { return gameMode() == GameMode::Event; }
    // The id under which the server schedules this daily mission.
    const std::string& masterId() const { return eventDataSource().empty() ? missionId() : eventDataSource(); }

    // The fields that have no setter here are written through `save`.
    int currentLevel() const { return save->currentLevel; }
    int maxLevelReached() const { return save->maxLevelReached; }
    int currentWave() const { return save->currentWave; }
    int currentWaveForLevel() const { return save->currentWaveForLevel; }
    int wavesProgressedOffline() const { return save->wavesProgressedOffline; }
    int levelUpsPerformed() const { return save->levelUpsPerformed; }
    int partyDeadCount() const { return save->partyDeadCount; }
    int prestigeCount() const { return save->prestigeCount; }
    int attemptCount() const { return save->attemptCount; }
    int AbilityUseCount() const { return save->AbilityUseCount; }
    bool started() const { return save->started; }
    bool finished() const { return save->finished; }
    bool locked() const { return save->locked; }
    bool hasALoopingWave() const { return save->hasALoopingWave; }
    bool rewardsClaimed() const { return save->rewardsClaimed; }
    DateTime startTime() const { return save->startTime; }
    DateTime closedAt() const { return save->closedAt; }
    DateTime offlineTimeStarted() const { return save->offlineTimeStarted; }
    DateTime finishedAt() const { return save->finishedAt; }
    float offlineAccelerationSeconds() const { return save->offlineAccelerationSeconds; }
    int64_t history_Ticks() const { return save->history_Ticks; }
    int64_t history_TotalSeconds() const { return save->history_TotalSeconds; }
    int64_t hystory_Nuggets() const { return save->hystory_Nuggets; }
    int hystory_Stage() const { return save->hystory_Stage; }
    const GVNumber& GoldSpent() const { return save->GoldSpent; }
    List<std::string>& heroesInMission() const { return save->heroesInMission; }
    // Raises the highest stage with it.
    void SetCurrentLevel(int level);
    // Those of the event data source, when there is one.
    DateTime eventStartTime() const { return EventSave().eventStartTime; }
    DateTime eventEndTime() const { return EventSave().eventEndTime; }
    void SetEventEndTime(DateTime end) { EventSave().eventEndTime = end; }
    bool StartedAtLeastOnce() const { return started() || finished() || prestigeCount() > 0; }

    // On the map. A seasonal mission follows its dates instead of what was set.
    bool visible() const;
    void SetVisible(bool visible) { _visible = visible; }
    MissionRestriction RestrictionStatus() const;
    TimeSpan GetTimeLeftInEvent() const;

    std::string LocalizedLocation() const;
    std::string LocalizedTitle() const;
    std::string NotificationSuccessTitle() const;
    std::string NotificationBlockedTitle() const;
    std::string NotificationSuccessDescription() const;
    std::string NotificationBlockedDescription() const;

    // At the stage that the battle is on.
    const WaveFormulaData& GetDifficultyCurve();
    const GoldFormulaData& GetGoldCurve();
    void OnGoldSpent(const GVNumber& i_gold) { save->GoldSpent += i_gold; }

    // Breadcrumbs are the rewards of stages. One is earned once its stage has been passed.
    int GetNbBreadcrubmsToCollect() const { return GetUnclaimedBreadcrumbs(false).count(); }
    Rewards CollectAllBreadcrumbsLeft(bool ignoreLevel);
    // The next stage that has one, or 0.
    int GetNextBreadcrumb() const;
    Rewards GetUnclaimedBreadcrumbs(bool excludeFinalReward) const;
    // To list once the battle is over, since its gold goes with it.
    static Rewards WithoutGold(Rewards rewards);
    // Remembers for the finish screen what was still unclaimed at the end.
    void SaveUnclaimedBreadcrumbs() { savedUnclaimedBreadcrubms = GetUnclaimedBreadcrumbs(true); }
    void ResetSavedUnclaimedBreadcrumbs() { savedUnclaimedBreadcrubms.clear(); }
    const Rewards& GetSavedUnclaimedBreadcrumbs() const { return savedUnclaimedBreadcrubms; }
    std::shared_ptr<Reward> GetFinalReward() const { return BreadcrumbAt(nbLevels()); }
    std::shared_ptr<Reward> FTUEGetBreadcrumbForLevel(int level) const { return BreadcrumbAt(level - 1); }
    // Lets them all be earned again.
    void UnclaimBreadcrumbs();

    void FinishMission();
    void ResetMissionProgress();
    void ResetTowerAndRaidMission();

    // Replays the waves missed while away. CurrentProgress also applies them to the save, up to the end of an event.
    OfflineProgressionInfo GetOfflineProgression(GetOfflineProgressionOptions options);

    std::shared_ptr<MissionModel> model;
    std::shared_ptr<MissionSave> save;
    // In this run.
    int nbTapsMission = 0;

private:
    MissionSave& EventSave() const;
    MissionRestriction RaidRestriction() const;
    std::string NotificationTitle(std::string_view nodeKey, std::string_view cityKey) const;
    std::shared_ptr<Reward> BreadcrumbAt(int stage) const;
    void AnnounceProgression();
    void LeaveBattle();
    void ClearOfflineTime();
    void AdvanceOneWave();

    std::shared_ptr<WaveFormulaData> currentDifficultyCurve;
    std::shared_ptr<GoldFormulaData> currentGoldCurve;
    bool _visible = false;
    Rewards savedUnclaimedBreadcrubms;
};
