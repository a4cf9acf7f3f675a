#pragma once

#include "rewards/model/Reward.h"
#include "ui/popups/BasePopup.h"

class CanvasSkeleton;
class HeroData;
class HeroSpineData;
class Image;
class Label;
class RewardIcon;
class Sprite;
class TooltipManager;
class Weapon;
struct TrinketModel;

// The page of a rewards popup that shows off something the player has for the first time.
struct RewardReveal {
    // Shows the page, with the lights and the subtitle of that rarity.
    void Open(std::string_view name, std::string_view rarity, std::string_view kind, std::string_view about) const;
    // Null hides the effect's icon and its row.
    void ShowEffect(int index, const Sprite* icon, std::string_view name) const;

    FIELDS(content, title, subtitle, description, glow, circularGlow, rays, effectTransform, image, holder)

    Ref<GameObject> content;
    Ref<Label> title, subtitle, description;
    Ref<Image> glow, circularGlow, rays;
    // These three are for gear. The holder frames the image, and is a button.
    Ref<GameObject> effectTransform;
    Ref<Image> image, holder;
};

// Shows what the player has just been paid: a list of icons, or one reward with its name. What is new is told from the
// manager's snapshot of before the last grant, so the popup must follow that grant directly.
class RewardsPopup : public BasePopup {
public:
    void SetRewardList(const RewardList& rewards, TooltipManager* tooltipManager);
    void SetReward(const std::shared_ptr<Reward>& reward, TooltipManager* tooltipManager);

    DERIVED_FIELDS(BasePopup, normalContent, rewardName, rewardDetails, rewardListParent, singleRewardIcon,
                   rewardListItem, weaponCategorySpritesList, newHero, newHeroAbility, heroSpine, spineData, newWeapon,
                   newTrinket)

private:
    void CleanUp() override;

    void HidePages();
    bool Reveal(const Reward& reward);
    void ShowNameAndDescription(const Reward& reward);
    void ShowNewHero(const HeroData& hero);
    void ShowNewWeapon(Weapon& weapon);
    void ShowNewTrinket(const TrinketModel& trinket);
    // `showTooltip` is given the place for it.
    void ShowGear(const RewardReveal& page, const Sprite* picture, std::string_view rarity,
                  std::function<void(Vec3)> showTooltip);

    Ref<GameObject> normalContent;
    Ref<Label> rewardName, rewardDetails;
    Ref<GameObject> rewardListParent, rewardListItem;
    // Without it, one reward is a list too.
    Ref<RewardIcon> singleRewardIcon;
    // Named after the rarities.
    List<const Sprite*> weaponCategorySpritesList;

    RewardReveal newHero, newWeapon, newTrinket;
    Ref<GameObject> newHeroAbility;
    Ref<CanvasSkeleton> heroSpine;
    Ref<HeroSpineData> spineData;
};

// A list of rewards, with those that are claimed ticked off.
class SimpleRewardsPopup : public BasePopup {
public:
    void SetRewardList(const RewardList& rewards, TooltipManager* tooltipManager);

    DERIVED_FIELDS(BasePopup, rewardListParent, rewardListItem)

private:
    void CleanUp() override {}

    Ref<GameObject> rewardListParent, rewardListItem;
};
