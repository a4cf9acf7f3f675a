#include "shop/bundles/BundlesManager.h"

#include "core/events/GlobalCallbacks.h"
#include "engine/platform/Files.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Canvas.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/map/MapManager.h"
#include "online/session/OnlineManager.h"
#include "shop/bundles/screens/BundleDetailsPopup.h"
#include "shop/bundles/screens/GenericBundle.h"
#include "shop/bundles/screens/NewBundleButton.h"
#include "shop/purchases/IAPManager.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(BundlesManager)

namespace {

constexpr double kLongestBundleWaitSeconds = 86400;

List<std::string>& SpentGroups() {
    return GameLoadingManager::instance()->invalidBundleGroups;
}

std::shared_ptr<GvOnline::BundlePayload> BundleContent() {
    return std::dynamic_pointer_cast<GvOnline::BundlePayload>(
        OnlineManager::instance()->GetContentCache(ContentKeysEnum::Bundles));
}

OrderedMap<std::string, List<ScheduleInstance>> RunsByBundle() {
    OrderedMap<std::string, List<ScheduleInstance>> runs;
    for (const ScheduleInstance& run : *OnlineManager::instance()->GetScheduling()) {
        if (run.type == ScheduleType::Bundle) runs[run.item_id].push_back(run);
    }
    return runs;
}

// Tells the player if not.
bool EnsureStoreIsOpen() {
    if (OnlineManager::HasInternet() && IAPManager::instance()->hasProducts) return true;
    PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
    return false;
}

}  // namespace

void BundlesManager::OnCreate() {
    LoomSingleton::OnCreate();
    RequestRefresh();
    StartRoutine(RefreshServerBundles());
    GlobalCallbacks::OnContentRefreshed.RegisterOnce(this, &BundlesManager::OnBundlesRefreshed);
}

void BundlesManager::OnBundlesRefreshed(ContentKeysEnum contentKey) {
    if (contentKey == ContentKeysEnum::Bundles) RequestRefresh();
}

bool BundlesManager::HasValidBundleContent() {
    return OnlineManager::exists() && OnlineManager::instance()->IsLoggedIn() && BundleContent();
}

BundlesManager::BundleServerStatus BundlesManager::GetBundleServerStatus() {
    using enum BundleServerStatus;
    if (!InventoryManager::exists() || !MapManager::exists()) return eManagersDoNotExist;
    if (!HasValidBundleContent()) return eNoValidContent;
    const List<ScheduleInstance>* schedule = OnlineManager::instance()->GetScheduling();
    if (!schedule || schedule->empty()) return eNoScheduling;
    return OnlineManager::instance()->IsCurrentTimeValid() ? eBundleConfigAvailable : eTimeNotValid;
}

Routine BundlesManager::RefreshServerBundles() {
    while (true) {
        co_await NextFrame();
        if (bundleRefreshRequestCount < 1 || GetBundleServerStatus() != BundleServerStatus::eBundleConfigAvailable)
            continue;
        bool done = true;
        Guard([&] { done = Refresh(); });
        evaluated = true;
        if (done) bundleRefreshRequestCount = 0;
    }
}

bool BundlesManager::Refresh() {
    StopRoutine(refreshOnNextBundle);
    const auto runs = RunsByBundle();
    if (runs.empty()) return false;

    knownBundles.clear();
    bundles.clear();
    activeBundlesBySchedule.clear();
    nextRefreshTimers.clear();
    liveOpsActiveGroups.clear();
    const auto content = BundleContent();
    for (const GvOnline::Bundle& record : content->data) {
        if (!knownBundles.Contains(record.id)) LoadBundle(record, runs.ValueOr(record.id));
    }
    UpdateInvalidBundles();
    for (const auto& [id, bundle] : bundles) {
        if (SpentGroups().Contains(bundle->bundleGroup)) activeBundlesBySchedule.Remove(id);
    }
    if (!nextRefreshTimers.empty())
        refreshOnNextBundle = StartRoutine(WaitForNextRefresh(std::ranges::min(nextRefreshTimers)));
    UpdateBundleButtons();
    return true;
}

void BundlesManager::LoadBundle(const GvOnline::Bundle& record, const List<ScheduleInstance>& runs) {
    std::optional<ScheduleModel> schedule;
    std::optional<ScheduleOptions> options;
    if (!runs.empty()) options = schedule.emplace().LoadScheduleData(runs);

    const auto bundle = knownBundles[record.id] = std::make_shared<BundleModel>(record);
    bundle->SetIapProduct(IAPManager::instance()->CreateIapProductForBundle(record));
    if (bundle->IsLiveOpsBundle() && !(schedule && schedule->IsActive())) {
        GameLoadingManager::instance()->activeBundleData.Remove(record.id);
        // Whoever has bought out all that is running has no other timer to bring the next run.
        if (schedule) RefreshAfter(schedule->futureStartDate() - TimerUtility::CurrentTime());
        return;
    }
    bundle->SetScheduleModel(std::move(schedule), options);
    bundles.Add(record.id, bundle);
    Evaluate(bundle);
}

void BundlesManager::Evaluate(const std::shared_ptr<BundleModel>& bundle) {
    const bool running = bundle->IsActiveBySchedule();
    if (running && bundle->IsLiveOpsBundle()) liveOpsActiveGroups.push_back(bundle->bundleGroup);
    if (bundle->isConsumed()) return;
    if (!running) return RefreshAfter(bundle->RemainingTimeToBecomeActive());
    if (bundle->isValidFromLtv && bundle->isValidFromVersion && bundle->IsValidFromAbTest() &&
        bundle->IsValidByMissionCondition()) {
        activeBundlesBySchedule.Add(bundle->bundleId, bundle);
        RefreshAfter(bundle->TimeLeftToExpire());
    }
}

void BundlesManager::RefreshAfter(TimeSpan wait) {
    if (wait > TimeSpan()) nextRefreshTimers.push_back(wait.totalSeconds());
}

Routine BundlesManager::WaitForNextRefresh(double secondsToWait) {
    co_await Seconds(static_cast<float>(std::min(secondsToWait, kLongestBundleWaitSeconds)));
    RequestRefresh();
}

void BundlesManager::UpdateInvalidBundles() {
    if (GetBundleServerStatus() != BundleServerStatus::eBundleConfigAvailable || bundles.empty()) return;
    List<std::string>& spent = SpentGroups();
    spent.RemoveIf([this](const std::string& group) {
        return BundleModel::IsLiveOpsBundle(group) && !liveOpsActiveGroups.Contains(group);
    });
    for (const auto& [id, bundle] : bundles) {
        const std::string& group = bundle->bundleGroup;
        const bool spends = bundle->IsExpired() ? !bundle->IsLiveOpsBundle() : bundle->isConsumed();
        if (spends && !group.empty() && !spent.Contains(group)) spent.push_back(group);
    }
}

void BundlesManager::UpdateBundleButtons() {
    for (const Ref<NewBundleButton>& button : std::exchange(activeBundleButtons, {})) {
        if (!button) continue;
        button->gameObject().SetActive(false);
        Destroy(button->gameObject());
    }
    List<std::shared_ptr<BundleModel>> featured = activeBundlesBySchedule.Values();
    featured.RemoveIf([](const auto& bundle) { return !bundle->isfeatured; });
    std::ranges::stable_sort(featured, {}, &BundleModel::uiPriority);
    for (int i = 0; i < std::min(GameVars::maxBundlesActive.Value(), featured.count()); ++i) {
        featured[i]->TryActivate();
        const Ref<GameObject> button =
            Instantiate(Templates::Load("Bundles/NewBundleButton"), MapManager::instance()->bundlesButtonParent);
        activeBundleButtons.push_back(button->GetComponent<NewBundleButton>());
        activeBundleButtons.back()->SetBundle(featured[i]);
    }
}

void BundlesManager::ShowBundleDetailsPopup(std::string_view visibleBundleId) {
    if (!EnsureStoreIsOpen() || !GetActiveBundle(visibleBundleId)) return;
    PopupReferences::instance()
        ->Open<BundleDetailsPopup>(Templates::Load("Bundles/BundleDetailsPopup"))
        ->UpdateBundleData(visibleBundleId);
}

void BundlesManager::ShowBundlePopup(const std::shared_ptr<BundleModel>& bundle, bool autoShown) {
    if (!EnsureStoreIsOpen()) return;
    // The art's name comes from the server, and must not lead to any other folder.
    const std::string name = bundle->bundleGraphics + "Bundle";
    const bool hasOwnLook = Files::IsPlainName(name) && Templates::Exists("Bundles/" + name);
    PopupReferences::instance()
        ->Open<GenericBundle>(Templates::Load(hasOwnLook ? "Bundles/" + name : "Bundles/GenericBundle"))
        ->SetBundle(bundle);
    bundle->SendAnalyticsEventsForPopupShown(autoShown);
}
