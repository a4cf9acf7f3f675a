/*
 * Shows one hero's power, damage and health beside either a strip of gear cards or a story text.
 * InitHeroInfo stores the hero and ends in Refresh, which writes the stats and then reopens a tab;
 * closing a weapon or trinket details menu runs the same Refresh. For the strip, PiecesOf pairs
 * the recommended designs with owned pieces or samples, a stable sort orders them, and ShowCards
 * turns them into cards.
 */
#include "heroes/screens/page/InfoTabMenu.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "core/numbers/NumberFormatter.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "heroes/screens/cards/TrinketItem.h"
#include "heroes/screens/cards/WeaponItem.h"
#include "heroes/screens/page/HeroPreview.h"
#include "heroes/wallet/InventoryManager.h"
#include "rewards/popups/RewardRows.h"
#include "ui/widgets/buttons/TabButton.h"
#include "ui/widgets/decor/TextWithAutoScroll.h"

REGISTER_COMPONENT(InfoTabMenu)
REGISTER_ACTIONS(InfoTabMenu, SetupBestWith, SetupBio)

namespace {

template <class Item>
struct StripEntry {
    std::shared_ptr<Item> item;
    bool owned;
};

// Every owned piece of each design, or else one made for show.
template <class Item>
List<StripEntry<Item>> PiecesOf(const List<std::string>& designs, const OrderedMap<int, std::shared_ptr<Item>>& owned,
                                auto designOf, auto makeSample) {
    List<StripEntry<Item>> entries;
    for (const std::string& design : designs) {
        // Comparing against this count tells whether the design matched an owned piece. With
        // designs A and B and two owned copies of A, the result is A, A and a sample of B: three
        // entries.
        const int before = entries.count();
        for (const auto& [id, item] : owned) {
            if (std::invoke(designOf, *item) == design) entries.push_back({item, true});
        }
        if (entries.count() == before) entries.push_back({makeSample(design), false});
    }
    return entries;
}

template <class Card, class Item>
void ShowCards(GameObject& holder, const GameObject& card, const List<StripEntry<Item>>& entries, bool inGame) {
    FillRewardRows<Card>(holder, card, entries.count(), [&](Card& view, int i) {
        view.SetData(entries[i].item.get(), !entries[i].owned, !entries[i].owned, true, false, inGame, false);
    });
    holder.SetActive(!entries.empty());
}

}  // namespace

void InfoTabMenu::OnEnable() {
    GlobalCallbacks::OnWeaponDetailsMenuClose.Register(this, &InfoTabMenu::Refresh);
    GlobalCallbacks::OnTrinketDetailsMenuClose.Register(this, &InfoTabMenu::Refresh);
}

void InfoTabMenu::OnDisable() {
    GlobalCallbacks::OnWeaponDetailsMenuClose.Unregister(this, &InfoTabMenu::Refresh);
    GlobalCallbacks::OnTrinketDetailsMenuClose.Unregister(this, &InfoTabMenu::Refresh);
    // Forgetting the tab lets the next opening choose by whether the hero has recommended gear,
    // not by the last tap.
    previouslySelectedTab = TabType::Default;
}

void InfoTabMenu::InitHeroInfo(HeroData& hero, bool inBattle) {
    heroData = &hero;
    inGame = inBattle;
    Refresh();
}

void InfoTabMenu::Refresh() {
    // A details menu can close before InitHeroInfo has supplied a hero.
    if (!heroData) return;
    statsParent->SetActive(heroData->IsHeroUnlocked(true));
    preview->SetCustomHero(*heroData);
    inGame ? ShowBattleStats() : ShowMapStats();
    SelectDefaultInformationTab();
}

void InfoTabMenu::ShowBattleStats() {
    for (const Ref<Hero>& hero : Party()) {
        if (hero->data.get() != heroData.get()) continue;
        // Refreshed before the reads below, so that they see the current loadout. A missing
        // special weapon yields a default number; ranged and melee weapons must exist.
        WeaponsManager::instance()->RefreshGameplayLoadout(*hero);
        ShowStats(hero->rangedWeapon->GetDamage(nullptr),
                  hero->specialWeapon ? hero->specialWeapon->GetDamage(nullptr) : GVNumber(),
                  hero->meleeWeapon->GetDamage(nullptr), hero->GetMaxHealth());
    }
}

void InfoTabMenu::ShowMapStats() {
    // The equipment multiplier is applied here to the three damage values, not to health. With
    // 1.2, a ranged damage of 100 is shown as 120.
    const float bonus = heroData->CalculateEquipBonus().multiplier;
    ShowStats(heroData->GetRangedDamage() * bonus, heroData->GetSpecialDamage() * bonus,
              heroData->GetMeleeDamage() * bonus, heroData->GetMaxHealth());
}

void InfoTabMenu::ShowStats(const GVNumber& ranged, const GVNumber& special, const GVNumber& melee,
                            const GVNumber& maxHealth) {
    power->SetText(NumberFormatter::FormatLong(heroData->GetHeroPower()));
    level->gameObject().SetActive(inGame);
    level->SetText(Locale::GetString("String_LVL_color", heroData->heroLevel()));
    primaryDamage->SetText(ranged.ToString());
    // The dash depends on the equipped weapon, not on the number passed in.
    secondaryDamage->SetText(heroData->GetEquippedWeapon(WeaponType::eSpecial) ? special.ToString() : "-");
    meleeDamage->SetText(melee.ToString());
    health->SetText(maxHealth.ToString());
}

void InfoTabMenu::SelectDefaultInformationTab() {
    // Default means that no tab was set up since the component was last disabled. SetupTab
    // overwrites it even when the choice was automatic, so later refreshes stay on that tab, also
    // for another hero.
    const bool bestWith = previouslySelectedTab == TabType::Default ? heroData->HasBestWith()
                                                                    : previouslySelectedTab == TabType::BestWithTab;
    bestWith ? SetupBestWith() : SetupBio();
}

void InfoTabMenu::SetupTab(TabType tabType) {
    previouslySelectedTab = tabType;
    const bool bio = tabType == TabType::BioTab;
    bestWithButton->SetState(bio ? TabButton::State::Default : TabButton::State::Selected);
    bioButton->SetState(bio ? TabButton::State::Selected : TabButton::State::Default);
    textWithAutoScroll->gameObject().SetActive(bio);
    strip->gameObject().SetActive(!bio);
    bestWithMessage->SetActive(!bio && !heroData->HasBestWith());
}

void InfoTabMenu::SetupBio() {
    SetupTab(TabType::BioTab);
    textWithAutoScroll->SetText(Locale::GetString(heroData->descLongID()));
}

void InfoTabMenu::SetupBestWith() {
    SetupTab(TabType::BestWithTab);
    ShowWeapons();
    ShowTrinkets();
    // Refresh can lead here too, so closing a details menu also returns the strip to its start.
    strip->SetHorizontalPosition(0);
}

void InfoTabMenu::ShowWeapons() {
    const auto makeSample = [](const std::string& design) {
        const auto sample = std::make_shared<WeaponData>();
        sample->LinkTemplate(*WeaponsManager::instance()->GetWeapon(design));
        return sample;
    };
    auto entries =
        PiecesOf(heroData->GetBestWithWeapons(), InventoryManager::weaponsData(), &WeaponData::weaponId, makeSample);
    // Tuples compare left to right in ascending order, so negated rarity and power put the highest
    // first, while the slot ascends. Rarity 5 becomes -5 and precedes rarity 3. Ownership is not
    // in the key: samples stand among owned pieces, and ties keep the order from PiecesOf.
    std::ranges::stable_sort(entries, {}, [](const StripEntry<WeaponData>& entry) {
        const WeaponData& weapon = *entry.item;
        return std::tuple(-GearItem::GetRarityInteger(weapon.weaponRarity), weapon.slot(), -weapon.power.Get());
    });
    ShowCards<WeaponItem>(*weaponsHolder, *weaponItem, entries, inGame);
}

void InfoTabMenu::ShowTrinkets() {
    const auto makeSample = [](const std::string& design) {
        return std::make_shared<TrinketInstance>(TrinketsManager::trinketModels.At(design));
    };
    auto entries = PiecesOf(heroData->GetBestWithTrinkets(), TrinketsManager::trinketCollection,
                            &TrinketInstance::trinketId, makeSample);
    std::ranges::stable_sort(entries, {}, [](const StripEntry<TrinketInstance>& entry) {
        const TrinketInstance& trinket = *entry.item;
        return std::tuple(-GearItem::GetRarityInteger(trinket.trinketRarity()), trinket.GetTrinketType(),
                          -trinket.power.Get());
    });
    ShowCards<TrinketItem>(*trinketsHolder, *trinketItem, entries, inGame);
}
