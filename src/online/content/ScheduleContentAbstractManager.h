#pragma once

#include "core/events/GlobalCallbacks.h"
#include "online/content/ContentModel.h"
#include "online/session/OnlineManager.h"
#include "state/save/ContentSave.h"

enum class ContentStatus { eInvalidOnlineState, eInvalidTime, eInvalidContent, eInvalidScheduling, eValidContent };

// The base of a manager that turns one content document and the schedule into all items and the active ones, with one
// save for each item and run. It refreshes itself when content arrives, when a window opens or closes, and once a day.
template <class TManager, class TOnlineModel, class TContentModel, class TContentSave>
class ScheduleContentAbstractManager : public LoomSingleton<TManager> {
public:
    // By item id.
    using Models = OrderedMap<std::string, std::shared_ptr<TContentModel>>;

    const Models& GetActiveModels() const { return activeModels; }
    const Models& GetAllModels() const { return allModels; }
    std::shared_ptr<TContentSave> GetContentSave(std::string_view id) const { return allSaves.ValueOr(id); }

    void RequestRefresh() { contentRefreshRequested = true; }
    // Whether the items are there since the launch, or the server has said that there are none.
    bool HasBuiltModels() const {
        const auto content = Content();
        return content && (content->data.empty() || !allModels.empty());
    }
    // Before the feature's saves are written.
    void RefreshSaveData() {
        for (const auto& [id, save] : allSaves) save->RefreshSaveDictionary();
    }

    ContentStatus HasValidContent() const {
        if (!OnlineManager::exists() || !OnlineManager::instance()->IsLoggedIn())
            return ContentStatus::eInvalidOnlineState;
        if (!OnlineManager::instance()->IsCurrentTimeValid()) return ContentStatus::eInvalidTime;
        if (!Content()) return ContentStatus::eInvalidContent;
        const List<ScheduleInstance>* schedule = OnlineManager::instance()->GetScheduling();
        return schedule && !schedule->empty() ? ContentStatus::eValidContent : ContentStatus::eInvalidScheduling;
    }

protected:
    void OnStart() override {
        GlobalCallbacks::OnContentRefreshed.RegisterOnce(this,
                                                         &ScheduleContentAbstractManager::OnServerContentRefreshed);
        RequestRefresh();
        this->StartRoutine(RefreshServerContent());
    }

    virtual ScheduleType scheduleType() const = 0;
    virtual ContentKeysEnum contentKey() const = 0;
    // The feature's maps in the registry; null for content that saves nothing.
    virtual ContentSaveMaps* diskSaves() const = 0;
    virtual std::shared_ptr<TContentModel> CreateContentModel(const TOnlineModel& record) = 0;

private:
    static constexpr bool kCanSave = std::derived_from<TContentSave, StoredContentSave<TContentSave>>;

    std::shared_ptr<ContentDocument<TOnlineModel>> Content() const {
        return std::dynamic_pointer_cast<ContentDocument<TOnlineModel>>(
            OnlineManager::instance()->GetContentCache(contentKey()));
    }

    void OnServerContentRefreshed(ContentKeysEnum key) {
        if (key == contentKey()) RequestRefresh();
    }

    Routine RefreshServerContent() {
        while (true) {
            co_await Until([this] {
                if (nextRefresh && TimerUtility::CurrentTime() >= *nextRefresh) RequestRefresh();
                return contentRefreshRequested && HasValidContent() == ContentStatus::eValidContent;
            });
            this->Guard([this] { Refresh(); });
            contentRefreshRequested = false;
        }
    }

    void Refresh() {
        nextRefresh.reset();
        RefreshModels(Content()->data);
        RefreshScheduling(*OnlineManager::instance()->GetScheduling());
        if (allModels.empty()) return;
        RefreshSaves();
        nextRefresh = TimerUtility::CurrentTime() + TimeToNextEdge();
        for (const auto& [id, model] : activeModels) this->StartRoutine(Preload(model));
        if (!activeModels.empty())
            GlobalCallbacks::ContentManagerHasRefreshedDueToSchedulingUpdate.NotifyAction(contentKey());
    }

    // Of two records with one id, the first counts.
    void RefreshModels(const List<TOnlineModel>& records) {
        allModels.clear();
        for (const TOnlineModel& record : records) {
            const std::shared_ptr<TContentModel> model = CreateContentModel(record);
            allModels.Add(model->Id, model);
        }
    }

    void RefreshScheduling(const List<ScheduleInstance>& instances) {
        activeModels.clear();
        for (const auto& entry : allModels) {
            List<ScheduleInstance> runs = instances;
            runs.RemoveIf(
                [&](const ScheduleInstance& run) { return run.type != scheduleType() || run.item_id != entry.first; });
            entry.second->LoadScheduleData(runs);
            if (entry.second->IsActive()) activeModels.Add(entry.first, entry.second);
        }
    }

    // Progress belongs to one run: the next run of an item starts from an empty save.
    void RefreshSaves() {
        if constexpr (kCanSave) {
            for (const auto& [id, model] : activeModels) {
                std::shared_ptr<TContentSave> save = allSaves.ValueOr(id);
                if (!save || save->InstanceId() != model->activeInstanceId()) {
                    allSaves[id] = save = TContentSave::ForInstance(*diskSaves(), id, model->activeInstanceId());
                }
                model->OnSaveLoaded(save);
            }
        }
    }

    TimeSpan TimeToNextEdge() const {
        TimeSpan wait = TimeSpan::FromDays(1);
        for (const auto& [id, model] : allModels) {
            const TimeSpan edge = model->IsActive() ? model->TimeLeftToExpire() : model->TimeToBecomeActive();
            if (edge > TimeSpan()) wait = std::min(wait, edge);
        }
        return wait;
    }

    // Keeps the model alive, as the next refresh replaces it.
    static Routine Preload(std::shared_ptr<TContentModel> model) { co_await model->PreloadAndCacheResources(); }

    bool contentRefreshRequested = false;
    Models allModels;
    Models activeModels;
    OrderedMap<std::string, std::shared_ptr<TContentSave>> allSaves;
    std::optional<DateTime> nextRefresh;
};
