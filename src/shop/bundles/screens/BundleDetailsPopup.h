#pragma once

#include "core/enums/RewardType.h"
#include "ui/popups/BasePopup.h"

class BestWithContainer;
class BundleHeroHolder;
class BundleModel;
class BundlePurchaseContent;
class Image;
class Label;
class PiratesIndex;
class Sprite;

// What stands on a bundle's stage.
ENUM(BundleContentType, Empty, Common, OneHero, HeroWeapon, HeroWeaponTrinket, TwoHeroes, ThreeHeroes, FourHeroes,
     Weapon, WeaponTrinket, Baked);

// Shows one active bundle at a time, and pages through the others. It closes when the one on show runs out.
class BundleDetailsPopup : public BasePopup {
public:
    static BundleContentType DetermineContentType(const BundleModel& model);

    // Returns false, and changes nothing, when that bundle is not active.
    bool UpdateBundleData(std::string_view visibleBundleId);
    // Wraps around.
    void SwapBundle(int step);

    DERIVED_FIELDS(BasePopup, backgroundImageRef, bundleTitleTextRef, timeLimitTextRef, bundleDescTextRef,
                   popupContentRef, bundlePurchaseContentRef, leftArrowButtonRef, rightArrowButtonRef, weaponImageRef,
                   trinketImageRef, heroTrinketImageRef, commonImageRef, bundleHeroHolderList, piratesIndexRef,
                   headerContentRef, centerContentRef, bottomContentRef, buttonsContentRef, randomWeaponSprite,
                   randomTrinketSprite, randomCurrencySprite, bestWithHolder)

private:
    void OnShowAnimationFinished() override;
    void CleanUp() override { StopAllRoutines(); }
    void StartReveal();
    Routine Reveal();
    Routine RefreshEverySecond();
    void ShowTimeLeft();
    void ShowPaging();

    // BundleStage.cpp
    void UpdateFeaturedContent(BundleContentType type);
    void HideBundleContent();
    void ShowCommon();
    void ShowHeroes(int count);
    void ShowHeroWeapon();
    void ShowWeapon();
    void ShowTrinket(Image& image, const std::string& trinketId);
    void ShowBestWith(RewardType type, const std::string& id);

    Ref<Image> backgroundImageRef;
    Ref<Label> bundleTitleTextRef, timeLimitTextRef, bundleDescTextRef;
    Ref<GameObject> popupContentRef, leftArrowButtonRef, rightArrowButtonRef;
    Ref<BundlePurchaseContent> bundlePurchaseContentRef;
    Ref<Image> weaponImageRef, trinketImageRef, heroTrinketImageRef, commonImageRef;
    List<Ref<BundleHeroHolder>> bundleHeroHolderList;
    Ref<PiratesIndex> piratesIndexRef;
    Ref<GameObject> headerContentRef, centerContentRef, bottomContentRef, buttonsContentRef;
    const Sprite* randomWeaponSprite = nullptr;
    const Sprite* randomTrinketSprite = nullptr;
    const Sprite* randomCurrencySprite = nullptr;
    Ref<BestWithContainer> bestWithHolder;

    List<std::string> activeBundleIdList;
    std::shared_ptr<BundleModel> activeBundleModel;
    int activeBundleIndex = 0;
    RoutineHandle reveal;
};
