#pragma once

#include "liveops/offers/interstitials/InterstitialModel.h"
#include "online/content/ContentRecords.h"
#include "online/content/ScheduleContentAbstractManager.h"

// The promotions that the server has scheduled. Whenever the map comes up, it may queue the most urgent one that is
// due.
class InterstitialManager : public ScheduleContentAbstractManager<InterstitialManager, GvOnline::Interstitial,
                                                                  InterstitialModel, InterstitialSave> {
public:
    static constexpr float hoursBetweenInterstitials = 1;

    // Does nothing while one is on its way.
    void ShowInterstitial();
    static void ShowPopup(const InterstitialModel& model);

private:
    ScheduleType scheduleType() const override { return ScheduleType::Interstitial; }
    ContentKeysEnum contentKey() const override { return ContentKeysEnum::Interstitials; }
    ContentSaveMaps* diskSaves() const override;
    std::shared_ptr<InterstitialModel> CreateContentModel(const GvOnline::Interstitial& record) override;

    Routine QueueWhenMapShows();
    bool IsReady() const;
    // Null when none is.
    std::shared_ptr<InterstitialModel> FindDue() const;
    void Present(InterstitialModel& model);

    bool isOnItsWay = false;
};
