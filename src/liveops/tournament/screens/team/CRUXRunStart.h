#pragma once

#include "liveops/tournament/CruxPurchases.h"
#include "liveops/tournament/screens/CRUXSubMeniu.h"

class Button;
class HeroData;
class Label;

struct ChooseHeroesData {
    int numberOfHeroes = 0;
    int minStars = 0;
};

// The base of a page on which a team is picked. It shows what the next run will cost, and starts it: it joins the
// tournament if need be, takes the price and opens the league's battle.
class CRUXRunStart : public CRUXSubMeniu {
public:
    // Slides in over that page.
    void OpenForLeague(CRUXSubMeniu& from, int tier);
    void SetMenuData(ChooseHeroesData data);
    // Puts the hero into the current slot, or takes them out of theirs.
    virtual void SelectedHero(HeroData& hero) = 0;
    // Refused while a run is being started.
    void Deselect(int slot);
    bool CanMissionStart() const;

    void OnStartButtonPressed();
    void OnShowInfo();
    void OnShowTicketTooltip();

    DERIVED_FIELDS(CRUXSubMeniu, currency, freeParentRef, nextParentRef, nextFreeTextRef, startButton)

protected:
    void OnDisable() override;
    // Lists the heroes and empties the slots.
    virtual void ShowContent() = 0;
    virtual void ChangeCurrentSlot(int slot) = 0;
    virtual void ClearSlot(int slot) = 0;
    // By slot; "" for an empty one.
    virtual const List<std::string>& Team() const = 0;
    void RefreshStartButton();

    ChooseHeroesData leagueData;

private:
    void RefillLastTeam();
    Routine RefreshFreeStatus();
    void OfferPremiumRun();
    void BuyPremiumRun();
    Routine JoinTournamentAndLaunchCrux(RushType price);
    // False when the player is not in, and knows it.
    Task<bool> Join();
    void Launch(RushType price);
    void SetStarting(bool starting);

    Ref<Label> currency, nextFreeTextRef;
    Ref<GameObject> freeParentRef, nextParentRef;
    Ref<Button> startButton;
    bool startingCrux = false;
    RoutineHandle freeStatusRoutine;
};
