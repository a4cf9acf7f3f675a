#pragma once

#include "core/singletons/LoomSingleton.h"

class Sprite;

ENUM(NewEventStartedType, CRUX, TOB, TOD, StartRaid, DonationsLeaderboard, RaidLeaderboard);

// Tells the player once of each tournament, tower, raid and guild contest that has begun. The announcements go through
// the popup queue, and each feature's own save remembers that its run was announced.
class NewEventsPopupManager : public LoomSingleton<NewEventsPopupManager> {
public:
    struct PopupSprite {
        FIELDS(type, spriteImg)

        NewEventStartedType type = NewEventStartedType::CRUX;
        const Sprite* spriteImg = nullptr;
    };

    void ShowPopup(NewEventStartedType kind);
    static std::string GetTitle(NewEventStartedType kind);
    static std::string GetDescription(NewEventStartedType kind);
    const Sprite* GetSprite(NewEventStartedType kind) const;
    static void TakeMeThereAction(NewEventStartedType kind);

    FIELDS(popupTemplate, popupSprite)

    // Raised by a feature that may have something new. Either tower stands for both.
    Event<NewEventStartedType> EventStarted;

private:
    void OnStart() override;
    void OnDisable() override;

    void PreparePopup(NewEventStartedType kind);
    void RequestRaidsUpdate() { PreparePopup(NewEventStartedType::StartRaid); }
    Routine AddRaidDataChangedEvent();

    Routine CheckForCRUXEvent();
    Routine CheckForTowersEvent();
    Routine CheckForRaidEvent();
    Routine CheckForDonationsLeaderboardEvent();
    Routine CheckForRaidLeaderboardEvent();
    // What findRun gives has EventPopupShowed and its setter, or is null when there is nothing to announce.
    template <class FindRun>
    Routine AnnounceOnce(NewEventStartedType kind, FindRun findRun);

    Ref<GameObject> popupTemplate;
    List<PopupSprite> popupSprite;
    // The kinds that wait in the popup queue.
    OrderedSet<NewEventStartedType> pendingDictionary;
};
