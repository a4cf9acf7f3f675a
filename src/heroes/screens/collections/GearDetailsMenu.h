#pragma once

#include "core/numbers/GVNumber.h"
#include "heroes/gear/GearUpgradeData.h"
#include "heroes/screens/collections/GearPortrait.h"

class EvolveScreen;
class GenericPopupBehavior;
class HeroData;
class HeroTabMenu;
class Label;

// The full-screen page of one owned piece of gear, as far as weapons and trinkets share it. It draws the piece, and
// offers to level, evolve, lock and scrap it. Each kind has one page for the battle and one for the map.
class GearDetailsMenu : public Component {
public:
    void HideContent();
    bool IsContentActive() const { return content->activeSelf(); }
    void Refresh();
    void SetCurrentHeroTab(bool inBattle);

    void NextWeapon() { Step(1); }
    void PreviousWeapon() { Step(-1); }
    void ShowScrapPopup();
    void HideScrapPopup();
    void ScrapWeapon();
    void RedirectToDeals();

    // At the refund's icon, or with 0 at the price's.
    void ShowScrapsTooltip(int ofRefund);
    void ShowRefundTooltip();
    void ShowMaterialTooltip(int slot);

    FIELDS(content, title, weaponCard, leftArrow, rightArrow, typeDetail, damageDetail, upgradeBar, changeWeaponHolder,
           effectsHolder, upgradeHolder, scrapHolder, equipHolder, scrapPanel, evolveScreen, bestWithHolder,
           bestWithHeroIcon, bestWithText, lockImage, lockedSprite, unlockedSprite, perksIncreaseText, scrapsTitleKey,
           redirectTitleKey, redrawsHeroPreview, applyCustomAspectRatioSettings)

protected:
    // Null until the page has been opened, and once the piece is scrapped.
    virtual GearItem* item() const = 0;
    virtual GearLook look() const = 0;
    virtual ItemCounts GetRefund() const = 0;
    virtual bool IsBetterAvailable() const = 0;
    virtual void DrawDetails() = 0;
    // What the arrows step through: what the hero holds, or the collection behind the page.
    virtual List<GearItem*> Siblings() const = 0;
    virtual void TurnTo(GearItem& piece) = 0;
    virtual void Scrap() = 0;
    virtual void OnClosed() = 0;
    virtual bool IsHeldOpenByTutorial() const { return false; }

    void Open(bool inBattle, bool fromHeroMenu, bool showNavigationArrows);
    HeroData* FindOwner() const;
    void RecordChange(const std::string& category, const GVNumber& value, bool positive);
    // Tells the player why, when it answers true.
    bool RefuseIfLocked(std::string_view textKey) const;
    void ShowNewLevel();
    void ToggleLock();
    void DrawLock();
    // `gain` follows the value while a level can be bought.
    void DrawStrength(const GVNumber& value, const std::string& gain);
    static void Write(const GameObject& holder, std::string_view part, const std::string& text);

    bool inGame = false;
    bool showFromHeroMenu = true;
    Ref<HeroData> heroData;
    Ref<HeroTabMenu> currentHeroTab;
    Ref<GameObject> typeDetail;
    Ref<EvolveScreen> evolveScreen;

private:
    void OnStart() override;
    void Step(int step);
    void DrawCard(const GearLook& shown);
    void SetEffectsList(const GearLook& shown);
    void SetUpgradeHolder();
    void DrawLevelUp(const GameObject& panel);
    void DrawEvolve(const GameObject& panel);
    void SetScrapHolder();
    void SetEquipHolder();
    void SetBestWith();
    void DrawChangeButton();
    void OfferDeals(const std::string& titleKey, const std::string& text);

    Ref<GameObject> content;
    Ref<Label> title;
    Ref<GearPortrait> weaponCard;
    Ref<GameObject> leftArrow, rightArrow, damageDetail;
    Ref<Image> upgradeBar;
    Ref<GameObject> changeWeaponHolder, effectsHolder, upgradeHolder, scrapHolder, equipHolder, scrapPanel;
    Ref<GameObject> bestWithHolder, perksIncreaseText;
    Ref<Image> bestWithHeroIcon, lockImage;
    Ref<Label> bestWithText;
    const Sprite* lockedSprite = nullptr;
    const Sprite* unlockedSprite = nullptr;
    std::string scrapsTitleKey, redirectTitleKey;
    bool redrawsHeroPreview = false;
    bool applyCustomAspectRatioSettings = false;
    bool navigable = false;

    Ref<GenericPopupBehavior> redirectPopup;
};
