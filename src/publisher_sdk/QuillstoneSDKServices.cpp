#include "publisher_sdk/LocalRecord.h"
#include "publisher_sdk/QuillstoneSDK.h"

void QuillstoneSDK::SetAdNetwork(std::unique_ptr<Quillstone::AdNetwork> network) {
    QuillstoneSDK& sdk = Instance();
    sdk.adNetwork = std::move(network);
    if (!sdk.ads.videoRewarded.Contains(&TrackVideoReward)) sdk.ads.videoRewarded.Add(&TrackVideoReward);
}

void QuillstoneSDK::ValidateIntegration() {
    LocalRecord::Write("ads", "integration", Value::Map({{"network_present", Instance().adNetwork != nullptr}}));
}

bool QuillstoneSDK::RewardedAdReady() {
    return Instance().adNetwork && Instance().adNetwork->IsVideoReady();
}

void QuillstoneSDK::ShowRewardedVideoAd(std::string_view placement, Quillstone::IAnalytics::Change economyChange) {
    if (!RewardedAdReady()) return Ads().videoShowFailed({.Description = "no video is ready"});
    Instance().videoEconomyChange = std::move(economyChange);
    Instance().adNetwork->ShowVideo(placement);
}

void QuillstoneSDK::TrackVideoReward(const std::string& placement) {
    Analytics().TrackAd(Quillstone::AdEvent::WasRewarded, Quillstone::AdType::RewardedVideo, placement, "",
                        std::exchange(Instance().videoEconomyChange, {}));
}

bool QuillstoneSDK::IsOfferwallAvailable() {
    return Instance().adNetwork && Instance().adNetwork->IsOfferwallReady();
}

void QuillstoneSDK::ShowOfferwall(std::string_view placement) {
    if (!IsOfferwallAvailable()) return Ads().offerwallShowFailed({.Description = "the offerwall is not ready"});
    Instance().adNetwork->ShowOfferwall(placement);
}

void QuillstoneSDK::GetOfferwallCredits() {
    if (Instance().adNetwork) Instance().adNetwork->RequestOfferwallCredits();
}

void QuillstoneSDK::ConfirmOfferwallCredits(int credits) {
    if (Instance().adNetwork) Instance().adNetwork->TakeOfferwallCredits(credits);
}

void QuillstoneSDK::ScheduleLocalNotification(std::string_view title, std::string_view message, int64_t delaySeconds) {
    const QuillstoneSDK& sdk = Instance();
    LocalRecord::Write("notifications", "schedule",
                       Value::Map({{"title", title},
                                   {"message", message},
                                   {"delay", delaySeconds},
                                   {"icon", sdk.notificationIcon},
                                   {"sound", sdk.notificationSound}}));
    if (sdk.device) sdk.device->ScheduleNotification({std::string(title), std::string(message), delaySeconds});
}

void QuillstoneSDK::CancelAllLocalNotifications() {
    LocalRecord::Write("notifications", "cancel_all");
    if (Instance().device) Instance().device->CancelAllNotifications();
}

void QuillstoneSDK::OpenStoreLink(std::string_view link) {
    if (Instance().device) Instance().device->OpenStoreLink(link);
}
