#include "heroes/screens/page/HeroTabMenu.h"

#include "battle/combat/heroes/Hero.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/numbers/NumberFormatter.h"
#include "core/tables/Tables.h"
#include "engine/base/Strings.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/gear/TrinketInstance.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/roster/SquadData.h"
#include "heroes/roster/SquadPanel.h"
#include "heroes/screens/collections/TrinketDetailsMenu.h"
#include "heroes/screens/collections/WeaponDetailsMenu.h"
#include "heroes/screens/equip/EquipTrinketMenu.h"
#include "heroes/screens/equip/LodoutMenu.h"
#include "heroes/screens/page/HeroEvolvePopup.h"
#include "heroes/screens/page/HeroGearSlot.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/screens/page/HeroPreview.h"
#include "heroes/screens/page/HeroTabEffectsManager.h"
#include "heroes/screens/page/PageLinks.h"
#include "heroes/screens/shards/HeroProgressBar.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/model/MissionManager.h"
#include "rewards/grant/RewardsManager.h"
#include "rewards/model/Reward.h"
#include "state/save/GameStateManager.h"
#include "tutorial/hints/TutorialStateMachine.h"
#include "ui/menus/MenuController.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/tooltips/TooltipManager.h"

REGISTER_COMPONENT(HeroTabMenu)
REGISTER_ACTIONS(HeroTabMenu, UpgradeHero, ConvertShardsToDogTags, AutoEquip, UnequipAll, ShowSlotDetails, ToggleLock,
                 ShootHero, ShowWeaponTooltip, ShowTrinketTooltip, ShowEquipmentBonusTooltip)

namespace {

constexpr std::string_view kNoSetBonus = "None";

int64_t OwnedTokens() {
    return InventoryManager::generalInventory().Item(ItemIds::kToken);
}

// What stands out in white is the price or, while it cannot be paid, the balance.
std::string EvolveLabel(int64_t cost, bool affordable) {
    const auto paint = [](std::string_view color, const std::string& text) {
        return fmt::format("<color={}>{}</color>", color, text);
    };
    const std::string_view dark = affordable ? "#534900" : "#434343";
    return fmt::format("{} <sprite index=0> {} / {}", paint(dark, Locale::GetString("String_evolve")),
                       paint(affordable ? dark : "white", NumberFormatter::FormatLong(OwnedTokens())),
                       paint(affordable ? "white" : dark, NumberFormatter::FormatLong(cost)));
}

void ExplainInCentre(std::string_view textKey, std::string_view titleKey) {
    TooltipManager::gameplayInstance()->ShowTooltip(Locale::GetString(textKey), Locale::GetString(titleKey),
                                                    Vec3(Screen::width() / 2, Screen::height() / 2, 0));
}

}  // namespace

void HeroTabMenu::OnStart() {
    GlobalCallbacks::OnWeaponDetailsMenuClose.Register(this, &HeroTabMenu::SetLockState);
    GlobalCallbacks::OnTrinketDetailsMenuClose.Register(this, &HeroTabMenu::SetLockState);
    GlobalCallbacks::OnHeroShardsAdded.Register(this, &HeroTabMenu::OnShardsAdded);
}

// A purchase can arrive at any time, and unlock the hero.
void HeroTabMenu::OnShardsAdded(const std::string& heroId, int) {
    if (heroData && heroData->id() == heroId && gameObject().activeInHierarchy()) Refresh(true);
}

bool HeroTabMenu::IsUnlocked() const {
    return heroData->IsHeroUnlocked(true);
}

int64_t HeroTabMenu::OwnedShards() const {
    return InventoryManager::instance()->GetShardsForHero(heroData->id());
}

int64_t HeroTabMenu::DogTagsForShards() const {
    return OwnedShards() * HeroProgressBar::DogTagsPerShard(heroData->rarity());
}

void HeroTabMenu::InitHeroInfo(HeroData& hero, bool inBattle) {
    heroTabEffectsManager->StopEffects();
    ForceRefreshHeroData(hero, inBattle);
    lastBonus = hero.CalculateEquipBonus().tier;
    Refresh(true);
}

void HeroTabMenu::ForceRefreshHeroData(HeroData& hero, bool inBattle) {
    heroData = &hero;
    inGame = inBattle;
}

void HeroTabMenu::Refresh(bool refreshHeroPreview) {
    if (!heroData) return;
    UpdateLockedStatus();
    if (inGame) RearmHeroInBattle();
    for (const Ref<HeroGearSlot>& slot : slots) slot->Draw(*heroData);
    SetUnequipState();
    SetHeroData();
    SetFavoriteWeapons();
    SetEquipmentBonus();
    SetShardsAndStars();
    if (refreshHeroPreview) preview->SetCustomHero(*heroData);
    SetExchangeArea();
    SetEvolveArea();
}

void HeroTabMenu::UpdateLockedStatus() {
    const bool unlocked = IsUnlocked();
    const bool canEquip = unlocked && !(inGame && MissionManager::instance()->IsFTUEMissionActive());
    autoEquip->SetActive(canEquip);
    unequipAll->SetActive(canEquip);
    statsParent->SetActive(unlocked);
    heroUnlockMessage->gameObject().SetActive(!unlocked);
    heroUnlockMessage->SetText(Locale::GetString("String_hero_unlocks_stars", heroData->unlockRequiredStars()));
}

void HeroTabMenu::RearmHeroInBattle() {
    for (const Ref<Hero>& hero : Party()) {
        if (hero->data.get() == heroData.get()) WeaponsManager::instance()->RefreshGameplayLoadout(*hero);
    }
}

void HeroTabMenu::SetHeroData() {
    heroTabEffectsManager->UpdateDone();
    power->SetText(NumberFormatter::FormatLong(heroData->GetHeroPower()));
    level->gameObject().SetActive(inGame);
    level->SetText(Locale::GetString("String_LVL_color", heroData->heroLevel()));
    HeroesManager::instance()->squadData->FillSquadInfo(*heroData, *squads, true, true);
}

void HeroTabMenu::SetFavoriteWeapons() {
    std::string text;
    for (const std::string& type : heroData->favWeapons())
        text += (text.empty() ? "" : " & ") + Locale::GetString("String_fav_" + Strings::Replace(type, " ", "_"));
    favoriteWeapons->SetText(Utf8::ToUpper(text.empty() ? Locale::GetString("String_None") : text));
}

std::string HeroTabMenu::BonusLine() const {
    const EquipBonus bonus = heroData->CalculateEquipBonus();
    if (bonus.tier == kNoSetBonus) return Utf8::ToUpper(Locale::GetString("String_no_rarity_bonus"));
    return Utf8::ToUpper(fmt::format("{0:.2f}x {1} {0:.2f}x {2}", bonus.multiplier, Locale::GetString("String_dmg"),
                                     Locale::GetString("String_hp")));
}

void HeroTabMenu::SetEquipmentBonus() {
    const std::string_view tier = heroData->CalculateEquipBonus().tier;
    const bool active = tier != kNoSetBonus;
    for (const Ref<GameObject>& icon : equipmentBonus) icon->SetActive(icon->name() == tier);
    equipmentBonusText->SetText(BonusLine());
    equipmentBonusText->SetColor(active ? bonusColor : noBonusColor);
    bonusParticle->SetActive(active);
    NotificationCenter::PostNotification("InvalidateCache", heroData);
}

void HeroTabMenu::SetShardsAndStars() {
    const bool unlocked = IsUnlocked();
    heroProgressBar->SetHeroShardImage(SpriteManager::instance()->GetHeroShardSprite(heroData->id()));
    heroProgressBar->AddHeroDataValues(HeroesManager::instance()->GetHeroShardProgress(*heroData),
                                       unlocked ? ShardDisplay::Unlocked : ShardDisplay::Locked);
    for (int index = 0; index < stars.count(); ++index) {
        stars[index]->SetActive(unlocked && index < heroData->stars());
        lockedStars[index]->SetActive(!unlocked && index < heroData->unlockRequiredStars());
    }
}

void HeroTabMenu::SetExchangeArea() {
    exchangeButton->gameObject().SetActive(heroData->stars() >= HeroData::kMaxStars);
    exchangeButton->SetInteractable(OwnedShards() != 0);
    exchangeValueText->SetText(fmt::format("{} <color=white>{}</color> <sprite index=0>",
                                           Locale::GetString("String_Convert_Shards_To"), DogTagsForShards()));
}

void HeroTabMenu::SetEvolveArea() {
    const HeroUpgradeEntry* step = IsUnlocked() ? HeroesManager::instance()->GetHeroUpgradeData(*heroData) : nullptr;
    const bool affordable = step && heroData->CanEvolve();
    upgradeButton->gameObject().SetActive(step != nullptr);
    upgradeButton->SetInteractable(affordable);
    upgradeGlow->SetActive(affordable);
    redirectButton->gameObject().SetActive(false);
    if (!step) return;

    evolveText->SetText(EvolveLabel(step->Cost, affordable));
    if (affordable || MissionManager::instance()->IsFTUEMissionActive()) return;
    const bool hasShards = OwnedShards() >= step->Shards;
    redirectButton->gameObject().SetActive(true);
    redirectButton->RemoveAllListeners();
    redirectButton->AddListener(this, hasShards ? &HeroTabMenu::RedirectToDeals : &HeroTabMenu::RedirectToSummon);
}

void HeroTabMenu::UpgradeHero() {
    if (!IsUnlocked()) return;
    if (!heroData->CanEvolve()) return Refresh(false);
    heroEvolvePopup->SetHeroValuesBeforeEvolve(*heroData);
    heroData->EvolveHero();
    heroEvolvePopup->SetHeroValuesAfterEvolve(*heroData);
    Refresh(false);
    heroEvolvePopup->ShowEvolveScreen(*heroData);
}

void HeroTabMenu::ConvertShardsToDogTags() {
    const auto reward =
        std::make_shared<Reward>(RewardType::DogTag, ItemIds::kDogTag, static_cast<float>(DogTagsForShards()));
    InventoryManager::instance()->RemoveInventoryItem(ItemIds::Shard(heroData->id()), OwnedShards());
    RewardsManager::instance()->CollectReward(*reward);
    GameStateManager::Instance()->RequestSave();
    PopupReferences::instance()->ShowRewardsPopup(reward);
    Refresh(false);
}

void HeroTabMenu::RedirectToSummon() {
    const int64_t missing = HeroesManager::instance()->GetHeroUpgradeData(*heroData)->Shards - OwnedShards();
    OfferRedirect("String_RedirectPopup_Shards", "String_RedirectPopup_Button_Shards", missing, PageLinks::OpenSummons);
}

void HeroTabMenu::RedirectToDeals() {
    const int64_t missing = HeroesManager::instance()->GetHeroUpgradeData(*heroData)->Cost - OwnedTokens();
    OfferRedirect("String_RedirectPopup_Tokens", "String_RedirectPopup_Button_Deals", missing, PageLinks::OpenDeals);
}

void HeroTabMenu::OfferRedirect(const std::string& titleKey, std::string_view buttonKey, int64_t missing,
                                Callback open) {
    // A battle goes on under the page, and may have paid the rest since it was drawn.
    if (missing <= 0) return Refresh(false);
    const std::string text = Locale::GetString(titleKey + "_Desc", fmt::format("<color=yellow>{}</color>", missing),
                                               Locale::GetString(heroData->id()), heroData->stars() + 1);
    const auto leave = [this, open] {
        redirectPopup->DisableObject();
        open();
    };
    redirectPopup = PopupReferences::instance()->ShowGenericPopup(Locale::GetString(titleKey), text, {this, leave});
    redirectPopup->SetOkCancel(Locale::GetString(buttonKey), Locale::GetString("String_cancel"));
}

void HeroTabMenu::AutoEquip() {
    if (!IsUnlocked()) return;
    heroPowerBeforeUpgrade = heroData->GetHeroPower();
    bool equippedAny = false;
    for (const Ref<HeroGearSlot>& slot : slots) {
        const GVNumber before = slot->ValueOf(*heroData);
        if (!slot->EquipBest(*heroData)) continue;
        SetItemValueChanged(slot->category, before, false);
        SetItemValueChanged(slot->category, slot->ValueOf(*heroData), true);
        equippedAny = true;
    }
    Refresh(true);
    ShowItemsValuesChanged();
    if (equippedAny) return;
    // The arrows go by strength alone.
    const bool keepsWeaker =
        std::ranges::any_of(slots, [this](const auto& slot) { return slot->HasStrongerSpare(*heroData); });
    ExplainInCentre(keepsWeaker ? "String_auto_equip_keeps_gear" : "String_nothing_better_to_equip",
                    "String_auto_equip");
}

void HeroTabMenu::UnequipAll() {
    if (!IsUnlocked()) return;
    heroPowerBeforeUpgrade = heroData->GetHeroPower();
    for (const Ref<HeroGearSlot>& slot : slots) {
        const GVNumber value = slot->ValueOf(*heroData);
        if (slot->Unequip(*heroData)) SetItemValueChanged(slot->category, value, false);
    }
    Refresh(true);
    ShowItemsValuesChanged();
}

void HeroTabMenu::ShowSlotDetails(int slot) {
    if (!IsUnlocked()) return;
    heroPowerBeforeUpgrade = heroData->GetHeroPower();
    GearItem* item = slots[slot]->ItemOf(*heroData);
    if (auto* trinket = dynamic_cast<TrinketInstance*>(item)) {
        MenuController::instance()->GetTrinketDetailsMenu(inGame)->ShowContent(*trinket, inGame, true, true);
    } else if (auto* weapon = dynamic_cast<WeaponData*>(item)) {
        MenuController::instance()->GetWeaponDetailsMenu(inGame)->ShowContent(*weapon, inGame, true, true);
    } else if (const auto type = TryParseEnum<TrinketType>(slots[slot]->category)) {
        MenuController::instance()->GetEquipTrinketMenu(inGame)->ShowContent(nullptr, *type, *heroData, inGame);
    } else {
        MenuController::instance()->GetEquipWeaponMenu(inGame)->ShowEmptySlot(slots[slot]->category, *heroData, inGame);
    }
    if (slots[slot]->category == "Ranged") {
        TutorialStateMachine::Instance().TriggerCondition(TutorialCondition::UpWeapon_ShowWeaponMenuCondition);
    }
}

void HeroTabMenu::ToggleLock(int slot) {
    GearItem* item = IsUnlocked() ? slots[slot]->ItemOf(*heroData) : nullptr;
    if (item) item->isLocked = !item->isLocked;
    GameStateManager::Instance()->RequestSave();
    SetLockState();
}

void HeroTabMenu::SetLockState() {
    if (!heroData) return;
    for (const Ref<HeroGearSlot>& slot : slots) slot->DrawLock(*heroData);
    SetUnequipState();
}

void HeroTabMenu::SetUnequipState() {
    const auto canUnequip = [this](const Ref<HeroGearSlot>& slot) { return slot->CanUnequip(*heroData); };
    unequipAll->GetComponent<Button>()->SetInteractable(std::ranges::any_of(slots, canUnequip));
}

void HeroTabMenu::ShootHero() {
    if (!IsUnlocked()) return;
    preview->ShootHero();
    heroTabEffectsManager->ShowSpeechBubble(heroData->id());
}

void HeroTabMenu::ShowWeaponTooltip() {
    ExplainInCentre("String_Weapon_Slots_Info", "String_weapon_info");
}

void HeroTabMenu::ShowTrinketTooltip() {
    ExplainInCentre("String_Trinket_Slots_Info", "String_trinket_info");
}

void HeroTabMenu::ShowEquipmentBonusTooltip() {
    ExplainInCentre("String_Equipment_Bonus_Desc", "String_Equipment_Bonus");
}

void HeroTabMenu::SetItemValueChanged(const std::string& category, const GVNumber& value, bool positive) {
    if (!gameObject().activeInHierarchy()) return;
    ItemValueChanged& change = itemValueChanged[category];
    (positive ? change.gained : change.lost) += value;
}

void HeroTabMenu::ShowItemsValuesChanged() {
    if (!gameObject().activeInHierarchy()) return;
    for (const Ref<HeroGearSlot>& slot : slots) {
        const auto [gained, lost] = std::exchange(itemValueChanged[slot->category], {});
        if (gained == lost) continue;
        const bool positive = gained > lost;
        heroTabEffectsManager->UpdateFlyingText(
            (positive ? gained - lost : lost - gained).ToStringDecimal(), slot->gameObject(),
            slot->holdsTrinkets() ? AnimTypes::ToLeft : AnimTypes::ToRight, positive);
        heroTabEffectsManager->UpdatePowerValue(heroPowerBeforeUpgrade, heroData->GetHeroPower());
    }
    const std::string_view bonus = heroData->CalculateEquipBonus().tier;
    if (bonus != lastBonus && bonus != kNoSetBonus)
        heroTabEffectsManager->UpdateBonusFlyingText(BonusLine(), equipmentBonusText->gameObject());
    lastBonus = bonus;
}
