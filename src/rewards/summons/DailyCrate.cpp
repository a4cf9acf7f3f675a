#include "rewards/summons/DailyCrate.h"

#include "battle/combat/weapons/Weapon.h"
#include "core/locale/Locale.h"
#include "core/util/RandomLists.h"
#include "engine/render/Sprite.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "rewards/popups/RewardRows.h"
#include "state/startup/GameLoadingManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/tooltips/TooltipManager.h"

REGISTER_COMPONENT(DailyCrateRewardItem)
REGISTER_COMPONENT(DailyCrate)

namespace {

CratePrize PrizeOf(Weapon& weapon) {
    CratePrize prize{.id = weapon.id, .rarity = weapon.rarity, .slot = weapon.weaponClass, .isWeapon = true};
    prize.isPair = weapon.weaponType == "Dual Handgun";
    const auto isCopy = [&](const auto& owned) { return owned.second->weaponId == weapon.id; };
    prize.isNew = std::ranges::count_if(InventoryManager::weaponsData(), isCopy) == 1;
    for (const WeaponEffect& effect : weapon.GetWeaponEffects()) {
        if (effect.type == WeaponEffectType::None) continue;
        const Sprite* icon = SpriteManager::instance()->GetWeaponEffectSprite(effect.type);
        if (icon) prize.effects.push_back({icon, Locale::GetString(fmt::format("Effect_{}", EnumName(effect.type)))});
    }
    return prize;
}

CratePrize PrizeOf(const TrinketModel& trinket) {
    CratePrize prize{.id = trinket.id, .rarity = trinket.rarity, .slot = trinket.trinketType};
    const auto isCopy = [&](const auto& owned) { return owned.second->trinketId == trinket.id; };
    prize.isNew = std::ranges::count_if(TrinketsManager::trinketCollection, isCopy) == 1;
    if (trinket.rarity == "1Common") return prize;
    for (const TrinketAbility& ability : trinket.abilities) {
        const Sprite* icon = SpriteManager::instance()->GetTrinketEffectSprite(ability.iconName);
        if (icon) prize.effects.push_back({icon, Locale::GetString(ability.titleId)});
    }
    return prize;
}

}  // namespace

std::optional<CratePrize> CratePrize::Of(const Reward& reward) {
    const std::string id = reward.GetPrimaryTag();
    if (reward.rewardType == RewardType::Weapon && WeaponsManager::instance()->WeaponExists(id)) {
        return PrizeOf(*WeaponsManager::instance()->GetWeapon(id));
    }
    if (reward.rewardType == RewardType::Trinket && TrinketsManager::TrinketExists(id)) {
        return PrizeOf(*TrinketsManager::GetTrinketModel(id));
    }
    return std::nullopt;
}

void DailyCrateRewardItem::SetItem(const CratePrize& prize) {
    bgImage->SetSprite(Sprite::Find("weapon_" + prize.rarity));
    picture->SetSprite(Sprite::Find(prize.id));
    twinPicture->SetSprite(Sprite::Find(prize.id));
    twinPicture->gameObject().SetActive(prize.isPair);
    newSymbolObject->SetActive(prize.isNew);
    for (int i = 0; i < effectIcons.count(); ++i) {
        effectIcons[i]->gameObject().SetActive(prize.effects.HasIndex(i));
        if (prize.effects.HasIndex(i)) effectIcons[i]->SetSprite(prize.effects[i].icon);
    }
    button->RemoveAllListeners();
    button->AddListener({this, [this, id = prize.id, isWeapon = prize.isWeapon] {
                             TooltipManager& tooltips = *TooltipManager::gameplayInstance();
                             if (isWeapon)
                                 return tooltips.ShowWeaponTooltip(WeaponsManager::instance()->GetWeapon(id),
                                                                   transform().position());
                             tooltips.ShowTrinketTooltip(*TrinketsManager::GetTrinketModel(id), transform().position());
                         }});
}

void DailyCrate::HideContent() {
    if (!IsContentActive()) return;
    BaseSummon::HideContent();
    AskAboutNotifications();
}

void DailyCrate::HideReceived() {
    BaseSummon::HideReceived();
    AskAboutNotifications();
}

void DailyCrate::AskAboutNotifications() const {
    const auto offer = summonData();
    if (!offer || !offer->HasFreeField() || GameLoadingManager::instance()->notificationSettings.userPolicyAccepted)
        return;
    PopupReferences::instance()->ShowNotificationSettingsPopup();
}

void DailyCrate::TakeResults(const Chest& chest) {
    rewardsReceived.clear();
    for (const auto& reward : chest.rewards) {
        if (auto prize = CratePrize::Of(*reward)) rewardsReceived.push_back(std::move(*prize));
    }
    ShuffleList(rewardsReceived);
}

void DailyCrate::RevealResult(int position) {
    const CratePrize& prize = rewardsReceived[position];
    oneRewardDailyCrateRewardItem->SetItem(prize);
    Describe(prize.id, prize.rarity, prize.isWeapon ? "String_Weapon" : "String_Trinket",
             Locale::GetString(prize.isWeapon ? "String_Equip_On_Weapon_Slot" : "String_Equip_On_Trinket_Slot",
                               Utf8::ToUpper(Locale::GetString("String_" + prize.slot))));
    for (int i = 0; i < descriptionRows.count(); ++i) {
        descriptionRows[i]->SetActive(prize.effects.HasIndex(i));
        if (!prize.effects.HasIndex(i)) continue;
        descriptionRows[i]->GetComponentInChildren<Image>()->SetSprite(prize.effects[i].icon);
        descriptionRows[i]->GetComponentInChildren<Label>()->SetText(prize.effects[i].name);
    }
}

void DailyCrate::FillGrid() {
    FillRewardRows<DailyCrateRewardItem>(*tenRewardsHolder, *cellTemplate, rewardsReceived.count(),
                                         [&](DailyCrateRewardItem& cell, int i) { cell.SetItem(rewardsReceived[i]); });
}
