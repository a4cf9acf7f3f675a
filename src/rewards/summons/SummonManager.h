#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/codec/Value.h"
#include "online/content/ContentPayload.h"
#include "rewards/grant/ShardsReceivedHistory.h"
#include "rewards/model/Reward.h"
#include "rewards/summons/SummonData.h"

// Builds the summon offers from the server's content and schedule, and keeps their free pulls in the save.
class SummonManager : public LoomSingleton<SummonManager> {
public:
    static constexpr char kRegularHeroOffer[] = "Summon_Hero_Regular";
    static constexpr char kRegularWeaponOffer[] = "Summon_Weapon_Regular";

    void Initialize(const Value& saveDictionary);
    const Value& GetSummonSaveDictionary();

    bool HasSummonContent() const;
    bool HasSummons() const { return !summonEvents.empty(); }
    std::shared_ptr<SummonData> GetSummonData(std::string_view id) const { return summonEvents.ValueOr(id); }
    // Null before and after its run.
    std::shared_ptr<SummonData> GetRunningSummon(std::string_view id) const;
    void RefreshActiveAndPreviewSummons();
    // How many offers can be pulled now: the number on the map's button.
    int HasFreeSummon() const;
    void OnFreeSummonConsumed(const SummonData& summonData);

    List<std::shared_ptr<SummonData>> activeSummons, previewSummons;
    // What the last pull brought, for the screen that reveals it.
    List<ShardsReceivedHistory> shardsReceived;
    RewardList customItemReceived;

private:
    void LoadSave(const Value& saveDictionary);
    void OnServerContentRefreshed(ContentKeysEnum contentKey);
    Routine RefreshLoop();
    bool CanRefresh() const;
    void Refresh();
    void LoadSummon(const std::shared_ptr<SummonData>& offer, const List<ScheduleInstance>& scheduling);

    OrderedMap<std::string, std::shared_ptr<SummonData>> summonEvents;
    OrderedMap<std::string, SummonSave> summonSaves;
    Value serializedSaveCache;
    RoutineHandle refreshLoop;
    DateTime nextRefresh;
    bool refreshRequested = true;
};
