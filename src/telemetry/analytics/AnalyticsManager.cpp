/*
 * Starts the manager and sends milestones, start-up events and the rating event. OnCreate connects
 * the SDK for the surviving instance only, then renews the summon subscription from whichever copy
 * was created. Milestones do not use event records: TrackProgress hands them to the SDK and
 * SendAdjustEvent to the attribution client. The prompt methods note their outcome in the
 * manager's saved fields.
 */
#include "telemetry/analytics/AnalyticsManager.h"

#include "core/events/GlobalCallbacks.h"
#include "core/time/TimerUtility.h"
#include "missions/model/MissionManager.h"
#include "publisher_sdk/AttributionClient.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "state/tuning/GameVars.h"
#include "telemetry/analytics/AnalyticsEvents.h"
#include "telemetry/analytics/AnalyticsNames.h"
#include "telemetry/prompts/IOSAppTrackingAuthController.h"

REGISTER_COMPONENT(AnalyticsManager)

namespace {

constexpr std::string_view kMilestoneVersion = "4";

// SendFTUETaskStep is the one caller that passes a level; the others send 0.
void TrackProgress(std::string_view type, std::string_view name, int level = 0) {
    Harmlessly([&] { QuillstoneSDK::Analytics().TrackMilestone(type, name, kMilestoneVersion, level); });
}

}  // namespace

void AnalyticsManager::OnCreate() {
    LoomSingleton::OnCreate();
    // A second copy must neither connect the SDK again nor be kept across scenes.
    if (instance() == this) {
        InitTrackingSDK();
        gameObject().KeepAcrossScenes();
    }
    // A restart drops every subscription. The copy in the reloaded scene renews this one for the survivor.
    GlobalCallbacks::OnChestSummoned.Unregister(&OnItemsSummonedCB);
    // The old subscription is taken off first, so that a summon is not reported twice.
    GlobalCallbacks::OnChestSummoned.Register(&OnItemsSummonedCB);
}

void AnalyticsManager::InitTrackingSDK() {
    Harmlessly([this] {
        // The player id is read only when registration is complete, and _userID stays empty until
        // then.
        QuillstoneSDK::OnDeviceRegistrationComplete().OnCompleted(
            {this, [this] { _userID = QuillstoneSDK::PlayerId(); }});
        playerStateStore = &QuillstoneSDK::States().GetState("player");
        statsStateStore = &QuillstoneSDK::States().GetState("stats");
    });
}

void AnalyticsManager::SendAdjustEvent(std::string_view eventName) {
    const std::string_view token = AnalyticsNames::MilestoneToken(eventName);
    if (!token.empty()) Harmlessly([&] { AttributionClient::TrackEvent(token); });
}

void AnalyticsManager::SendLegalScreenShownEvent() {
    TrackProgress("FirstLaunch", "legal_screen_shown");
}

void AnalyticsManager::SendLegalAcceptTapToContinueConsentEvent() {
    TrackProgress("FirstLaunch", "legal_consent");
}

void AnalyticsManager::SendTutorialStep(std::string_view ftueType, std::string_view step) {
    TrackProgress(ftueType, step);
}

void AnalyticsManager::SendTutorialHardModeStep(std::string_view type, std::string_view step) {
    TrackProgress(type, step);
}

void AnalyticsManager::SendFTUETaskStep(int step, std::string_view stepName) {
    TrackProgress("ftue_task", stepName, step);
}

void AnalyticsManager::SendLeanplumStartedEvent(bool _success) {
    AnalyticsEvents::LeanplumSessionStartedEvent event;
    event.success = _success;
    event.Send();
}

void AnalyticsManager::SendCloudFlowEvent(std::string_view cloudFlowMessage) {
    AnalyticsEvents::CloudFlowEvent event;
    event.cloud_flow_message = cloudFlowMessage;
    event.Send();
}

void AnalyticsManager::CheckForRateGamePrompt() {
    if (rateGamePromptShown) return;
    const Mission* mission = MissionManager::FindMission(GameVars::rateGameMissionId.Value());
    if (!mission) return;
    // One of the three is enough: the level is reached, the mission is finished, or the prestige
    // count is 2 or more. A count of 1 does not qualify by itself.
    const bool earned = mission->currentLevel() >= GameVars::rateGameMissionLevel.Value() || mission->finished() ||
                        mission->prestigeCount() > 1;
    if (!earned) return;
    SendRateGameEvent(*mission);
    // Set once the event has been handed over. Send does not report a failure, so a lost event is
    // not tried again.
    rateGamePromptShown = true;
}

void AnalyticsManager::SendRateGameEvent(const Mission& mission) {
    AnalyticsEvents::RateGame event;
    event.mission_id = mission.missionId();
    event.Send();
}

void AnalyticsManager::CheckForIDFAPopup() {
    // The system is asked only while no decision exists, so a player who has answered is left
    // alone.
    if (IOSAppTrackingAuthController::CurrentStatus() == AuthorizationStatus::AuthorizationStatusNotDetermined)
        IOSAppTrackingAuthController::RequestTrackingAuthorization();
}

void AnalyticsManager::TrackingPopupRejected() {
    ++trackingPopupShownNbTimes;
    trackingPopupLastShown = TimerUtility::CurrentTime();
}
