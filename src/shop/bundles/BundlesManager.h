#pragma once

#include "core/singletons/LoomSingleton.h"
#include "shop/bundles/BundleModel.h"

class NewBundleButton;

// Turns the server's bundles and schedule into those that this player can buy now, gives the featured ones a button on
// the map, and opens their popups. One bundle that is bought out or has run out spends its whole group.
class BundlesManager : public LoomSingleton<BundlesManager> {
public:
    // By bundle id, in the server's order.
    using Bundles = OrderedMap<std::string, std::shared_ptr<BundleModel>>;
    enum class BundleServerStatus {
        eManagersDoNotExist,
        eNoValidContent,
        eNoScheduling,
        eTimeNotValid,
        eBundleConfigAvailable
    };

    static BundleServerStatus GetBundleServerStatus();
    static bool HasValidBundleContent();

    void RequestRefresh() { ++bundleRefreshRequestCount; }
    bool AreBundlesAvailable() const { return !bundles.empty(); }
    // Also when the server turned out to have none.
    bool HasEvaluatedBundles() const { return evaluated; }

    // These give null for an unknown id. Only the first knows a live-ops bundle between its runs.
    std::shared_ptr<BundleModel> GetKnownBundle(std::string_view bundleId) const {
        return knownBundles.ValueOr(bundleId);
    }
    std::shared_ptr<BundleModel> GetBundle(std::string_view bundleId) const { return bundles.ValueOr(bundleId); }
    std::shared_ptr<BundleModel> GetActiveBundle(std::string_view bundleId) const {
        return activeBundlesBySchedule.ValueOr(bundleId);
    }
    const Bundles& GetActiveBundlesBySchedule() const { return activeBundlesBySchedule; }

    void UpdateInvalidBundles();
    // A bundle's own clock starts when it first gets a button.
    void UpdateBundleButtons();
    void ShowBundleDetailsPopup(std::string_view visibleBundleId);
    void ShowBundlePopup(const std::shared_ptr<BundleModel>& bundle, bool autoShown);
    void CheatResetBundles() {}

private:
    void OnCreate() override;
    void OnBundlesRefreshed(ContentKeysEnum contentKey);
    Routine RefreshServerBundles();
    Routine WaitForNextRefresh(double secondsToWait);
    // False when there was nothing to build from.
    bool Refresh();
    void LoadBundle(const GvOnline::Bundle& record, const List<ScheduleInstance>& runs);
    void Evaluate(const std::shared_ptr<BundleModel>& bundle);
    void RefreshAfter(TimeSpan wait);

    Bundles knownBundles;
    Bundles bundles;
    Bundles activeBundlesBySchedule;
    List<Ref<NewBundleButton>> activeBundleButtons;
    int bundleRefreshRequestCount = 0;
    // Seconds until a bundle starts or ends.
    List<double> nextRefreshTimers;
    RoutineHandle refreshOnNextBundle;
    List<std::string> liveOpsActiveGroups;
    bool evaluated = false;
};
