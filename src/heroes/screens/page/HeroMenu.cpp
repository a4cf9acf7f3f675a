#include "heroes/screens/page/HeroMenu.h"

#include "battle/combat/heroes/Hero.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/util/CommonUtils.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "heroes/screens/collections/HeroesMenu.h"
#include "heroes/screens/collections/TrinketDetailsMenu.h"
#include "heroes/screens/collections/WeaponDetailsMenu.h"
#include "heroes/screens/equip/EquipOnHero.h"
#include "heroes/screens/equip/EquipTrinketMenu.h"
#include "heroes/screens/equip/LodoutMenu.h"
#include "heroes/screens/page/HeroEvolvePopup.h"
#include "heroes/screens/page/HeroGearSlot.h"
#include "heroes/screens/page/HeroTabMenu.h"
#include "heroes/screens/page/InfoTabMenu.h"
#include "heroes/screens/page/SkillsTabMenu.h"
#include "heroes/skills/SkillTree.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/hints/TutorialStateMachine.h"
#include "ui/menus/MenuController.h"
#include "ui/popups/EventListeners.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/buttons/TabButton.h"

REGISTER_COMPONENT(HeroMenu)
REGISTER_ACTIONS(HeroMenu, HideContent, ShowHeroTab, ShowSkillsTab, ShowInfoTab, NextHero, PreviousHero)

namespace {

void CloseGearScreens(bool inGame) {
    const MenuController& menus = *MenuController::instance();
    menus.GetEquipOnHeroMenu(inGame)->HideContent();
    menus.GetWeaponDetailsMenu(inGame)->HideContent();
    menus.GetTrinketDetailsMenu(inGame)->HideContent();
    menus.GetEquipWeaponMenu(inGame)->HideContent();
    menus.GetEquipTrinketMenu(inGame)->HideContent();
}

}  // namespace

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
    EventListeners::instance()->RegisterBackButtonListener({this, &HeroMenu::OnBackPressed});
    heroMapIndex = index;
    const bool hasPointsToSpend = inGame && hData.skillTree().points() > 0;
    Present(hData, index, hasPointsToSpend ? &HeroMenu::ShowSkillsTab : &HeroMenu::ShowHeroTab);
    TutorialStateMachine::Instance().TriggerCondition(TutorialCondition::UpWeapon_ShowHeroMenuCondition);
    GlobalCallbacks::OnHeroMenuOpened.NotifyAction();

    const bool arrows = showNavigationArrows && !(inGame && Party().count() == 1);
    rightNavigationArrow->SetActive(arrows);
    leftNavigationArrow->SetActive(arrows);
}

void HeroMenu::ShowOtherHeroMenu(HeroData& hero, int index) {
    if (SkillsTab->gameObject().activeSelf()) return Present(hero, index, &HeroMenu::ShowSkillsTab);
    Present(hero, index, InfoTab->gameObject().activeSelf() ? &HeroMenu::ShowInfoTab : &HeroMenu::ShowHeroTab);
}

void HeroMenu::Present(HeroData& hero, int index, void (HeroMenu::*showTab)()) {
    heroData = &hero;
    heroGameplayIndex = index;
    content->SetActive(true);
    UpdateHeroHeader();
    UpdateUpgradeIndicators();
    UpdateSkillIndicators();
    (this->*showTab)();
    FTUEManager::instance()->ShowHeroMenu();
}

void HeroMenu::Hide() {
    HeroTab->heroEvolvePopup->CloseEvolveScreen();
    content->SetActive(false);
    EventListeners::instance()->RemoveBackButtonListener({this, &HeroMenu::OnBackPressed});
}

void HeroMenu::HideContent() {
    CloseGearScreens(true);
    CloseGearScreens(false);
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

void HeroMenu::SelectTab(const Component& panel) {
    const auto show = [&](TabButton& button, Component& tab) {
        button.SetState(&tab == &panel ? TabButton::State::Selected : TabButton::State::Default);
        tab.gameObject().SetActive(&tab == &panel);
    };
    show(*heroTabButton, *HeroTab);
    show(*skillsTabButton, *SkillsTab);
    show(*infoTabButton, *InfoTab);
    shortDescription->gameObject().SetActive(&panel != SkillsTab.get());
}

void HeroMenu::ShowHeroTab() {
    SelectTab(*HeroTab);
    HeroTab->InitHeroInfo(*heroData, inGame);
    FTUEManager::instance()->StartRoutine(FTUEManager::instance()->ShowHeroTab());
}

void HeroMenu::ShowSkillsTab() {
    SelectTab(*SkillsTab);
    SkillsTab->InitHeroInfo(*heroData);
    FTUEManager::instance()->StartRoutine(FTUEManager::instance()->SkillTabOpened());
}

void HeroMenu::ShowInfoTab() {
    SelectTab(*InfoTab);
    InfoTab->InitHeroInfo(*heroData, inGame);
    // The gear pages that its cards open redraw the hero tab, which must not be left on another hero.
    HeroTab->ForceRefreshHeroData(*heroData, inGame);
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
    heroName->SetText(Locale::GetString(heroData->id()));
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
