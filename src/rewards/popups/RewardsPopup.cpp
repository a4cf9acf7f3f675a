#include "rewards/popups/RewardsPopup.h"

#include "battle/combat/weapons/Weapon.h"
#include "core/locale/Locale.h"
#include "core/util/RarityTexts.h"
#include "core/util/SkeletonUtilities.h"
#include "engine/base/Strings.h"
#include "engine/render/Sprite.h"
#include "engine/skeleton/CanvasSkeleton.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/gear/TrinketInstance.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroSpineData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/skills/SkillTree.h"
#include "rewards/chests/ChestsManager.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/popups/RewardRows.h"
#include "rewards/summons/BaseSummon.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/RewardIcon.h"

REGISTER_COMPONENT(RewardsPopup)
REGISTER_COMPONENT(SimpleRewardsPopup)

namespace {

constexpr std::array kEffectRows{"OneReward/FirstDesc", "OneReward/SecondDesc", "OneReward/ThirdDesc"};
// Pixels.
constexpr Vec3 kGearTooltipOffset{100, -100, 0};

bool IsNewHero(HeroData& hero) {
    return !RewardsManager::instance()->heroRoster.ValueOr(hero.id(), true) && hero.IsHeroUnlocked(true);
}

bool IsNewWeapon(std::string_view id) {
    return std::ranges::none_of(RewardsManager::instance()->weaponRoster,
                                [&](const auto& owned) { return owned.second->weaponId == id; });
}

bool IsNewTrinket(std::string_view id) {
    return std::ranges::none_of(RewardsManager::instance()->trinketRoster,
                                [&](const auto& owned) { return owned.second->trinketId == id; });
}

std::string SlotHint(std::string_view key, const std::string& slot) {
    return Locale::GetString(key, Utf8::ToUpper(Locale::GetString("String_" + slot)));
}

void FillIconRow(const GameObject& row, const Sprite* icon, std::string_view text) {
    row.GetComponentInChildren<Image>()->SetSprite(icon);
    row.GetComponentInChildren<Label>()->SetText(text);
}

void ShowUnlessEmpty(Label& label, std::string_view text) {
    label.SetText(text);
    label.gameObject().SetActive(!text.empty());
}

}  // namespace

void RewardReveal::Open(std::string_view name, std::string_view rarity, std::string_view kind,
                        std::string_view about) const {
    content->SetActive(true);
    title->SetText(Utf8::ToUpper(name));
    subtitle->SetText(RarityTexts::WithKind(rarity, kind));
    description->SetText(about);
    glow->SetColor(BaseSummon::backgroundGlow.At(rarity));
    circularGlow->SetColor(BaseSummon::circularGlow.At(rarity));
    rays->SetColor(BaseSummon::raysColor.At(rarity));
}

void RewardReveal::ShowEffect(int index, const Sprite* icon, std::string_view name) const {
    GameObject& badge = effectTransform->child(index);
    GameObject& row = *content->Find(kEffectRows.at(index));
    badge.SetActive(icon != nullptr);
    row.SetActive(icon != nullptr);
    if (!icon) return;
    badge.GetComponent<Image>()->SetSprite(icon);
    FillIconRow(row, icon, name);
}

void RewardsPopup::CleanUp() {
    PopupReferences::instance()->CheckForRateUsPopup();
}

void RewardsPopup::HidePages() {
    for (const Ref<GameObject>& page : {normalContent, newHero.content, newWeapon.content, newTrinket.content}) {
        page->SetActive(false);
    }
}

void RewardsPopup::SetRewardList(const RewardList& rewards, TooltipManager* tooltipManager) {
    if (singleRewardIcon && rewards.count() == 1) return SetReward(rewards.front(), tooltipManager);
    HidePages();
    normalContent->SetActive(true);
    if (singleRewardIcon) singleRewardIcon->gameObject().SetActive(false);
    FillRewardRows<RewardIcon>(*rewardListParent, *rewardListItem, rewards.count(), [&](RewardIcon& icon, int i) {
        icon.SetupRewardGraphics(rewards[i], false, tooltipManager);
        if (Strings::Contains(rewards[i]->missionId, "Mine")) icon.SetupDescriptionBelow(rewards[i]->missionId);
    });
    ShowUnlessEmpty(*rewardName, "");
    ShowUnlessEmpty(*rewardDetails, "");
}

void RewardsPopup::SetReward(const std::shared_ptr<Reward>& reward, TooltipManager* tooltipManager) {
    // A chest is open by now.
    const RewardList& held = ChestsManager::instance()->lastOpened;
    if (reward->rewardType == RewardType::Chest && !held.empty()) return SetRewardList(held, tooltipManager);
    if (!singleRewardIcon) return SetRewardList({reward}, tooltipManager);
    HidePages();
    if (Reveal(*reward)) return;
    normalContent->SetActive(true);
    rewardListParent->SetActive(false);
    singleRewardIcon->gameObject().SetActive(true);
    singleRewardIcon->SetupRewardGraphics(reward, false, tooltipManager);
    ShowNameAndDescription(*reward);
}

bool RewardsPopup::Reveal(const Reward& reward) {
    const std::string id = reward.GetPrimaryTag();
    if (reward.rewardType == RewardType::Hero) {
        HeroData* hero = HeroesManager::FindHero(id);
        if (!hero || !IsNewHero(*hero)) return false;
        ShowNewHero(*hero);
        return true;
    }
    if (reward.GetRewardRarity() <= ItemRarity::Common) return false;
    if (reward.rewardType == RewardType::Weapon && WeaponsManager::instance()->WeaponExists(id) && IsNewWeapon(id)) {
        ShowNewWeapon(*WeaponsManager::instance()->GetWeapon(id));
        return true;
    }
    if (reward.rewardType == RewardType::Trinket && TrinketsManager::TrinketExists(id) && IsNewTrinket(id)) {
        ShowNewTrinket(*TrinketsManager::GetTrinketModel(id));
        return true;
    }
    return false;
}

void RewardsPopup::ShowNameAndDescription(const Reward& reward) {
    if (reward.rewardType == RewardType::Hero) {
        const HeroData* hero = HeroesManager::FindHero(reward.GetPrimaryTag());
        ShowUnlessEmpty(*rewardName,
                        hero ? Locale::GetString("String_SHARD_PARAM", Locale::GetString(hero->id())) : "");
    } else {
        ShowUnlessEmpty(*rewardName, RewardsManager::GetRewardName(reward));
    }
    const bool isDescribed = reward.rewardType != RewardType::Hero && reward.rewardType != RewardType::Gold;
    ShowUnlessEmpty(*rewardDetails, isDescribed ? RewardsManager::GetRewardDescription(reward) : "");
}

void RewardsPopup::ShowNewHero(const HeroData& hero) {
    newHero.Open(Locale::GetString(hero.id()), hero.rarity(), EnumName(hero.heroClass()),
                 Locale::GetString(hero.descID()));
    const SkillTreeNode& ability = hero.skillTree().skills[SkillTree::kAbilityIndex];
    FillIconRow(*newHeroAbility, ability.icon, Locale::GetString(ability.titleID));
    if (const HeroSummonPreviewData* preview = spineData->Find(hero.id())) {
        SpineGVExtensions::SetSpineDataSkinAnim(*heroSpine, preview->puppet(), preview->skin, preview->summonAnimation,
                                                false);
    }
}

void RewardsPopup::ShowNewWeapon(Weapon& weapon) {
    const SpriteManager& sprites = *SpriteManager::instance();
    const Sprite* picture = sprites.GetWeaponSprite(weapon.id);
    newWeapon.Open(Locale::GetString(weapon.id), weapon.rarity, "String_Weapon",
                   SlotHint("String_Equip_On_Weapon_Slot", weapon.weaponClass));
    ShowGear(newWeapon, picture, weapon.rarity, [design = Ref<Weapon>(&weapon)](Vec3 position) {
        TooltipManager::gameplayInstance()->ShowWeaponTooltip(design, position);
    });
    const List<WeaponEffect>& effects = weapon.GetWeaponEffects();
    for (int i = 0; i < newWeapon.effectTransform->childCount(); ++i) {
        if (!picture || !effects.HasIndex(i) || effects[i].type == WeaponEffectType::None) {
            newWeapon.ShowEffect(i, nullptr, "");
            continue;
        }
        newWeapon.ShowEffect(i, sprites.GetWeaponEffectSprite(effects[i].type),
                             Locale::GetString(fmt::format("Effect_{}", EnumName(effects[i].type))));
    }
}

void RewardsPopup::ShowNewTrinket(const TrinketModel& trinket) {
    const SpriteManager& sprites = *SpriteManager::instance();
    newTrinket.Open(Locale::GetString(trinket.id), trinket.rarity, "String_Trinket",
                    SlotHint("String_Equip_On_Trinket_Slot", trinket.trinketType));
    ShowGear(newTrinket, sprites.GetTrinketSprite(trinket.id), trinket.rarity, [id = trinket.id](Vec3 position) {
        TooltipManager::gameplayInstance()->ShowTrinketTooltip(*TrinketsManager::GetTrinketModel(id), position);
    });
    for (int i = 0; i < newTrinket.effectTransform->childCount(); ++i) {
        if (!trinket.abilities.HasIndex(i)) {
            newTrinket.ShowEffect(i, nullptr, "");
            continue;
        }
        const TrinketAbility& ability = trinket.abilities[i];
        newTrinket.ShowEffect(i, sprites.GetTrinketEffectSprite(ability.iconName), Locale::GetString(ability.titleId));
    }
}

void RewardsPopup::ShowGear(const RewardReveal& page, const Sprite* picture, std::string_view rarity,
                            std::function<void(Vec3)> showTooltip) {
    page.image->SetSprite(picture);
    for (const Sprite* frame : weaponCategorySpritesList) {
        if (frame->name().ends_with(rarity)) page.holder->SetSprite(frame);
    }
    Button& button = *page.holder->GetComponent<Button>();
    button.RemoveAllListeners();
    button.AddListener([holder = page.holder, showTooltip = std::move(showTooltip)] {
        showTooltip(holder->transform().position() + kGearTooltipOffset);
    });
}

void SimpleRewardsPopup::SetRewardList(const RewardList& rewards, TooltipManager* tooltipManager) {
    const auto fill = [&](RewardIconClaimStatus& icon, int i) {
        icon.SetupRewardGraphics(rewards[i], false, tooltipManager);
        icon.UpdateClaimStatus(*rewards[i]);
    };
    FillRewardRows<RewardIconClaimStatus>(*rewardListParent, *rewardListItem, rewards.count(), fill);
}
