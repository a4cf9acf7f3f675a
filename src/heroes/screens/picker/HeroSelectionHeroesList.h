#pragma once

#include "engine/scene/Component.h"

class Dropdown;
class HeroChooseItem;
class HeroData;
class ScrollView;
class SizeFitter;
enum class GameMode;

// The roster as every picker shows it: those who may go, those who rest after a raid, and those whom the entry
// requirements leave out. It can be narrowed to one squad.
class HeroSelectionHeroesList : public Component {
public:
    enum class HeroStatus { Eligible = 1, NotEligible };

    // A mission's entry requirements, by kind.
    struct Requirements {
        explicit Requirements(const List<std::string>& entryRequirements);

        List<std::string> heroIds;
        List<std::string> tags;
        std::string forbiddenTag;
    };

    static bool NamesHero(std::string_view requirement) { return requirement.find("H_") != std::string_view::npos; }
    static HeroStatus GetHeroStatus(HeroData& hero, bool lockedHeroesNotEligible, const Requirements& requirements,
                                    GameMode missionGameMode);

    virtual void ShowContent(const List<std::string>& entryRequirements, int minStars, bool heroesInMissionsLocked,
                             bool lockedHeroesNotEligible, GameMode missionGameMode);
    // Ticks the cards of those heroes, and no others.
    void RefreshHeroes(const List<std::string>& heroesInMission);
    // An empty tag shows all.
    void ShowHeroesSquads(std::string_view squad);

    FIELDS(eligibleContent, notEligibleContent, heroCooldownContent, heroCooldownTitle, eligibleTitle, notEligibleTitle,
           noEligibleText, scrollRect, fitter, cardTemplate, restingCardTemplate, squadDropdown)

    // The cards of this listing that answer a tap, unless a lock covers them.
    List<Ref<HeroChooseItem>> heroItems;

protected:
    virtual void SetHeroList(const List<std::string>& entryRequirements, int minStars, bool heroesInMissionsLocked,
                             bool lockedHeroesNotEligible, GameMode missionGameMode);

private:
    void OnCreate() override;
    void OnDisable() override;
    void OnSquadChosen(int option);
    // The next unused card of the section, filled, unlocked and unticked.
    HeroChooseItem& TakeCard(GameObject& section, HeroData& hero, GameMode mode);
    void MakeTappable(HeroChooseItem& card, HeroData& hero);
    void AddEligible(HeroData& hero, int minStars, bool heroesInMissionsLocked, GameMode mode);
    void AddResting(GameObject& section, HeroData& hero, GameMode mode);
    void AddNotEligible(HeroData& hero, GameMode mode);
    Routine FitAndScrollToTop();

    Ref<GameObject> eligibleContent, notEligibleContent, heroCooldownContent;
    // The second stands only below resting heroes.
    Ref<GameObject> heroCooldownTitle, eligibleTitle, notEligibleTitle, noEligibleText;
    Ref<ScrollView> scrollRect;
    Ref<SizeFitter> fitter;
    Ref<GameObject> cardTemplate, restingCardTemplate;
    Ref<Dropdown> squadDropdown;

    // The tag behind each option but the first.
    List<std::string> squadsForDropdown;
    // Cards are kept from one listing to the next, until the list is hidden.
    List<Ref<HeroChooseItem>> listedCards;
    List<Ref<HeroChooseItem>> spareCards;
    int numberOfEligibleHeroes = 0;
};
