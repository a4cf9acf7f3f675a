#pragma once

#include "liveops/tournament/screens/CRUXSubMeniu.h"
#include "online/session/TournamentRecords.h"

class ButtonWrapper;
class CruxTimeLeft;
class Image;
class Label;

// One league to choose: whether it is open, the stars that it asks for, and its first prize.
class LeagueElement : public Component {
public:
    void SetLeagueElementUiData(const GvOnline::TournamentRewardsContainer& container,
                                Delegate<void(LeagueElement&)> onPressed);
    void SetSelectedState(bool selected) { selectedFrame->SetActive(selected); }
    void OnLeagueElementPressed() { onLeaguePressed(*this); }
    void OnSeeAllRewards();

    int LeagueTier() const { return leagueTier; }
    bool IsUnlocked() const { return isUnlocked; }

    FIELDS(locked, leagueNumber, unavailableBackground, availableBackground, emptyStarsInRequirements,
           fullStarsInRequirements, rewardIconRef, selectedFrame, rewardsButtonBackgroundRef, rewardsButtonLocked,
           rewardsButtonAvailable)

private:
    void SetUnlockedState(bool unlocked);

    Ref<GameObject> locked, unavailableBackground, availableBackground, selectedFrame, rewardIconRef;
    Ref<Label> leagueNumber;
    List<Ref<GameObject>> emptyStarsInRequirements, fullStarsInRequirements;
    Ref<Image> rewardsButtonBackgroundRef;
    Color rewardsButtonLocked, rewardsButtonAvailable;

    Delegate<void(LeagueElement&)> onLeaguePressed;
    int leagueTier = 0;
    bool isUnlocked = true;
};

// Where a player who has not joined picks a league.
class CRUXSelectLeagueMenu : public CRUXSubMeniu {
public:
    // False, with nothing changed, unless there is a container for each entry.
    bool SetMenuData(List<GvOnline::TournamentRewardsContainer> rewards, DateTime expireTime);
    // Null when none is.
    LeagueElement* GetElementForHighestUnlockedLeague() const;
    void ShowHowGameWorks();
    void OnCloseButtonPressed() override;

    DERIVED_FIELDS(CRUXSubMeniu, leagueTimer, leagueElementsRefs, selectTeamRef, noLeagueText)

    Ref<ButtonWrapper> selectTeamRef;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnLeagueEntryPressed(LeagueElement& entry);
    void OnSelectTeam();

    Ref<CruxTimeLeft> leagueTimer;
    List<Ref<LeagueElement>> leagueElementsRefs;
    // Says why there is no way on.
    Ref<GameObject> noLeagueText;
};
