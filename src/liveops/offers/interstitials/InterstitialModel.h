#pragma once

#include "liveops/offers/ResetMoment.h"
#include "online/content/ContentModel.h"
#include "online/content/ServerString.h"
#include "state/save/ContentSave.h"

namespace GvOnline {
struct Interstitial;
}

// How often one run of a promotion has been shown.
struct InterstitialSave : StoredContentSave<InterstitialSave> {
    DERIVED_FIELDS(ContentSave, numberOfShows, _refreshDate, _lastTimeWasSeen)

    int numberOfShows = 0;
    // It is not shown again before this.
    int64_t _refreshDate = ResetMoment::kNever;
    int64_t _lastTimeWasSeen = ResetMoment::kNever;
};

// One promotion: a picture, some lines, and where its button leads. A text that the server leaves out is empty.
class InterstitialModel : public ContentModel<InterstitialSave> {
public:
    explicit InterstitialModel(const GvOnline::Interstitial& record);

    // Once a day and so often in a run, when its picture has come and its mission is unlocked.
    bool CheckIfCanSeeInterstitital() const;
    // Counts only with the server's time.
    void InterstitialWasSeen();
    Routine PreloadAndCacheResources() override;

    std::string Title, Description, EventName, TextCTA, TextItem1, TextItem2, TextItem3;
    int NumberOfShows;
    std::string ConditionMission;
    // Segments separated by '|'.
    std::string Target;
    // The lowest comes first.
    int UIPriority;
    // Null until it is loaded, and when it cannot be.
    const Sprite* PopupSprite() const { return loadedSprite->value_or(nullptr); }
    // Whether it has been loaded, or found missing.
    bool IsPictureSettled() const { return loadedSprite->has_value(); }

private:
    ServerSprite popupServerSprite;
    // Shared with the download, which may outlive the model.
    std::shared_ptr<std::optional<const Sprite*>> loadedSprite = std::make_shared<std::optional<const Sprite*>>();
};
