#pragma once

#include "engine/scene/Component.h"
#include "ui/popups/QueueInterface.h"

class Button;
class ButtonWrapper_UI2;
class HeroData;
class HeroSelectionHeroesList;
class Label;
class MissionConditions;
class SelectedHeroIcons;
enum class GameMode;

// What the pickers of missions and mines share: the roster, a row of slots to fill from it, and a start button that
// lights up once the squad meets the entry conditions.
class HeroPicker : public Component, public QueueInterface {
public:
    // Null while neither picker is open.
    static HeroPicker* OnScreen();

    // Puts the hero into the current slot, or takes them out of theirs.
    virtual void SelectedHero(HeroData& hero);
    virtual void Deselect(int slot);
    virtual void RefreshStartButton();
    // Also outlines in red what a full squad still lacks.
    bool CanMissionStart();
    void RefreshHeroList();
    void RefreshScreenInfo();
    // Refused while the first-time flow holds the player here.
    void HideContent();
    void OnBackPressed() { HideContent(); }
    bool IsContentActive() const { return content->activeSelf(); }

    FIELDS(selectedHeroIcons, heroesList, missionConditions, content, startButton, startButtonText, closeButton, title)

    Ref<SelectedHeroIcons> selectedHeroIcons;
    Ref<HeroSelectionHeroesList> heroesList;
    Ref<GameObject> content;
    Ref<Button> startButton;
    std::string missionId;

protected:
    struct EntryTerms {
        List<std::string> requirements;
        int minStars = 0;
        int minPower = 0;
        int numberOfHeroes = 0;
        GameMode gameMode{};
    };

    void OnCreate() override { content->SetActive(false); }
    void Open(std::string id, std::string_view place, EntryTerms entryTerms);
    // After any change to the squad or to its heroes.
    virtual void OnSquadChanged() { RefreshStartButton(); }
    virtual void OnRaidNodeClosed();
    void RemoveBackAction();

    Ref<ButtonWrapper_UI2> closeButton;

private:
    void ListHeroes();
    void TickChosenHeroes();
    void ShowPowerShortfall(bool shown);
    void Subscribe();
    void Unsubscribe();

    Ref<MissionConditions> missionConditions;
    Ref<Label> startButtonText;
    Ref<Label> title;

    EntryTerms terms;
    // The heroes that the requirements name.
    List<std::string> heroesEligibileName;
};
