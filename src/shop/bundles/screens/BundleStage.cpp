#include "engine/ui/Image.h"
#include "heroes/screens/page/BestWithContainer.h"
#include "shop/bundles/BundleModel.h"
#include "shop/bundles/screens/BundleDetailsPopup.h"
#include "shop/bundles/screens/BundleHeroHolder.h"
#include "ui/sprites/SpriteManager.h"

namespace {

void PutOnStage(Image& image, const Sprite* sprite, const Sprite* fallback) {
    image.SetSprite(sprite ? sprite : fallback);
    image.gameObject().SetActive(true);
}

}  // namespace

BundleContentType BundleDetailsPopup::DetermineContentType(const BundleModel& model) {
    using enum BundleContentType;
    const int heroes = model.RewardsOfType(RewardType::Hero).count();
    const bool hasWeapon = !model.RewardsOfType(RewardType::Weapon).empty();
    const bool hasTrinket = !model.RewardsOfType(RewardType::Trinket).empty();
    if (model.rewards.empty()) return Empty;
    if (heroes == 2) return TwoHeroes;
    if (heroes == 1) return !hasWeapon ? OneHero : hasTrinket ? HeroWeaponTrinket : HeroWeapon;
    if (hasWeapon) return hasTrinket ? WeaponTrinket : Weapon;
    return heroes == 3 ? ThreeHeroes : heroes == 4 ? FourHeroes : Common;
}

void BundleDetailsPopup::UpdateFeaturedContent(BundleContentType type) {
    using enum BundleContentType;
    HideBundleContent();
    const RewardList trinkets = activeBundleModel->RewardsOfType(RewardType::Trinket);
    switch (type) {
        case Common: return ShowCommon();
        case OneHero: return ShowHeroes(1);
        case TwoHeroes: return ShowHeroes(2);
        case ThreeHeroes: return ShowHeroes(3);
        case FourHeroes: return ShowHeroes(4);
        case HeroWeapon: return ShowHeroWeapon();
        case Weapon: return ShowWeapon();
        case HeroWeaponTrinket:
            ShowHeroWeapon();
            return ShowTrinket(*heroTrinketImageRef, trinkets.front()->GetPrimaryTag());
        case WeaponTrinket: ShowWeapon(); return ShowTrinket(*trinketImageRef, trinkets.back()->GetPrimaryTag());
        case Empty:
        case Baked: return;
    }
}

void BundleDetailsPopup::HideBundleContent() {
    for (const Ref<BundleHeroHolder>& holder : bundleHeroHolderList) holder->gameObject().SetActive(false);
    for (const Ref<Image>& image : {weaponImageRef, trinketImageRef, heroTrinketImageRef, commonImageRef})
        image->gameObject().SetActive(false);
    ShowBestWith(RewardType::Invalid, "");
}

void BundleDetailsPopup::ShowCommon() {
    const Reward& first = *activeBundleModel->rewards.front();
    const std::string id = first.GetPrimaryTag();
    const bool isTrinket = first.rewardType == RewardType::Trinket;
    const Sprite* sprite = isTrinket ? SpriteManager::instance()->GetTrinketSprite(id)
                                     : SpriteManager::instance()->GetGeneralItemSprite(id);
    PutOnStage(*commonImageRef, first.IsRewardRandom() ? nullptr : sprite, randomCurrencySprite);
    if (isTrinket) ShowBestWith(RewardType::Trinket, id);
}

void BundleDetailsPopup::ShowHeroes(int count) {
    List<std::string> shown;
    for (const auto& hero : activeBundleModel->RewardsOfType(RewardType::Hero)) {
        if (shown.count() == count) break;
        BundleHeroHolder& holder = *bundleHeroHolderList[shown.count()];
        if (!holder.UpdateHeroData(hero->GetPrimaryTag())) continue;
        holder.gameObject().SetActive(true);
        shown.push_back(hero->GetPrimaryTag());
    }
    if (shown.count() == 1) ShowBestWith(RewardType::Hero, shown.front());
}

void BundleDetailsPopup::ShowHeroWeapon() {
    ShowHeroes(1);
    bundleHeroHolderList.front()->UpdateWeaponData(
        activeBundleModel->RewardsOfType(RewardType::Weapon).front()->GetPrimaryTag());
}

// A rarity is the name of a card's background too, so a draw must not be looked up as a picture.
void BundleDetailsPopup::ShowWeapon() {
    const auto weapon = activeBundleModel->RewardsOfType(RewardType::Weapon).back();
    const std::string id = weapon->GetPrimaryTag();
    PutOnStage(*weaponImageRef, weapon->IsRewardRandom() ? nullptr : SpriteManager::instance()->GetWeaponSprite(id),
               randomWeaponSprite);
    ShowBestWith(RewardType::Weapon, id);
}

void BundleDetailsPopup::ShowTrinket(Image& image, const std::string& trinketId) {
    const bool isDraw = Reward::RarityFromString(trinketId) != ItemRarity::None;
    PutOnStage(image, isDraw ? nullptr : SpriteManager::instance()->GetTrinketSprite(trinketId), randomTrinketSprite);
}

void BundleDetailsPopup::ShowBestWith(RewardType type, const std::string& id) {
    bestWithHolder->SetupBestWith(type, id);
}
