#pragma once

#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"

class Button;
class GenericPopupBehavior;
class HeroData;
class HeroEvolvePopup;
class HeroGearSlot;
class HeroPreview;
class HeroTabEffectsManager;
class HeroProgressBar;
class Label;
class SquadPanel;

// The hero page's first tab: his gear, power and stars, and the button that buys the next star or, at the last one,
// exchanges spare shards for dog tags. Nothing can be done for a hero who is not owned.
class HeroTabMenu : public Component {
public:
    void InitHeroInfo(HeroData& hero, bool inBattle);
    void Refresh(bool refreshHeroPreview);
    // Without redrawing.
    void ForceRefreshHeroData(HeroData& hero, bool inBattle);

    void UpgradeHero();
    void ConvertShardsToDogTags();
    void AutoEquip();
    void UnequipAll();
    // These take an index into `slots`.
    void ShowSlotDetails(int slot);
    void ToggleLock(int slot);
    void SetLockState();
    void ShootHero();
    void RedirectToSummon();
    void RedirectToDeals();
    void ShowWeaponTooltip();
    void ShowTrinketTooltip();
    void ShowEquipmentBonusTooltip();

    // Gains and losses add up for each slot until they are shown. Those of a hidden tab are dropped.
    void SetItemValueChanged(const std::string& category, const GVNumber& value, bool positive);
    void ShowItemsValuesChanged();

    FIELDS(slots, rangeWeapon, specialWeapon, preview, statsParent, power, level, favoriteWeapons, stars, lockedStars,
           equipmentBonusText, bonusParticle, upgradeButton, redirectButton, squads, heroProgressBar, equipmentBonus,
           upgradeGlow, heroUnlockMessage, autoEquip, unequipAll, exchangeButton, exchangeValueText, heroEvolvePopup,
           bonusColor, noBonusColor, evolveText, heroTabEffectsManager)

    // Melee, ranged and special, then the trinkets.
    List<Ref<HeroGearSlot>> slots;
    Ref<HeroEvolvePopup> heroEvolvePopup;
    Ref<GameObject> rangeWeapon, specialWeapon;
    // The redirect lies over the evolve button while that cannot be paid for.
    Ref<Button> upgradeButton, redirectButton;

private:
    struct ItemValueChanged {
        GVNumber gained, lost;
    };

    void OnStart() override;
    void OnShardsAdded(const std::string& heroId, int count);
    bool IsUnlocked() const;
    int64_t OwnedShards() const;
    int64_t DogTagsForShards() const;
    std::string BonusLine() const;

    void RearmHeroInBattle();
    void SetHeroData();
    void SetUnequipState();
    void SetFavoriteWeapons();
    void SetEquipmentBonus();
    void SetShardsAndStars();
    void UpdateLockedStatus();
    void SetExchangeArea();
    void SetEvolveArea();
    void OfferRedirect(const std::string& titleKey, std::string_view buttonKey, int64_t missing, Callback open);

    Ref<HeroPreview> preview;
    Ref<GameObject> statsParent;
    Ref<Label> power, level, favoriteWeapons;
    List<Ref<GameObject>> stars, lockedStars;
    Ref<Label> equipmentBonusText;
    // Each is named after the set bonus that it stands for.
    List<Ref<GameObject>> equipmentBonus;
    Ref<GameObject> bonusParticle, upgradeGlow;
    Ref<Button> exchangeButton;
    Ref<SquadPanel> squads;
    Ref<HeroProgressBar> heroProgressBar;
    Ref<Label> heroUnlockMessage, exchangeValueText, evolveText;
    Ref<GameObject> autoEquip, unequipAll;
    Color bonusColor, noBonusColor;
    Ref<HeroTabEffectsManager> heroTabEffectsManager;

    bool inGame = true;
    Ref<HeroData> heroData;
    Ref<GenericPopupBehavior> redirectPopup;
    // By slot category.
    OrderedMap<std::string, ItemValueChanged> itemValueChanged;
    int64_t heroPowerBeforeUpgrade = 0;
    std::string lastBonus;
};
