/*
 * Sorts the whole roster into eligible, resting and left-out heroes and shows a card for each.
 * ShowContent retires the current cards to a pool, SetHeroList judges each hero through
 * GetHeroStatus and draws cards from the pool through TakeCard, and a routine then refits the list
 * and scrolls it. listedCards holds the cards of the current listing, heroItems those of them
 * wired for taps, and spareCards those waiting for reuse. A new listing starts without ticks, so
 * RefreshHeroes has to follow it when a squad is already chosen.
 */
#include "heroes/screens/picker/HeroSelectionHeroesList.h"

#include "core/enums/GameMode.h"
#include "core/locale/Locale.h"
#include "core/util/CommonUtils.h"
#include "engine/base/Strings.h"
#include "engine/ui/layout/SizeFitter.h"
#include "engine/ui/widgets/Dropdown.h"
#include "engine/ui/widgets/ScrollView.h"
#include "guilds/GuildsRaidsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroOrder.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/roster/SquadData.h"
#include "heroes/screens/picker/HeroChooseItem.h"
#include "tutorial/FTUEManager.h"

REGISTER_COMPONENT(HeroSelectionHeroesList)

HeroSelectionHeroesList::Requirements::Requirements(const List<std::string>& entryRequirements) {
    // Each entry goes to one kind, and the test for a hero comes first. The entries H_Ann, Mage
    // and NO_Tank give the hero id H_Ann, the tag Mage and the forbidden tag Tank. Only the first
    // NO_ entry is kept.
    for (const std::string& requirement : entryRequirements) {
        if (NamesHero(requirement)) {
            heroIds.push_back(requirement);
        } else if (requirement.find("NO_") == std::string::npos) {
            tags.push_back(requirement);
        } else if (forbiddenTag.empty()) {
            forbiddenTag = Strings::Split(requirement, "_")[1];
        }
    }
}

// The order of the tests sets the rules. A named hero passes before any tag is looked at, even the
// forbidden one. If the requirements name heroes but no tags, everyone else is left out. If they
// hold both, as in H_Ann and Mage, Ann passes by name and others must pass by tag.
auto HeroSelectionHeroesList::GetHeroStatus(HeroData& hero, bool lockedHeroesNotEligible,
                                            const Requirements& requirements, GameMode missionGameMode) -> HeroStatus {
    if (lockedHeroesNotEligible && !hero.IsHeroUnlocked(true)) return HeroStatus::NotEligible;
    if (requirements.heroIds.Contains(hero.id())) return HeroStatus::Eligible;
    if (requirements.tags.empty() && !requirements.heroIds.empty()) return HeroStatus::NotEligible;
    // In a raid a super hero is excused from the required tags, but the forbidden tag still
    // applies.
    const bool needsTags = missionGameMode != GameMode::Raid || !hero.isSuperHero();
    if (needsTags && !CommonUtils::CheckTags(requirements.tags, hero.Tags())) return HeroStatus::NotEligible;
    const bool forbidden =
        !requirements.forbiddenTag.empty() && CommonUtils::CheckTags(requirements.forbiddenTag, hero.Tags());
    return forbidden ? HeroStatus::NotEligible : HeroStatus::Eligible;
}

void HeroSelectionHeroesList::OnCreate() {
    List<DropdownOption> options{{Locale::GetString("String_all_squads")}};
    for (const SquadEntry& squad : HeroesManager::instance()->squadData->entries) {
        // Skipped before either list grows, so the two stay in step: option 0 shows all squads,
        // and option 3 stands for squadsForDropdown[2].
        if (CommonUtils::IsHeroClassString(squad.tagName)) continue;
        squadsForDropdown.push_back(squad.tagName);
        const std::string key = "String_Squad_" + squad.tagName;
        // A squad without a translated name is listed under its raw tag.
        options.push_back({Locale::GetString(Locale::StringExists(key) ? key : squad.tagName), squad.icon});
    }
    squadDropdown->SetOptions(std::move(options));
    squadDropdown->valueChanged.Add(this, &HeroSelectionHeroesList::OnSquadChosen);
}

void HeroSelectionHeroesList::OnDisable() {
    // The members are emptied before any card is destroyed, so neither list keeps a dead card.
    // heroItems refers to the same cards and has to be cleared as well.
    spareCards.Append(std::exchange(listedCards, {}));
    for (const Ref<HeroChooseItem>& card : std::exchange(spareCards, {})) {
        if (card) Destroy(card->gameObject());
    }
    heroItems.clear();
}

void HeroSelectionHeroesList::ShowContent(const List<std::string>& entryRequirements, int minStars,
                                          bool heroesInMissionsLocked, bool lockedHeroesNotEligible,
                                          GameMode missionGameMode) {
    // Every listing starts unfiltered. The value is set silently so that the filter doesn't run
    // over the outgoing cards.
    squadDropdown->SetValueSilently(0);
    // A filter would hide the cards that the tutorial points at.
    squadDropdown->SetInteractable(FTUEManager::instance()->StepOf(FtueType::HeroSummonTutorial) >=
                                   FTUE_Step::endSummonTutorial);
    // Hidden before they are pooled, because a spare card that no hero takes stays in its section.
    for (HeroChooseItem* card : listedCards) card->gameObject().SetActive(false);
    spareCards.Append(std::exchange(listedCards, {}));
    SetHeroList(entryRequirements, minStars, heroesInMissionsLocked, lockedHeroesNotEligible, missionGameMode);
    StartRoutine(FitAndScrollToTop());
}

void HeroSelectionHeroesList::SetHeroList(const List<std::string>& entryRequirements, int minStars,
                                          bool heroesInMissionsLocked, bool lockedHeroesNotEligible,
                                          GameMode missionGameMode) {
    const Requirements requirements(entryRequirements);
    List<HeroData*> heroes;
    for (const auto& [id, hero] : HeroesManager::heroRoster()) heroes.push_back(hero.get());
    CommonUtils::SortHeroCollectionDescending(heroes, heroesInMissionsLocked, minStars);
    // Moves the heroes named by the requirements to the front. The partition is stable, so both
    // groups keep the order of the sort above.
    std::ranges::stable_partition(heroes, [&](HeroData* hero) { return requirements.heroIds.Contains(hero->id()); });

    heroItems.clear();
    numberOfEligibleHeroes = 0;
    bool anyResting = false;
    bool anyLeftOut = false;
    for (HeroData* hero : heroes) {
        const bool eligible =
            GetHeroStatus(*hero, lockedHeroesNotEligible, requirements, missionGameMode) == HeroStatus::Eligible;
        // Rest counts only in a raid and only for a hero who is not on a mission. One who is away
        // gets the lock of that mission instead.
        const bool resting = heroesInMissionsLocked && hero->attachedToMission().empty() &&
                             missionGameMode == GameMode::Raid &&
                             GuildsRaidsManager::instance()->IsHeroInCooldown(hero->id());
        anyResting |= eligible && resting;
        anyLeftOut |= !eligible;
        if (resting) {
            // A resting hero who doesn't meet the requirements goes to the left-out section, but
            // still shows the cooldown.
            AddResting(eligible ? *heroCooldownContent : *notEligibleContent, *hero, missionGameMode);
        } else if (eligible) {
            AddEligible(*hero, minStars, heroesInMissionsLocked, missionGameMode);
        } else {
            AddNotEligible(*hero, missionGameMode);
        }
    }
    // Resting heroes are not in this count. If three heroes qualify and all three rest, the text
    // appears together with the cooldown section.
    noEligibleText->SetActive(numberOfEligibleHeroes == 0);
    heroCooldownTitle->SetActive(anyResting);
    eligibleTitle->SetActive(anyResting);
    heroCooldownContent->SetActive(anyResting);
    notEligibleTitle->SetActive(anyLeftOut);
}

HeroChooseItem& HeroSelectionHeroesList::TakeCard(GameObject& section, HeroData& hero, GameMode mode) {
    // A spare card is reused only within its own section, because resting heroes have a different
    // template and cards are not moved between parents.
    const int spare =
        spareCards.FindIndex([&](HeroChooseItem* card) { return card->gameObject().parent() == &section; });
    const GameObject& original = &section == heroCooldownContent ? *restingCardTemplate : *cardTemplate;
    listedCards.push_back(spare >= 0 ? spareCards[spare]
                                     : Instantiate(original, &section)->GetComponent<HeroChooseItem>());
    if (spare >= 0) spareCards.RemoveAt(spare);

    // The new card is already in listedCards, so numbers start at 1 in each section, and the third
    // card there becomes HeroCard_3.
    const auto number = std::ranges::count_if(
        listedCards, [&](HeroChooseItem* each) { return each->gameObject().parent() == &section; });
    HeroChooseItem& card = *listedCards.back();
    card.gameObject().SetName(fmt::format("HeroCard_{}", number));
    // Moved to the end because a reused card still sits where the last listing left it, and the
    // section must follow the new order.
    card.gameObject().SetSiblingIndex(section.childCount() - 1);
    card.gameObject().SetActive(true);
    card.SetData(hero, mode == GameMode::Raid, false);
    // A reused card may carry the lock, the tick or the live button of an earlier hero. All three
    // are reset here, and the callers add back what applies.
    card.Unlock();
    card.SelectHero(false);
    card.button->SetInteractable(false);
    if (mode == GameMode::Crux) card.DisableShowInventory();
    return card;
}

// Call it after TakeCard, which switches the button off.
void HeroSelectionHeroesList::MakeTappable(HeroChooseItem& card, HeroData& hero) {
    card.SetButton(hero, false);
    card.button->SetInteractable(true);
    heroItems.push_back(&card);
}

void HeroSelectionHeroesList::AddEligible(HeroData& hero, int minStars, bool heroesInMissionsLocked, GameMode mode) {
    ++numberOfEligibleHeroes;
    HeroChooseItem& card = TakeCard(*eligibleContent, hero, mode);
    MakeTappable(card, hero);
    // The first reason that applies is the one shown. A hero with 3 stars who is away on a mission
    // that needs 5 gets the star lock. Locked cards still count as eligible.
    if (!hero.IsHeroUnlocked(true)) return card.Lock("");
    if (hero.stars() < minStars) return card.LockBecauseOfStars(minStars);
    if (heroesInMissionsLocked && !hero.attachedToMission().empty()) card.Lock(hero.attachedToMission());
}

void HeroSelectionHeroesList::AddResting(GameObject& section, HeroData& hero, GameMode mode) {
    HeroChooseItem& card = TakeCard(section, hero, mode);
    MakeTappable(card, hero);
    card.LockRaidCooldown(GuildsRaidsManager::instance()->GetHeroCooldownTime(hero.id()));
}

void HeroSelectionHeroesList::AddNotEligible(HeroData& hero, GameMode mode) {
    // The card never enters heroItems and its button stays off, so it can't be picked or ticked.
    TakeCard(*notEligibleContent, hero, mode).Lock(hero.attachedToMission());
}

void HeroSelectionHeroesList::RefreshHeroes(const List<std::string>& heroesInMission) {
    for (HeroChooseItem* card : heroItems) card->SelectHero(heroesInMission.Contains(card->data->id()));
}

void HeroSelectionHeroesList::OnSquadChosen(int option) {
    // Option 0 gives index -1, which the list doesn't have, so it falls through to showing all
    // squads. Option 2 gives squadsForDropdown[1].
    ShowHeroesSquads(squadsForDropdown.HasIndex(option - 1) ? squadsForDropdown[option - 1] : "");
}

void HeroSelectionHeroesList::ShowHeroesSquads(std::string_view squad) {
    // Only visibility changes, so locks and ticks survive a change of filter.
    for (HeroChooseItem* card : listedCards)
        card->gameObject().SetActive(squad.empty() || CommonUtils::CheckTags(squad, card->data->Tags()));
    StartRoutine(FitAndScrollToTop());
}

// Switching the fitter off for a frame and on again makes it measure the new cards. The scroll
// waits one more frame for the new height, and the tutorial is told last, when the cards have
// their final places.
Routine HeroSelectionHeroesList::FitAndScrollToTop() {
    fitter->SetEnabled(false);
    co_await NextFrame();
    fitter->SetEnabled(true);
    co_await NextFrame();
    scrollRect->SetVerticalPosition(1);
    FTUEManager::instance()->NewMissionScreenShownOrUpdated();
}
