#pragma once

#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

class ActivatedAbilityMenuItem;
class Button;
class CanvasSkeleton;
class Hero;
class HeroSpineData;
class Image;
class Label;
class UpgradeHeroButton;
struct Notification;

// The card of one hero of the party: portrait, level, health and damage, and what can be bought or improved. It is
// hidden while its slot has nobody on the field.
class HeroHolderMenu : public Component {
public:
    void SetUp();
    void UpdateData();
    void RefreshUpgradeIndicators();

    FIELDS(heroIndex, talentPointsText, upgradeArrow, heroMenuButton, levelVisualiserTXT, levelVisualiserImage,
           heroHeadSpine, spineData, heroPower, levelText, healthText, damageText, upgradeButton)

    Ref<Hero> hero;

private:
    void OnCreate() override;
    void OnUpdate() override;

    void Rebind(const Notification& note);
    void HeroSetChanged(const Notification& note);
    void HeroDataChanged(const Notification&) { UpdateData(); }
    void GearChanged(const Notification&) { RefreshUpgradeIndicators(); }
    void ActivatedHero(const Notification& note);
    void HeroLevelIncrease(const Notification& note);
    void HeroLevelIncreaseMinor(const Notification& note);
    void StoryStarted(const Notification&) { gameObject().SetActive(false); }
    void SkillPointSpent(const Notification& note);

    Hero* HeroInSlot() const;
    bool IsAboutThisHero(const Notification& note) const;
    void ShowPortrait();
    void BindHeroMenuButton();
    void OpenHeroMenu();
    GVNumber DamageOfWeaponInUse() const;
    void Punch(Tween& damage, Tween& health);

    int heroIndex = 0;
    // Its parent is the badge.
    Ref<Label> talentPointsText;
    Ref<GameObject> upgradeArrow;
    Ref<Button> heroMenuButton;
    Ref<Label> levelVisualiserTXT;
    Ref<Image> levelVisualiserImage;
    Ref<CanvasSkeleton> heroHeadSpine;
    Ref<HeroSpineData> spineData;
    Ref<ActivatedAbilityMenuItem> heroPower;
    Ref<Label> levelText, healthText, damageText;
    Ref<UpgradeHeroButton> upgradeButton;

    Tween damageMajor, healthMajor, damageMinor, healthMinor;
    // What the labels show.
    GVNumber oldDamage, oldHealth;
};
