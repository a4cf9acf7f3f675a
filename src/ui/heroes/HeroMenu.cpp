#include "ui/heroes/HeroMenu.h"

#include "battle/combat/heroes/Hero.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/util/CommonUtils.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "heroes/skills/SkillTree.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/TutorialStateMachine.h"
#include "ui/collections/HeroesMenu.h"
#include "ui/heroes/HeroEvolvePopup.h"
#include "ui/heroes/HeroGearSlot.h"
#include "ui/heroes/HeroTabMenu.h"
#include "ui/heroes/SkillsTabMenu.h"
#include "ui/locale/Locale.h"
#include "ui/popups/EventListeners.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/buttons/TabButton.h"

REGISTER_COMPONENT(HeroMenu)
REGISTER_ACTIONS(HeroMenu, HideContent, ShowHeroTab, ShowSkillsTab, NextHero, PreviousHero)

void HeroMenu::OnCreate() {
    inGame = gameObject().name() != "MapHeroMenu";
    Ref<HeroMenu>& copy = inGame ? battleCopy : mapCopy;
    if (copy) return Destroy(gameObject());
    copy = this;
    content->SetActive(false);
}

void HeroMenu::OnStart() {
    NotificationCenter::AddObserver({this, &HeroMenu::MissionSwitched}, "MissionSwitched");
    NotificationCenter::AddObserver({this, &HeroMenu::RefreshIndicators}, "InvalidateCache");
    NotificationCenter::AddObserver({this, &HeroMenu::RefreshIndicators}, "SkillPointSpent");
}

void HeroMenu::ShowHeroMenu(HeroData& hData, int index, bool showNavigationArrows) {
    EventListeners::instance()->RemoveBackButtonListener({this, &HeroMenu::OnBackPressed});
    EventListeners::instance()->RegisterBackButtonListener({this, &HeroMenu::OnBackPressed});
    heroMapIndex = index;
    Present(hData, index, inGame && hData.skillTree().points() > 0);
    TutorialStateMachine::Instance().TriggerCondition(TutorialCondition::UpWeapon_ShowHeroMenuCondition);
    GlobalCallbacks::OnHeroMenuOpened.NotifyAction();

    const bool arrows = showNavigationArrows && !(inGame && Party().count() == 1);
    rightNavigationArrow->SetActive(arrows);
    leftNavigationArrow->SetActive(arrows);
}

void HeroMenu::ShowOtherHeroMenu(HeroData& hero, int index) {
    Present(hero, index, SkillsTab->gameObject().activeSelf());
}

void HeroMenu::Present(HeroData& hero, int index, bool onSkills) {
    heroData = &hero;
    heroGameplayIndex = index;
    content->SetActive(true);
    UpdateHeroHeader();
    UpdateUpgradeIndicators();
    UpdateSkillIndicators();
    onSkills ? ShowSkillsTab() : ShowHeroTab();
    FTUEManager::instance()->ShowHeroMenu();
}

void HeroMenu::Hide() {
    HeroTab->heroEvolvePopup->CloseEvolveScreen();
    content->SetActive(false);
    EventListeners::instance()->RemoveBackButtonListener({this, &HeroMenu::OnBackPressed});
}

void HeroMenu::HideContent() {
    Hide();
    FTUEManager::instance()->HeroMenuClosed();
    if (HeroesMenu::instance()->IsContentActive()) HeroesMenu::instance()->CalculatePower();
    GlobalCallbacks::OnHeroMenuClosed.NotifyAction();
}

void HeroMenu::OnBackPressed() {
    const FTUE_Step step = FTUEManager::instance()->ftueProgess().ValueOr(FtueType::FtueMission);
    if (step == FTUE_Step::skillUpgrade || step == FTUE_Step::upgradeWeapon || step == FTUE_Step::equipWeapon) return;
    HideContent();
}

void HeroMenu::SelectTab(bool skills) {
    heroTabButton->SetState(skills ? TabButton::State::Default : TabButton::State::Selected);
    skillsTabButton->SetState(skills ? TabButton::State::Selected : TabButton::State::Default);
    HeroTab->gameObject().SetActive(!skills);
    SkillsTab->gameObject().SetActive(skills);
    shortDescription->gameObject().SetActive(!skills);
}

void HeroMenu::ShowHeroTab() {
    SelectTab(false);
    HeroTab->InitHeroInfo(*heroData, inGame);
    FTUEManager::instance()->StartRoutine(FTUEManager::instance()->ShowHeroTab());
}

void HeroMenu::ShowSkillsTab() {
    SelectTab(true);
    SkillsTab->InitHeroInfo(*heroData);
    FTUEManager::instance()->StartRoutine(FTUEManager::instance()->SkillTabOpened());
}

void HeroMenu::StepHero(int step) {
    const int count = inGame ? Party().count() : HeroesMenu::instance()->GetDisplayedElementLength();
    if (count == 0) return;
    int& index = inGame ? heroGameplayIndex : heroMapIndex;
    index = (index + step + count) % count;
    if (inGame) return ShowOtherHeroMenu(*Party()[index]->data, index);
    ShowOtherHeroMenu(*HeroesMenu::instance()->GetHeroData(index), 0);
}

void HeroMenu::UpdateHeroHeader() {
    const Color tint = CommonUtils::GetColorFromRarity(heroData->rarity());
    heroName->SetText(heroData->heroName());
    heroName->SetColor(tint);
    heroClassImg->SetSprite(
        SpriteManager::instance()->GetGeneralItemSprite(Utf8::ToLower(EnumName(heroData->heroClass())) + "_ic_title"));
    heroClassImg->SetColor(tint);
    shortDescription->SetText(Locale::GetString(heroData->descID()));
    const int backdrop = backgroundSprites.FindIndex(
        [&](const Sprite* sprite) { return sprite->name().find(heroData->rarity()) != std::string::npos; });
    if (backdrop >= 0) background->SetSprite(backgroundSprites[backdrop]);
}

// A battle invalidates its caches many times a second, so a closed page does not look.
void HeroMenu::RefreshIndicators(const Notification&) {
    if (!heroData || !IsContentActive()) return;
    UpdateUpgradeIndicators();
    UpdateSkillIndicators();
}

void HeroMenu::UpdateUpgradeIndicators() {
    const auto improvable = [&](const Ref<HeroGearSlot>& slot) { return slot->CanImprove(*heroData); };
    heroUpgradeIndicator->SetActive(heroData->CanEvolve() || std::ranges::any_of(HeroTab->slots, improvable));
}

void HeroMenu::UpdateSkillIndicators() {
    const int points = heroData->skillTree().points();
    skillsUpgradeIndicator->SetActive(inGame && points > 0);
    skillsUpgradeIndicator->GetComponentInChildren<Label>(true)->SetText(std::to_string(points));
}

void HeroMenu::ToActivate(const List<std::string>* names) {
    for (const Ref<GameObject>& blocker : ftueBlockerButtons_2) {
        if (const Ref<Button> button = blocker->GetComponentInChildren<Button>(true))
            button->SetEnabled(!names || names->Contains(blocker->name()));
    }
}
