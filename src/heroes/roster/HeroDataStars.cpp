// A hero's stars: shards buy them unasked up to the unlock, and the player buys the rest with shards and tokens.
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/tables/HeroTables.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "state/save/GameStateManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/sound/SoundManager.h"

namespace {

List<CurrencyValue> EvolutionPrice(const HeroData& hero, const HeroUpgradeEntry& step) {
    return {{ItemIds::kToken, step.Cost}, {ItemIds::Shard(hero.id()), step.Shards}};
}

}  // namespace

bool HeroData::IsHeroUnlocked(bool checkForAutoUpgrade) {
    if (checkForAutoUpgrade) CheckForHeroAutoUpgrade();
    return IsHeroUnlocked();
}

void HeroData::CheckForHeroAutoUpgrade() {
    // Listeners to the wallet ask whether heroes are unlocked, between the payment for a star and the star itself.
    if (payingForStar || !InventoryManager::exists() || !HeroesManager::exists()) return;

    while (stars() < unlockRequiredStars()) {
        const HeroUpgradeEntry* step = HeroesManager::instance()->GetHeroUpgradeData(*this);
        if (!step || InventoryManager::instance()->GetShardsForHero(id()) < step->Shards) return;
        BuyAutomaticStar(*step);
    }
    if (IsHeroUnlocked()) return;
    SetHeroLockState(LockState::Unlocked);
    GlobalCallbacks::OnCharacterUnlock.NotifyAction(id());
}

void HeroData::BuyAutomaticStar(const HeroUpgradeEntry& step) {
    payingForStar = true;
    Errors::Guard("HeroData", [&] { InventoryManager::instance()->PayCurrency(ItemIds::Shard(id()), step.Shards); });
    payingForStar = false;

    const bool unlocks = ++heroMetaSave.stars == unlockRequiredStars();
    // Before anyone hears of the star, or an observer's question would announce the unlock a second time.
    if (unlocks) SetHeroLockState(LockState::Unlocked);
    AnnounceNewStar();
    if (unlocks) WelcomeToRoster();
    GameStateManager::Instance()->RequestSave();
}

void HeroData::WelcomeToRoster() {
    GlobalCallbacks::OnCharacterUnlock.NotifyAction(id());
    GenerateDefaultWeapons();

    const Ref<AnalyticsManager> analytics = AnalyticsManager::instance();
    analytics->SendHeroObtainEvent(*this);
    analytics->UpdateHeroesStatus();
    analytics->SendAdjustEvent("character_unlock");
    if (rarity() == "3Epic") analytics->SendAdjustEvent("epic_unlock");
}

void HeroData::AnnounceNewStar() {
    NotificationCenter::PostNotification("HeroStarIncreased", this);
    NotificationCenter::PostNotification("InvalidateCache");
}

bool HeroData::CanEvolve() const {
    const HeroUpgradeEntry* step = HeroesManager::instance()->GetHeroUpgradeData(*this);
    return stars() < kMaxStars && step && InventoryManager::instance()->CanPayCurrencies(EvolutionPrice(*this, *step));
}

void HeroData::EvolveHero() {
    const HeroUpgradeEntry* step = HeroesManager::instance()->GetHeroUpgradeData(*this);
    if (!step) return;
    const List<CurrencyValue> price = EvolutionPrice(*this, *step);
    if (!InventoryManager::instance()->CanPayCurrencies(price)) return;

    const Ref<AnalyticsManager> analytics = AnalyticsManager::instance();
    InventoryManager::instance()->PayCurrencies(price);
    analytics->UpdateCurrencyAmount(ItemIds::kToken);
    ++heroMetaSave.stars;
    GameStateManager::Instance()->RequestSave();

    GlobalCallbacks::OnHeroEvolved.NotifyAction(this);
    SoundManager::instance()->PlaySound("hero_star_up");
    AnnounceNewStar();
    analytics->SendHeroEvolveEvent(*this, stars(), {{ItemIds::kToken, -step->Cost}});
    analytics->UpdateHeroesStatus();
    analytics->SendAdjustEvent("evolution");
}
