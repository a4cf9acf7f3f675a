#pragma once

#include "core/singletons/LoomSingleton.h"
#include "publisher_sdk/AdNetwork.h"

class Reward;

// The one way to a rewarded video and to the offerwall. It silences the game and freezes the battle while a video
// plays, and pays what the offerwall has credited as premium currency.
class AdsManager : public LoomSingleton<AdsManager> {
public:
    // What the offerwall reports when the fault is ours.
    static constexpr int kCollectionFailed = 999001;
    static constexpr int kNoCredits = 999002;

    bool IsAdAvailable() const;
    bool IsAdPlaying() const { return _isAdPlaying; }
    bool AreAdsUnlocked() const;
    // Does nothing while no video is available. The callback runs once if the video pays out, and grants the reward
    // itself: `reward` may be null, and is only reported. That may be long after the video has closed, so the callback
    // pays whatever has become of the screen that showed it. `location` names the placement.
    void ShowAd(const Reward* reward, std::string_view location, Callback rewardCallback, bool sendFillEvent = true);
    // Pays for a video that has run to its end and is still on the screen. Otherwise it pays as it closes.
    void PayIfEarned();

    bool IsOfferwalEnabled() const;
    bool IsOfferwallAvailable() const;
    void ShowOfferWall();
    // Asks for credits now and then at intervals, for as long as the offerwall is enabled.
    void StartCheckingForOfferwallResults();

    bool ResetBehaviour() override;

private:
    static constexpr float kIdleRefreshSeconds = 900;
    static constexpr float kExpectantRefreshSeconds = 300;

    void OnCreate() override;
    template <class Visit>
    void ForEachHandler(Visit visit);

    void AdOpen();
    void AdClose();
    void AdAvailabilityChange(bool available) {}
    void AdReward(const std::string& placement);
    void AdShowFailed(const Quillstone::AdsError& error);
    void ResumeGame();
    static void UpdateAdsAnalytics();

    void OfferwallOpened();
    void OfferwallClosed();
    void OfferwallAvailable(bool isAvailable);
    void OfferwallShowFailed(const Quillstone::AdsError& error);
    void GetOfferwallCreditsFailed(const Quillstone::AdsError& error);
    void OfferwallAdCredited(const Value& credits);
    void PayCredits(int amount);
    void RestartPollInterval();
    Routine PollCredits();

    bool _isAdPlaying = false;
    bool creditsAwaitSave = false;
    std::string latestPlacement;
    // By placement: what its latest video pays.
    OrderedMap<std::string, Callback> prizes;
    // Those that wait for a video to close.
    List<Callback> earnedPrizes;
    RoutineHandle creditPoll;
    float offerwallRefreshTime = kIdleRefreshSeconds;
};
