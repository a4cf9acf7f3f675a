/*
 * Turns the server's summon models and schedule into live offers, and carries each offer's
 * free-pull counter across rebuilds and saves. Initialize loads the saved counters and starts a
 * routine that waits until content, clock and schedule are ready, then rebuilds the whole offer
 * map. The saves outlive the offers: LoadSummon reads a counter from them and OnFreeSummonConsumed
 * writes it back. A rebuild ends by sorting the offers into the active and preview lists and
 * telling the listeners.
 */
#include "rewards/summons/SummonManager.h"

#include "core/events/GlobalCallbacks.h"
#include "core/time/TimerUtility.h"
#include "engine/codec/Records.h"
#include "missions/model/MissionManager.h"
#include "online/content/ContentRecords.h"
#include "online/session/OnlineManager.h"
#include "tutorial/FTUEManager.h"

REGISTER_COMPONENT(SummonManager)

namespace {

// Null while the payload is not cached or has another type. Refresh uses the result unchecked
// because CanRefresh has tested it just before.
std::shared_ptr<GvOnline::SummonsPayload> SummonContent() {
    return std::dynamic_pointer_cast<GvOnline::SummonsPayload>(
        OnlineManager::instance()->GetContentCache(ContentKeysEnum::Summons));
}

}  // namespace

void SummonManager::Initialize(const Value& saveDictionary) {
    GlobalCallbacks::OnContentRefreshed.RegisterOnce(this, &SummonManager::OnServerContentRefreshed);
    LoadSave(saveDictionary);
    // A second Initialize must not leave two loops rebuilding the same map.
    StopRoutine(refreshLoop);
    refreshLoop = StartRoutine(RefreshLoop());
}

void SummonManager::LoadSave(const Value& saveDictionary) {
    OrderedMap<std::string, Value> entries;
    if (saveDictionary.IsMap()) FromValue(saveDictionary, entries);
    for (const auto& [id, json] : entries) {
        // An entry already in memory wins, so loading again cannot undo a pull made since.
        if (summonSaves.Contains(id)) continue;
        try {
            // Only the counter is taken from the JSON; the id comes from the map key.
            const std::string freeData = FromJson<SummonSave>(json.AsString()).freeData;
            summonSaves[id] = {id, freeData};
        } catch (const GameError&) {
            // A damaged entry only costs its offer the counter, which starts full.
        }
    }
}

const Value& SummonManager::GetSummonSaveDictionary() {
    // The result refers to a member that the next call rebuilds, so copy it if it has to last.
    serializedSaveCache = Value::Map({});
    for (const auto& [id, save] : summonSaves) serializedSaveCache.Set(id, ToJson(save));
    return serializedSaveCache;
}

bool SummonManager::HasSummonContent() const {
    return SummonContent() && OnlineManager::instance()->GetContentCache(ContentKeysEnum::Chests);
}

std::shared_ptr<SummonData> SummonManager::GetRunningSummon(std::string_view id) const {
    const auto offer = GetSummonData(id);
    return offer && offer->scheduleModel.IsActive() ? offer : nullptr;
}

void SummonManager::OnServerContentRefreshed(ContentKeysEnum contentKey) {
    // Only raises a flag. The loop does the work once CanRefresh agrees, so content that arrives
    // early is not lost.
    if (contentKey == ContentKeysEnum::Summons) refreshRequested = true;
}

Routine SummonManager::RefreshLoop() {
    while (true) {
        co_await Until([this] { return CanRefresh(); });
        // Cleared before the rebuild, so a request raised during it leads to another pass.
        refreshRequested = false;
        // The earlier time wins: with the refresh date 20 minutes away, the next rebuild is due in
        // 20 minutes, not in an hour.
        nextRefresh = std::min(TimerUtility::CurrentTime().AddHours(1), TimerUtility::NextRefreshDate());
        Guard([this] { Refresh(); });
        co_await NextFrame();
    }
}

bool SummonManager::CanRefresh() const {
    if (!refreshRequested && TimerUtility::CurrentTime() <= nextRefresh) return false;
    if (!MissionManager::exists() || !OnlineManager::exists()) return false;
    const OnlineManager& online = *OnlineManager::instance();
    if (!online.IsCurrentTimeValid() || !online.GetScheduling() || !HasSummonContent()) return false;
    const auto isSummon = [](const ScheduleInstance& run) { return run.type == ScheduleType::Summon; };
    // Without models or summon runs the old offers stay, since Refresh would otherwise clear them
    // and build nothing.
    return !SummonContent()->data.empty() && std::ranges::any_of(*online.GetScheduling(), isSummon);
}

void SummonManager::Refresh() {
    summonEvents.clear();
    const auto content = SummonContent();
    for (const GvOnline::SummonModel& model : content->data) {
        // A copy, because the filter below removes entries and the shared schedule must stay
        // whole.
        List<ScheduleInstance> runs = *OnlineManager::instance()->GetScheduling();
        runs.RemoveIf(
            [&](const ScheduleInstance& run) { return run.type != ScheduleType::Summon || run.item_id != model.id; });
        if (runs.empty()) continue;
        if (const auto offer = SummonData::CreateFromOnlineModel(model)) LoadSummon(offer, runs);
    }
    RefreshActiveAndPreviewSummons();
    GlobalCallbacks::OnSummonManagerRefrshed.NotifyAction();
}

void SummonManager::LoadSummon(const std::shared_ptr<SummonData>& offer, const List<ScheduleInstance>& scheduling) {
    const std::string& id = offer->summonID;
    // The two regular offers ignore the times of their runs, but Refresh still needs at least one
    // run to get them here.
    if (id == kRegularHeroOffer || id == kRegularWeaponOffer) {
        offer->scheduleModel.LoadAlwaysActive(id);
    } else {
        offer->scheduleModel.LoadScheduleData(scheduling);
    }
    offer->LoadSave(summonSaves.ValueOr(id));
    // An offer seen for the first time has its starting counter stored at once.
    if (offer->HasFreeField() && !summonSaves.Contains(id)) OnFreeSummonConsumed(*offer);
    summonEvents[id] = offer;
}

void SummonManager::RefreshActiveAndPreviewSummons() {
    activeSummons.clear();
    previewSummons.clear();
    // Whatever is not in preview lands in the active list, even an offer that is not active, so
    // readers have to filter again.
    for (const auto& [id, offer] : summonEvents)
        (offer->IsInPreview() ? previewSummons : activeSummons).push_back(offer);
    std::ranges::stable_sort(activeSummons, {}, &SummonData::order);
    std::ranges::stable_sort(previewSummons, {}, &SummonData::order);
}

int SummonManager::HasFreeSummon() const {
    const bool countsFeatured =
        FTUEManager::instance()->ftueProgess().ValueOr(FtueType::BigSummonTutorial) >= FTUE_Step::endBigSummonTutorial;
    int count = 0;
    // Counts offers, not pulls: one with both a free pull and a ten-pull balance adds 1.
    for (const auto& [id, offer] : summonEvents) {
        if (!offer->IsActive() || !offer->scheduleModel.IsActive() || (offer->IsFeatured() && !countsFeatured))
            continue;
        if (offer->IsDailyFree() || offer->HasTenPullBalance()) ++count;
    }
    return count;
}

// Needs an offer whose freeDailySummon is set, as the optional is read without a test.
void SummonManager::OnFreeSummonConsumed(const SummonData& summonData) {
    summonSaves[summonData.summonID] = {summonData.summonID, summonData.freeDailySummon->SerialisizeSave()};
}
