#include "shop/bundles/screens/NewBundleButton.h"

#include "engine/ui/Image.h"
#include "shop/bundles/BundleModel.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(NewBundleButton)

namespace {

// An image without a picture would be a white square.
void ShowOrHide(Image& image, const Sprite* sprite) {
    image.SetSprite(sprite);
    image.gameObject().SetActive(sprite != nullptr);
}

}  // namespace

BundleButtonType NewBundleButton::DetermineBundleType(const Reward* first, const Reward* second) {
    using enum BundleButtonType;
    switch (first ? first->rewardType : RewardType::Invalid) {
        case RewardType::Hero: return SingleHero;
        case RewardType::Trinket: return SingleTrinket;
        case RewardType::Weapon:
            return second && second->rewardType == RewardType::Trinket ? WeaponTrinket : SingleWeapon;
        default: return GeneralReward;
    }
}

const Reward* NewBundleButton::GetRewardBySlot(int slot) const {
    const auto found = std::ranges::find(bundleModel->rewards, slot, &Reward::slot);
    return found == bundleModel->rewards.end() ? nullptr : found->get();
}

void NewBundleButton::RefreshBundleGraphics() {
    using enum BundleButtonType;
    for (const Ref<Image>& picture : {heroPortraitImageRef, trinketImageRef, rewardImageRef})
        ShowOrHide(*picture, nullptr);
    weaponRewardRef->SetActive(false);
    if (bundleModel->bundleIconSprite) return bgImageRef->SetSprite(bundleModel->bundleIconSprite);

    const Reward* first = GetRewardBySlot(1);
    const Reward* second = GetRewardBySlot(2);
    const BundleButtonType type = DetermineBundleType(first, second);
    bgImageRef->SetSprite(btnBackgroundList[static_cast<int>(type)]);
    if (bundleModel->rewards.empty()) return;

    const SpriteManager& sprites = *SpriteManager::instance();
    const std::string id = (first ? first : bundleModel->rewards.front().get())->GetPrimaryTag();
    switch (type) {
        case SingleHero: return ShowOrHide(*heroPortraitImageRef, sprites.GetHeroItemSprite(id));
        case SingleTrinket: return ShowOrHide(*rewardImageRef, sprites.GetTrinketSprite(id));
        case GeneralReward: return ShowOrHide(*rewardImageRef, sprites.GetGeneralItemSprite(id));
        case WeaponTrinket:
            ShowOrHide(*trinketImageRef, sprites.GetTrinketSprite(second->GetPrimaryTag()));
            [[fallthrough]];
        case SingleWeapon:
            weaponRewardRef->SetActive(true);
            return ShowOrHide(*weaponImageRef, sprites.GetWeaponSprite(id));
    }
}
