/*
 * Lets a player choose a league and carries the choice to hero selection. SetMenuData fills one
 * entry per league in order of tier and normally picks the highest unlocked one by itself; a tap
 * on an entry takes the same path. That path stores the tier in the hub and arms the team button,
 * which then opens the hero screen for the stored tier. Locked entries answer with a tooltip and
 * leave the choice alone.
 */
#include "liveops/tournament/screens/CRUXSelectLeagueMenu.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/tournament/CruxTier.h"
#include "liveops/tournament/screens/CRUXMenu.h"
#include "liveops/tournament/screens/CRUXSeeAllRewardsMenu.h"
#include "liveops/tournament/screens/CruxTimeLeft.h"
#include "liveops/tournament/screens/team/CRUXHeroSelectionScreen.h"
#include "missions/screens/RewardIconList.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(LeagueElement)
REGISTER_ACTIONS(LeagueElement, OnLeagueElementPressed, OnSeeAllRewards)
REGISTER_COMPONENT(CRUXSelectLeagueMenu)
REGISTER_ACTIONS(CRUXSelectLeagueMenu, ShowHowGameWorks)

void LeagueElement::SetLeagueElementUiData(const GvOnline::TournamentRewardsContainer& container,
                                           Delegate<void(LeagueElement&)> onPressed) {
    // Stored first, because SetUnlockedState prints this tier in the league's name.
    leagueTier = container.tier;
    onLeaguePressed = std::move(onPressed);
    SetUnlockedState(CruxTier::IsTierUnlocked(leagueTier));
    SetSelectedState(false);

    const int main = container.rewards.FindIndex(IsMainPrize);
    // FindIndex gives a negative index if there is no main prize, and the icon then gets a null
    // reward.
    ShowRewardIfAny(*rewardIconRef, main < 0 ? nullptr : CruxManager::GetFormatedReward(container.rewards[main]));
    // Full and empty stars are paired by index, and one of each pair shows: with five pairs and a
    // minimum of three, 0 to 2 are full and 3 and 4 empty. The empty list must be at least as long
    // as the full one.
    for (int star = 0; star < fullStarsInRequirements.count(); ++star) {
        const bool required = star < CruxTier::MinStars(leagueTier);
        fullStarsInRequirements[star]->SetActive(required);
        emptyStarsInRequirements[star]->SetActive(!required);
    }
}

void LeagueElement::SetUnlockedState(bool unlocked) {
    isUnlocked = unlocked;
    locked->SetActive(!unlocked);
    unavailableBackground->SetActive(!unlocked);
    availableBackground->SetActive(unlocked);
    leagueNumber->gameObject().SetActive(unlocked);
    leagueNumber->SetText(Locale::GetString("String_league_number", leagueTier));
    rewardsButtonBackgroundRef->SetColor(unlocked ? rewardsButtonAvailable : rewardsButtonLocked);
}

void LeagueElement::OnSeeAllRewards() {
    CRUXMenu& hub = *CRUXMenu::instance();
    hub.seeAllRewardsMenu->SetLeague(leagueTier);
    hub.seeAllRewardsMenu->ShowFromRight(hub.selectLeagueMenu, true, AnimationTypes::RectTransform);
}

void CRUXSelectLeagueMenu::OnEnable() {
    CRUXSubMeniu::OnEnable();
    FTUEManager::instance()->CruxSelectLeagueMenuOpen();
}

void CRUXSelectLeagueMenu::OnDisable() {
    CRUXSubMeniu::OnDisable();
    // The manager may already be gone when the scene is torn down.
    if (FTUEManager::exists()) FTUEManager::instance()->CruxFTUEHide();
}

bool CRUXSelectLeagueMenu::SetMenuData(List<GvOnline::TournamentRewardsContainer> rewards, DateTime expireTime) {
    if (rewards.count() != leagueElementsRefs.count()) return false;
    // Entries are matched by position, so this puts the lowest tier first.
    // GetElementForHighestUnlockedLeague relies on that order.
    rewards.Sort([](const auto& a, const auto& b) { return a.tier < b.tier; });
    for (int i = 0; i < rewards.count(); ++i)
        leagueElementsRefs[i]->SetLeagueElementUiData(rewards[i], {this, &CRUXSelectLeagueMenu::OnLeagueEntryPressed});

    LeagueElement* highest = GetElementForHighestUnlockedLeague();
    // At this tutorial step, with no tier of 1 or above chosen yet, nothing is picked for the
    // player, and the team button stays without an action until they tap an unlocked league.
    const bool tutorialLetsPlayerPick =
        FTUEManager::instance()->StepOf(FtueType::CruxTutorial) == FTUE_Step::cruxSelectLeague &&
        CRUXMenu::instance()->selectedTier < 1;
    noLeagueText->SetActive(!highest);
    // Cleared before the pick below, which sets it again; the other way round the button would
    // lose its action.
    selectTeamRef->SetActionCallback(nullptr);
    if (highest && !tutorialLetsPlayerPick) OnLeagueEntryPressed(*highest);
    leagueTimer->TrackExpireTime(expireTime);
    return true;
}

LeagueElement* CRUXSelectLeagueMenu::GetElementForHighestUnlockedLeague() const {
    LeagueElement* highest = nullptr;
    for (LeagueElement* entry : leagueElementsRefs) {
        // No break here: the entries ascend by tier, so the last unlocked one is the highest.
        if (entry->IsUnlocked()) highest = entry;
    }
    return highest;
}

void CRUXSelectLeagueMenu::OnLeagueEntryPressed(LeagueElement& entry) {
    if (!entry.IsUnlocked()) {
        const std::string reason =
            Locale::GetString("String_crux_youNeedHeroes", CruxTier::MinStars(entry.LeagueTier()));
        return TooltipManager::gameplayInstance()->ShowTooltip(reason, "", entry.transform().position());
    }
    for (LeagueElement* each : leagueElementsRefs) each->SetSelectedState(each == &entry);
    CRUXMenu::instance()->selectedTier = entry.LeagueTier();
    selectTeamRef->SetActionCallback({this, &CRUXSelectLeagueMenu::OnSelectTeam});
    FTUEManager::instance()->CruxFTUESelectLeague();
}

void CRUXSelectLeagueMenu::OnSelectTeam() {
    const CRUXMenu& hub = *CRUXMenu::instance();
    if (hub.selectedTier < 0) return;
    hub.chooseHeroesMenu->OpenForLeague(*this, hub.selectedTier);
    AnalyticsManager::instance()->SendCRUXSelectLeagueEvent(hub.selectedTier);
}

void CRUXSelectLeagueMenu::ShowHowGameWorks() {
    CRUXMenu::ShowHowToPlay(CRUXMenu::instance()->HowToPlay());
}

void CRUXSelectLeagueMenu::OnCloseButtonPressed() {
    CRUXMenu::instance()->CloseMenu();
}
