#pragma once

#include <optional>
#include <string>

#include "online/content/ContentRecords.h"
#include "online/content/ScheduleModel.h"
#include "rewards/model/Reward.h"
#include "shop/purchases/IAPProduct.h"

// Several rewards that are sold together for a time. A model is rebuilt at every refresh: when the player's copy of the
// offer began and how often it was bought are kept in the profile, under its id.
class BundleModel : public Object {
public:
    // A live-ops group is spent for one run of the schedule only. Any other is spent for good.
    static bool IsLiveOpsBundle(std::string_view group) { return group.starts_with("lo"); }

    BundleModel() = default;
    explicit BundleModel(const GvOnline::Bundle& record);

    void SetScheduleModel(std::optional<ScheduleModel> schedule, const std::optional<ScheduleOptions>& options);
    void SetIapProduct(std::shared_ptr<IAPProduct> product);
    void PreloadAndCacheResources();
    void OnGraphicsDownloaded(bool success);

    // Starts the player's clock, unless it runs already or the schedule does not.
    void TryActivate();
    void ResetBundleSave();
    bool IsActivated() const { return activationDate() != DateTime(); }
    bool IsActiveBySchedule() const;
    bool IsExpired() const { return IsActivated() && !IsActiveBySchedule(); }
    DateTime activationDate() const;
    DateTime expirationDate() const;
    // Zero unless it is both running and activated.
    TimeSpan TimeLeftToExpire() const;
    TimeSpan RemainingTimeToBecomeActive() const;

    int nbPurchases() const;
    // Nothing without a limit.
    std::optional<int> Stock() const;
    bool isConsumed() const { return maxPurchases != 0 && nbPurchases() >= maxPurchases; }
    // Grants it, once the store has delivered.
    void Purchase();

    bool IsLiveOpsBundle() const { return IsLiveOpsBundle(bundleGroup); }
    bool IsValidFromAbTest() const;
    bool IsValidByMissionCondition() const;

    std::string bundleTitle() const;
    std::string bundleShortTitle() const;
    // These are empty when there is none.
    std::string description1() const { return ServerText(&GvOnline::BundleStrings::description1); }
    std::string description2() const { return ServerText(&GvOnline::BundleStrings::description2); }
    std::string description3() const { return ServerText(&GvOnline::BundleStrings::description3); }
    std::string iapId() const { return iapProduct ? iapProduct->simpleID : ""; }

    // Its own picture, or else that of its first reward's rarity.
    const Sprite* Background() const;
    // One of its two art links. Null unless both pictures are in the cache.
    const Sprite* ServerArt(std::string_view link) const;

    void SortRewardsBySlot();
    RewardList RewardsOfType(RewardType type) const;

    void SendAnalyticsEventsForButtonShown();
    void SendAnalyticsEventsForPopupShown(bool autoShow);
    void CheatResetBundle() {}

    std::string bundleId;
    // 0 is no limit.
    int maxPurchases = 0;
    // Of the player's copy, on a schedule without an end.
    TimeSpan duration;
    // The extra value, in percent.
    float discount = 0;
    RewardList rewards;
    // Each lets its event through once.
    bool sendBundleButtonShownEvent = false;
    bool sendBundlePopupShownEvent = false;
    std::string bundleGroup;
    std::shared_ptr<IAPProduct> iapProduct;
    bool isfeatured = false;

    std::string bundleGraphics = "Generic";
    bool graphicsFromServer = false;
    bool graphicsFromServerAvailable = false;
    bool graphicsFromServerDownloadError = false;
    bool graphicsDownloadInProgress = false;
    std::string popupGraphicsLink, buttonGraphicsLink;
    // Null until they have been downloaded.
    const Sprite* backgroundSprite = nullptr;
    const Sprite* bundleIconSprite = nullptr;
    int featuredItems = 0;
    // Its background already shows what it holds.
    bool isBaked = false;

    bool isValidFromVersion = true;
    bool isValidFromLtv = true;
    int testCategory = 0;
    int uiPriority = 100;
    std::optional<ScheduleModel> scheduleModel;

private:
    void ReadConditions(const GvOnline::Bundle& record);
    void ReadGraphics(const GvOnline::Bundle& record);
    void LoadSprite(const ServerSprite& source, const Sprite*& sprite);
    std::string ServerText(std::string GvOnline::BundleStrings::*text) const;

    // Locale keys.
    std::string legacyBundleTitle, legacyShortBundleTitle;
    bool textsFromServer = false;
    GvOnline::Bundlel18n bundleTexts;
    ServerSprite backgroundServerSprite, bundleIconServerSprite;
    std::string minConditionMission, maxConditionMission;
    int minConditionLevel = 0, maxConditionLevel = 0;
};
