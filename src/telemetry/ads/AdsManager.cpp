#include "telemetry/ads/AdsManager.h"

#include "battle/driver/GameTimeManager.h"
#include "battle/driver/LevelManager.h"
#include "engine/base/Strings.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "online/cloud/CloudManagerRunner.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "rewards/grant/RewardsManager.h"
#include "state/save/GameStateManager.h"
#include "state/save/SaveAtOnce.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/crash/CrashlyticsManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(AdsManager)

namespace {

constexpr int kLastBostonStageWithoutAds = 4;
constexpr std::array kFirstImpressionMilestones{10, 15, 20};
constexpr std::array kRepeatedImpressionMilestones{10, 15, 20, 30, 40, 50};

bool IsBattleOnScreen() {
    return LevelManager::exists() && LevelManager::instance()->IsMissionOngoing();
}

void TrackOfferwallFailure(const Quillstone::AdsError& error) {
    QuillstoneSDK::Analytics().TrackAd(Quillstone::AdEvent::FailedLoad, Quillstone::AdType::Offerwall, "", "", {},
                                       error);
}

void ReportBadCredits(const Quillstone::AdsError& error) {
    TrackOfferwallFailure(error);
    CrashlyticsManager::LogCustom(error.Description);
}

void LogOfferwallFailure(std::string_view step, const Quillstone::AdsError& error) {
    CrashlyticsManager::LogCustom(fmt::format("Offerwall {} failed! [ErrorCode = {}, Description = {}]", step,
                                              error.ErrorCode, error.Description));
}

int ReadCredits(const Value& credits) {
    return credits.IsMap() ? Strings::TryParse<int>(credits["credits"].ToString()).value_or(0) : 0;
}

}  // namespace

template <class Visit>
void AdsManager::ForEachHandler(Visit visit) {
    Quillstone::AdSignals& ads = QuillstoneSDK::Ads();
    visit(ads.videoOpened, &AdsManager::AdOpen);
    visit(ads.videoClosed, &AdsManager::AdClose);
    visit(ads.videoAvailabilityChanged, &AdsManager::AdAvailabilityChange);
    visit(ads.videoRewarded, &AdsManager::AdReward);
    visit(ads.videoShowFailed, &AdsManager::AdShowFailed);
    visit(ads.offerwallOpened, &AdsManager::OfferwallOpened);
    visit(ads.offerwallClosed, &AdsManager::OfferwallClosed);
    visit(ads.offerwallShowFailed, &AdsManager::OfferwallShowFailed);
    visit(ads.offerwallCreditsFailed, &AdsManager::GetOfferwallCreditsFailed);
    visit(ads.offerwallCredited, &AdsManager::OfferwallAdCredited);
    visit(ads.offerwallAvailabilityChanged, &AdsManager::OfferwallAvailable);
}

void AdsManager::OnCreate() {
    LoomSingleton::OnCreate();
    ForEachHandler([this](auto& signal, auto handler) { signal.Add({this, handler}); });
    QuillstoneSDK::ValidateIntegration();
}

bool AdsManager::ResetBehaviour() {
    ForEachHandler([this](auto& signal, auto handler) { signal.Remove({this, handler}); });
    return LoomSingleton::ResetBehaviour();
}

bool AdsManager::IsAdAvailable() const {
    return QuillstoneSDK::RewardedAdReady();
}

bool AdsManager::AreAdsUnlocked() const {
    const Mission* boston = MissionManager::exists() ? MissionManager::FindMission(MissionId::Boston) : nullptr;
    return boston && (boston->finished() || boston->maxLevelReached() > kLastBostonStageWithoutAds);
}

void AdsManager::ShowAd(const Reward* reward, std::string_view location, Callback rewardCallback, bool sendFillEvent) {
    if (!IsAdAvailable()) return;
    CloudManagerRunner::BugsnagSetContext("AdsManager.ShowAd");
    latestPlacement = location;
    prizes[location] = std::move(rewardCallback);
    QuillstoneSDK::ShowRewardedVideoAd(location, AnalyticsManager::CreateEconomyChange(reward));
    if (sendFillEvent) AnalyticsManager::SendAdFillEvent(true, location);
}

void AdsManager::AdOpen() {
    if (SoundManager::exists()) {
        SoundManager::instance()->StopMusic();
        SoundManager::instance()->StopSFXSounds();
    }
    if (IsBattleOnScreen()) GameTimeManager::SetSpeedMultiplier(0);
    _isAdPlaying = true;
    CloudManagerRunner::BugsnagSetContext("AdsManager.AdOpen");
}

void AdsManager::AdClose() {
    CloudManagerRunner::BugsnagSetContext("AdsManager.AdClose");
    ResumeGame();
    PayIfEarned();
}

void AdsManager::AdShowFailed(const Quillstone::AdsError& error) {
    CrashlyticsManager::LogCustom(
        fmt::format("AdManager QSSDKAds AdShowFailed {} {}", error.ErrorCode, error.Description), true, true);
    prizes.Remove(latestPlacement);
    ResumeGame();
    CloudManagerRunner::BugsnagSetContext("AdsManager.AdShowFailed");
}

void AdsManager::ResumeGame() {
    _isAdPlaying = false;
    if (SoundManager::exists()) SoundManager::instance()->PlayMusic();
    // Even if the battle that the video stopped has ended meanwhile.
    GameTimeManager::RecalculateSpeedMultiplier();
}

void AdsManager::AdReward(const std::string& placement) {
    // Taken, so that a repeated signal pays nothing.
    earnedPrizes.push_back(std::exchange(prizes[placement], {}));
    if (!_isAdPlaying) PayIfEarned();
}

void AdsManager::PayIfEarned() {
    for (const Callback& grant : std::exchange(earnedPrizes, {})) {
        if (!grant) continue;
        grant();
        UpdateAdsAnalytics();
        // No kill gives the player back the time that a video took.
        GameStateManager::Instance()->SaveThisFrame();
    }
}

void AdsManager::UpdateAdsAnalytics() {
    const int watched = ++GameLoadingManager::instance()->totalAdsWatched;
    const Ref<AnalyticsManager> analytics = AnalyticsManager::instance();
    for (const int count : kFirstImpressionMilestones) {
        if (watched == count) analytics->SendAdjustEvent(fmt::format("First_{}_ad_impressions", count));
    }
    for (const int count : kRepeatedImpressionMilestones) {
        if (watched % count == 0) analytics->SendAdjustEvent(fmt::format("{}_ad_impressions", count));
    }
}

bool AdsManager::IsOfferwalEnabled() const {
    if (!GameVars::offerwallEnabled.Value()) return false;
    const Mission* unlock = MissionManager::FindMission(GameVars::offerwallUnlockMission.Value());
    return !unlock || unlock->finished();
}

bool AdsManager::IsOfferwallAvailable() const {
    return IsOfferwalEnabled() && QuillstoneSDK::IsOfferwallAvailable();
}

void AdsManager::ShowOfferWall() {
    CloudManagerRunner::BugsnagSetContext("AdsManager.ShowOfferWall");
    QuillstoneSDK::ShowOfferwall("DefaultOfferWall");
}

void AdsManager::StartCheckingForOfferwallResults() {
    RestartPollInterval();
    if (IsOfferwalEnabled()) QuillstoneSDK::GetOfferwallCredits();
}

void AdsManager::RestartPollInterval() {
    creditPoll.Stop();
    if (IsOfferwalEnabled()) creditPoll = StartRoutine(PollCredits());
}

Routine AdsManager::PollCredits() {
    while (true) {
        co_await Seconds(offerwallRefreshTime);
        if (!IsOfferwalEnabled()) co_return;
        QuillstoneSDK::GetOfferwallCredits();
    }
}

void AdsManager::OfferwallOpened() {
    CloudManagerRunner::BugsnagSetContext("AdsManager.OfferwallOpened");
}

void AdsManager::OfferwallAvailable(bool isAvailable) {
    CloudManagerRunner::BugsnagSetContext("AdsManager.OfferwallAvailable");
}

void AdsManager::OfferwallClosed() {
    CloudManagerRunner::BugsnagSetContext("AdsManager.OfferwallClosed");
    offerwallRefreshTime = kExpectantRefreshSeconds;
    RestartPollInterval();
    QuillstoneSDK::GetOfferwallCredits();
}

void AdsManager::OfferwallShowFailed(const Quillstone::AdsError& error) {
    CloudManagerRunner::BugsnagSetContext("AdsManager.OfferwallShowFailed");
    LogOfferwallFailure("show", error);
}

void AdsManager::GetOfferwallCreditsFailed(const Quillstone::AdsError& error) {
    CloudManagerRunner::BugsnagSetContext("AdsManager.GetOfferwallCreditsFailed");
    RestartPollInterval();
    TrackOfferwallFailure(error);
    LogOfferwallFailure("reward", error);
}

void AdsManager::OfferwallAdCredited(const Value& credits) {
    CloudManagerRunner::BugsnagSetContext("AdsManager.OfferwallAdCredited");
    // Until these are over, the network goes on offering the same.
    if (creditsAwaitSave || CloudManagerRunner::instance()->IsCloudSaveUnsettled()) return;
    const int amount = ReadCredits(credits);
    if (amount < 1) return ReportBadCredits({kNoCredits, "Offerwall bad reward received with 0 sugarloafs!"});
    try {
        PayCredits(amount);
    } catch (const std::exception&) {
        ReportBadCredits({kCollectionFailed, "Offerwall reward received but it's collection failed!"});
    }
}

void AdsManager::PayCredits(int amount) {
    const auto reward = std::make_shared<Reward>(RewardType::Sugarlof, ItemIds::kSugarloaf, static_cast<float>(amount));
    const auto economyChange = AnalyticsManager::CreateEconomyChange(reward.get());
    RewardsManager::instance()->CollectReward(*reward);
    SaveAtOnce();
    creditsAwaitSave = true;
    GameStateManager::Instance()->TellOnceSaved({this, [this, amount] {
                                                     creditsAwaitSave = false;
                                                     QuillstoneSDK::ConfirmOfferwallCredits(amount);
                                                 }});
    PopupReferences::instance()->ShowOfferwallRewardsPopup(reward);
    offerwallRefreshTime = kIdleRefreshSeconds;
    QuillstoneSDK::Analytics().TrackAd(Quillstone::AdEvent::WasRewarded, Quillstone::AdType::Offerwall, "", "",
                                       economyChange);
}
