#include "shop/bundles/BundleModel.h"

#include "core/locale/Locale.h"
#include "core/util/CommonUtils.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/model/MissionManager.h"
#include "shop/bundles/BundlesManager.h"
#include "shop/purchases/PaidRewards.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sprites/SpriteManager.h"

namespace {

OrderedMap<std::string, ActiveBundleData>& PlayerCopies() {
    return GameLoadingManager::instance()->activeBundleData;
}

std::shared_ptr<Reward> CreateBundleReward(const GvOnline::BundleContentItem& item) {
    const auto reward = Reward::CreateRewardFromServerInfo(item.item_type, item.item_tag1, item.item_tag2, item.value);
    if (!item.item_tag3.empty()) reward->tags.push_back(item.item_tag3);
    reward->slot = item.slot;
    reward->InitTag();
    return reward;
}

std::string TextOrKey(const std::string& text, const std::string& key) {
    return !text.empty() || key.empty() ? text : Locale::GetString(key);
}

}  // namespace

BundleModel::BundleModel(const GvOnline::Bundle& record)
    : bundleId(record.id),
      maxPurchases(record.purchase_limit),
      duration(TimeSpan::FromHours(static_cast<double>(record.duration_hours))),
      discount(static_cast<float>(record.pretty_extra_value)),
      bundleGroup(record.group),
      uiPriority(record.ui_priority),
      legacyBundleTitle(record.legacy_i18n.title),
      legacyShortBundleTitle(record.legacy_i18n.short_title),
      textsFromServer(!record.has_legacy_i18n),
      bundleTexts(record.i18n) {
    ReadConditions(record);
    ReadGraphics(record);
    for (const GvOnline::BundleContentItem& item : record.content) rewards.push_back(CreateBundleReward(item));
}

void BundleModel::ReadConditions(const GvOnline::Bundle& record) {
    minConditionMission = record.min_condition_mission;
    minConditionLevel = record.min_condition_level;
    maxConditionMission = record.max_condition_mission;
    maxConditionLevel = record.max_condition_level;
    testCategory = record.test_category;

    const float ltv = InventoryManager::instance()->GetCurrentLTVValue();
    isValidFromLtv = (record.min_condition_ltv <= 0 || ltv >= record.min_condition_ltv) &&
                     (record.max_condition_ltv <= 0 || ltv <= record.max_condition_ltv);
    isValidFromVersion = CommonUtils::CompareVersions(record.min_condition_version) != VersionCompareResult::Newer &&
                         CommonUtils::CompareVersions(record.max_condition_version) != VersionCompareResult::Older;
}

void BundleModel::ReadGraphics(const GvOnline::Bundle& record) {
    bundleGraphics = record.legacy_graphics;
    featuredItems = record.featured_items;
    isBaked = record.is_baked;
    backgroundServerSprite = record.background;
    bundleIconServerSprite = record.icon;
    PreloadAndCacheResources();

    graphicsFromServer =
        !record.has_legacy_graphics && !record.graphics.button.empty() && !record.graphics.popup.empty();
    if (!graphicsFromServer) return;
    popupGraphicsLink = record.graphics.popup;
    buttonGraphicsLink = record.graphics.button;
    graphicsFromServerAvailable = SpriteManager::instance()->IsCachedImageDownloaded(popupGraphicsLink) &&
                                  SpriteManager::instance()->IsCachedImageDownloaded(buttonGraphicsLink);
}

void BundleModel::PreloadAndCacheResources() {
    LoadSprite(backgroundServerSprite, backgroundSprite);
    LoadSprite(bundleIconServerSprite, bundleIconSprite);
}

void BundleModel::LoadSprite(const ServerSprite& source, const Sprite*& sprite) {
    if (!sprite) source.GetSprite({this, [&sprite](const Sprite* loaded) { sprite = loaded; }});
}

void BundleModel::OnGraphicsDownloaded(bool success) {
    graphicsDownloadInProgress = false;
    graphicsFromServerAvailable = success && !graphicsFromServerDownloadError;
    graphicsFromServerDownloadError = !graphicsFromServerAvailable;
    BundlesManager::instance()->RequestRefresh();
}

void BundleModel::SetScheduleModel(std::optional<ScheduleModel> schedule,
                                   const std::optional<ScheduleOptions>& options) {
    if (!schedule) return;
    scheduleModel = std::move(schedule);
    isfeatured = options && options->featured;
    if (!scheduleModel->IsActive()) return;

    const bool ofAnotherRun =
        scheduleModel->HasEndDate() && IsActivated() &&
        (activationDate() < scheduleModel->StartDate() || activationDate() > scheduleModel->EndDate());
    if (ofAnotherRun) ResetBundleSave();
    if (!IsLiveOpsBundle()) return;
    bundleGroup = fmt::format("lo_{}", scheduleModel->ActiveInstanceId());
    TryActivate();
}

void BundleModel::SetIapProduct(std::shared_ptr<IAPProduct> product) {
    iapProduct = std::move(product);
    iapProduct->reffrenceName = bundleTitle();
}

void BundleModel::TryActivate() {
    if (!IsActivated() && scheduleModel && scheduleModel->IsActive())
        PlayerCopies()[bundleId].activationDate = TimerUtility::CurrentTime();
}

void BundleModel::ResetBundleSave() {
    PlayerCopies()[bundleId] = {};
}

DateTime BundleModel::activationDate() const {
    return PlayerCopies().ValueOr(bundleId).activationDate;
}

DateTime BundleModel::expirationDate() const {
    if (!IsActivated()) return {};
    return scheduleModel && scheduleModel->HasEndDate() ? scheduleModel->EndDate() : activationDate() + duration;
}

bool BundleModel::IsActiveBySchedule() const {
    if (!scheduleModel) return false;
    if (scheduleModel->IsLongRunning() && IsActivated()) return expirationDate() > TimerUtility::CurrentTime();
    return scheduleModel->IsActive();
}

TimeSpan BundleModel::TimeLeftToExpire() const {
    return IsActiveBySchedule() && IsActivated() ? expirationDate() - TimerUtility::CurrentTime() : TimeSpan();
}

TimeSpan BundleModel::RemainingTimeToBecomeActive() const {
    if (!scheduleModel) return TimeSpan::Max();
    return std::max(scheduleModel->StartDate() - TimerUtility::CurrentTime(), TimeSpan());
}

int BundleModel::nbPurchases() const {
    return PlayerCopies().ValueOr(bundleId).nbPurchases;
}

std::optional<int> BundleModel::Stock() const {
    return maxPurchases == 0 ? std::nullopt : std::optional(std::max(maxPurchases - nbPurchases(), 0));
}

void BundleModel::Purchase() {
    const RewardList paid = PayCopiesOf(rewards);
    ++PlayerCopies()[bundleId].nbPurchases;
    PopupReferences::instance()->ShowRewardsPopup(paid);
    if (bundleGroup == "starter") AnalyticsManager::instance()->SendAdjustEvent("iap_buystarterpack");
}

bool BundleModel::IsValidFromAbTest() const {
    return testCategory == 0 || testCategory == GameVars::bundlesTestCategory.Value();
}

bool BundleModel::IsValidByMissionCondition() const {
    if (const Mission* first = MissionManager::FindMission(minConditionMission)) {
        const bool reached = minConditionLevel == 0 ? first->finished() : first->maxLevelReached() >= minConditionLevel;
        if (!first->StartedAtLeastOnce() || !reached) return false;
    }
    const Mission* last = MissionManager::FindMission(maxConditionMission);
    return !last || !(last->finished() || (maxConditionLevel >= 1 && last->maxLevelReached() >= maxConditionLevel));
}

std::string BundleModel::ServerText(std::string GvOnline::BundleStrings::*text) const {
    if (!textsFromServer) return "";
    const std::string& translated = bundleTexts.In(Locale::GetCurrentLocale()).*text;
    return translated.empty() ? bundleTexts.en_US.*text : translated;
}

std::string BundleModel::bundleTitle() const {
    return TextOrKey(ServerText(&GvOnline::BundleStrings::title), legacyBundleTitle);
}

std::string BundleModel::bundleShortTitle() const {
    return TextOrKey(ServerText(&GvOnline::BundleStrings::short_title), legacyShortBundleTitle);
}

const Sprite* BundleModel::Background() const {
    if (backgroundSprite) return backgroundSprite;
    return SpriteManager::instance()->GetStoreItemBgSprite(rewards.empty() ? ItemRarity::Common
                                                                           : rewards.front()->GetRewardRarity());
}

const Sprite* BundleModel::ServerArt(std::string_view link) const {
    return graphicsFromServer && graphicsFromServerAvailable ? SpriteManager::instance()->GetLocalCachedImage(link)
                                                             : nullptr;
}

void BundleModel::SortRewardsBySlot() {
    std::ranges::stable_sort(rewards, {}, &Reward::slot);
}

RewardList BundleModel::RewardsOfType(RewardType type) const {
    RewardList found = rewards;
    found.RemoveIf([&](const auto& reward) { return reward->rewardType != type; });
    return found;
}

void BundleModel::SendAnalyticsEventsForButtonShown() {
    if (std::exchange(sendBundleButtonShownEvent, false)) AnalyticsManager::SendBundleButtonShownEvent(*this);
}

void BundleModel::SendAnalyticsEventsForPopupShown(bool autoShow) {
    if (std::exchange(sendBundlePopupShownEvent, false)) AnalyticsManager::SendBundlePopupShownEvent(*this, autoShow);
}
