#include "battle/hud/HeroHolderMenu.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/heroes/states/RangedHeroState.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/hud/ActivatedAbilityMenuItem.h"
#include "battle/hud/UpgradeHeroButton.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "core/util/SkeletonUtilities.h"
#include "engine/skeleton/CanvasSkeleton.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroNumbers.h"
#include "heroes/roster/HeroSpineData.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/skills/SkillTree.h"
#include "missions/model/MissionManager.h"
#include "tutorial/FTUEManager.h"

REGISTER_COMPONENT(HeroHolderMenu)

namespace {

constexpr float kMajorPunch = 1;
constexpr float kMinorPunch = 0.3f;
constexpr float kPunchSeconds = 0.5f;

Tween PreparePunch(Label& label, float strength) {
    return Tween::PunchScale(label.transform(), Vec3(strength), kPunchSeconds, 1, 1).KeepAlive().Pause();
}

void ShowIfChanged(Label& label, GVNumber& shown, const GVNumber& value) {
    if (value != shown) MetagameTMPExtensions::SetGVNumber(label, shown = value);
}

}  // namespace

void HeroHolderMenu::OnCreate() {
    damageMajor = PreparePunch(*damageText, kMajorPunch);
    healthMajor = PreparePunch(*healthText, kMajorPunch);
    damageMinor = PreparePunch(*damageText, kMinorPunch);
    healthMinor = PreparePunch(*healthText, kMinorPunch);

    const auto observe = [this](auto handler, std::initializer_list<std::string_view> names) {
        for (const std::string_view name : names) NotificationCenter::AddObserver({this, handler}, name);
    };
    observe(&HeroHolderMenu::Rebind, {"LevelStarted", "StoryFinished", "RewardClaimed"});
    observe(&HeroHolderMenu::HeroDataChanged, {"HeroStarIncreased", "SimCycleFinished"});
    observe(&HeroHolderMenu::ActivatedHero, {"ActivatedHero"});
    observe(&HeroHolderMenu::HeroLevelIncrease, {"HeroLevelIncrease"});
    observe(&HeroHolderMenu::HeroLevelIncreaseMinor, {"HeroLevelIncreaseMinor"});
    observe(&HeroHolderMenu::StoryStarted, {"StoryStarted"});
    observe(&HeroHolderMenu::GearChanged,
            {"WeaponEvolve", "WeaponUpgrade", "WeaponScrapped", "TrinketEvolve", "TrinketUpgrade", "TrinketScrapped"});
    // The hero may have been given other gear there.
    GlobalCallbacks::OnHeroMenuClosed.Register(this, &HeroHolderMenu::RefreshUpgradeIndicators);
}

void HeroHolderMenu::OnUpdate() {
    // A party that has been cashed in is still on the field, running off.
    if (!hero || !MissionManager::CurrentMission()) return;
    ShowIfChanged(*damageText, oldDamage, DamageOfWeaponInUse());
    ShowIfChanged(*healthText, oldHealth, hero->GetMaxHealth());
}

void HeroHolderMenu::SetUp() {
    hero = HeroInSlot();
    if (!hero) return;
    if (!hero->gameObject().activeSelf()) return gameObject().SetActive(false);

    ShowPortrait();
    MetagameTMPExtensions::SetGVNumber(*healthText, oldHealth = hero->GetMaxHealth());
    MetagameTMPExtensions::SetGVNumber(*damageText, oldDamage = hero->GetCurrentDamage(nullptr));
    BindHeroMenuButton();
    upgradeButton->InitButton();
    heroPower->InitButton();
    NotificationCenter::AddObserver({this, &HeroHolderMenu::SkillPointSpent}, "SkillPointSpent");
    NotificationCenter::AddObserver({this, &HeroHolderMenu::HeroSetChanged}, "HeroSetChanged");
    UpdateData();
}

void HeroHolderMenu::UpdateData() {
    if (!hero) return;
    const int step = hero->data->heroLevelIncrement();
    const int lastStep = HeroNumbers::instance()->levelUpFrequency - 1;
    MetagameTMPExtensions::SetInt(*levelText, hero->data->heroLevel());
    levelVisualiserTXT->SetText(fmt::format("{}/{}", step, lastStep));
    levelVisualiserImage->SetFillAmount(static_cast<float>(step) / static_cast<float>(lastStep));
    MetagameTMPExtensions::SetInt(*talentPointsText, hero->data->skillTreePoints());
    RefreshUpgradeIndicators();
}

void HeroHolderMenu::RefreshUpgradeIndicators() {
    if (!hero) return;
    const bool hasPoints = hero->data->skillTreePoints() > 0;
    upgradeArrow->SetActive(!hasPoints && hero->CanUpgradeAnything());
    talentPointsText->gameObject().parent()->SetActive(hasPoints);
}

void HeroHolderMenu::Rebind(const Notification&) {
    hero = HeroInSlot();
    const bool onField = hero && hero->gameObject().activeSelf();
    gameObject().SetActive(onField);
    if (onField) SetUp();
}

void HeroHolderMenu::HeroSetChanged(const Notification&) {
    if (!HeroInSlot()) return;
    hero = HeroInSlot();
    UpdateData();
}

void HeroHolderMenu::ActivatedHero(const Notification& note) {
    if (IsAboutThisHero(note)) Rebind(note);
}

void HeroHolderMenu::HeroLevelIncrease(const Notification& note) {
    if (!IsAboutThisHero(note)) return;
    Punch(damageMajor, healthMajor);
    UpdateData();
}

void HeroHolderMenu::HeroLevelIncreaseMinor(const Notification& note) {
    if (IsAboutThisHero(note)) Punch(damageMinor, healthMinor);
}

void HeroHolderMenu::SkillPointSpent(const Notification& note) {
    if (hero && note.sender.As<SkillTree>() == &hero->data->skillTree()) UpdateData();
}

Hero* HeroHolderMenu::HeroInSlot() const {
    return heroIndex < Party().count() ? Party()[heroIndex].get() : nullptr;
}

bool HeroHolderMenu::IsAboutThisHero(const Notification& note) const {
    return hero && note.sender.As<Hero>() == hero.get();
}

void HeroHolderMenu::ShowPortrait() {
    const HeroSummonPreviewData* preview = spineData->Find(hero->data->id());
    if (!preview) throw GameError(fmt::format("the hero {} has no preview", hero->data->id()));
    SpineGVExtensions::SetSpineDataSkinAnim(*heroHeadSpine, preview->puppet(), preview->skin,
                                            preview->portraitAnimation, true);
}

void HeroHolderMenu::BindHeroMenuButton() {
    const bool learnsLevelUp =
        MissionManager::instance()->IsFTUEMissionActive() &&
        FTUEManager::instance()->ftueProgess().ValueOr(FtueType::FtueMission) == FTUE_Step::heroLevelUp;
    heroMenuButton->SetEnabled(!learnsLevelUp);
    heroMenuButton->SetInteractable(true);
    heroMenuButton->RemoveAllListeners();
    heroMenuButton->AddListener(this, &HeroHolderMenu::OpenHeroMenu);
}

void HeroHolderMenu::OpenHeroMenu() {
    if (hero) HeroMenu::gameplayInstance()->ShowHeroMenu(*hero->data, heroIndex, true);
}

GVNumber HeroHolderMenu::DamageOfWeaponInUse() const {
    const auto damageOf = [](Weapon* weapon) { return weapon ? weapon->GetDamage(nullptr) : GVNumber::Zero; };
    if (hero->currentState == hero->rangedState) return damageOf(hero->rangedWeapon.get());
    if (hero->currentState == hero->meleeState) return damageOf(hero->meleeWeapon.get());
    if (hero->currentState == hero->specialState) return damageOf(hero->specialWeapon.get());
    return hero->GetCurrentDamage(nullptr);
}

void HeroHolderMenu::Punch(Tween& damage, Tween& health) {
    // A punch keeps the scale that it first finds, so it must never start on top of another.
    for (Tween* punch : {&damageMajor, &healthMajor, &damageMinor, &healthMinor}) punch->Pause();
    for (Label* label : {damageText, healthText}) label->transform().SetLocalScale(Vec3(1));
    damage.Restart();
    health.Restart();
}
