#pragma once

#include "engine/scene/Component.h"

class Button;
class HeroData;
class HeroTabMenu;
class Image;
class InfoTabMenu;
class Label;
class SkillsTabMenu;
class Sprite;
class TabButton;
struct Notification;

// The full-screen page of one hero: a header over its tabs. There are two, one for the battle and one, named
// "MapHeroMenu", for the map.
class HeroMenu : public Component {
public:
    static Ref<HeroMenu> gameplayInstance() { return battleCopy; }
    static Ref<HeroMenu> mapInstance() { return mapCopy; }

    // `index` is the hero's place in the party, or in the list that the collection shows.
    void ShowHeroMenu(HeroData& hData, int index, bool showNavigationArrows);
    // Keeps the open tab.
    void ShowOtherHeroMenu(HeroData& hero, int index);
    // Also closes the gear screens over it.
    void HideContent();
    bool IsContentActive() const { return content->activeSelf(); }

    void ShowHeroTab();
    void ShowSkillsTab();
    void ShowInfoTab();
    void NextHero() { StepHero(1); }
    void PreviousHero() { StepHero(-1); }
    void SetMapIndex(int index) { heroMapIndex = index; }

    // Leaves only the named buttons usable; without a list, all of them.
    void ToActivate(const List<std::string>* names);

    FIELDS(content, background, heroTabButton, skillsTabButton, infoTabButton, closeButton, InfoTab, HeroTab, SkillsTab,
           heroUpgradeIndicator, skillsUpgradeIndicator, heroName, heroClassImg, shortDescription, backgroundSprites,
           ftueBlockerButtons_2, rightNavigationArrow, leftNavigationArrow)

    Ref<GameObject> content;
    Ref<HeroTabMenu> HeroTab;
    Ref<SkillsTabMenu> SkillsTab;
    Ref<InfoTabMenu> InfoTab;
    Ref<TabButton> heroTabButton, skillsTabButton, infoTabButton;
    Ref<Button> closeButton;
    Ref<HeroData> heroData;

private:
    void OnCreate() override;
    void OnStart() override;
    void OnBackPressed();
    void MissionSwitched(const Notification&) { Hide(); }
    void RefreshIndicators(const Notification&);

    void Present(HeroData& hero, int index, void (HeroMenu::*showTab)());
    void Hide();
    void SelectTab(const Component& panel);
    void StepHero(int step);
    void UpdateHeroHeader();
    void UpdateUpgradeIndicators();
    void UpdateSkillIndicators();

    static inline Ref<HeroMenu> battleCopy, mapCopy;

    Ref<Image> background;
    Ref<GameObject> heroUpgradeIndicator, skillsUpgradeIndicator;
    Ref<Label> heroName;
    Ref<Image> heroClassImg;
    Ref<Label> shortDescription;
    // Each has a rarity in its name.
    List<const Sprite*> backgroundSprites;
    List<Ref<GameObject>> ftueBlockerButtons_2;
    Ref<GameObject> rightNavigationArrow, leftNavigationArrow;

    int heroGameplayIndex = 0;
    int heroMapIndex = 0;
    bool inGame = true;
};
