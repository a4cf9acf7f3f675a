/*
 * Supplies the trinket's side of the shared gear logic: its health, the power derived from that,
 * its upgrade rows and its access to a hero's slot. Upgrade and Evolve check the step, pay for it,
 * drop both cached powers and only then tell listeners and analytics.
 */
#include "heroes/gear/TrinketInstance.h"

#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/roster/HeroData.h"
#include "telemetry/analytics/AnalyticsManager.h"

// The model must not be null. Members are initialised in the order of their declaration, so
// trinketId is read before the pointer is moved away, and slot after trinketModel is set. A type
// that names no slot becomes Invalid.
TrinketInstance::TrinketInstance(std::shared_ptr<TrinketModel> model)
    : trinketId(model->id),
      trinketModel(std::move(model)),
      powerNext([this] { return GetNextTrinketPower(); }),
      slot(TryParseEnum<TrinketType>(trinketType()).value_or(TrinketType::Invalid)) {}

void TrinketInstance::EquipOnHero(std::string i_heroId) {
    SetUsed(std::move(i_heroId));
    // Sent after the change, so listeners find the new holder. Unequipping comes through here too,
    // with an empty id.
    NotificationCenter::PostNotification("InvalidateCache");
}

GVNumber TrinketInstance::GetTrinketHealth() const {
    return GVNumber(baseValue()) * GetUpgradeMultiplier();
}

int64_t TrinketInstance::GetPower() const {
    return PowerOf(trinketRarity(), GetTrinketHealth());
}

int64_t TrinketInstance::GetNextTrinketPower() const {
    // A temporary trinket of the same design, with no holder and outside the collection, takes the
    // next step instead of this one. With no step left, the result is the current power.
    TrinketInstance preview(trinketModel);
    CopyNextStepTo(preview);
    return preview.GetPower();
}

std::string TrinketInstance::GetAbilityTitle(int index) const {
    return abilities().HasIndex(index) ? Locale::GetString(abilities()[index].titleId) : "";
}

std::string TrinketInstance::GetAbilityDescription(int index, bool showUpgrade) const {
    return abilities().HasIndex(index) ? abilities()[index].GetDescriptionForStars(stars, showUpgrade) : "";
}

float TrinketInstance::GetAbilityValue(int index) const {
    return abilities().HasIndex(index) && stars >= 1 ? abilities()[index].GetValueForStars(stars) : 0;
}

float TrinketInstance::GetAbilityDuration(int index) const {
    return abilities().HasIndex(index) && stars >= 1 ? abilities()[index].GetDurationForStars(stars) : 0;
}

const GearUpgradeRows& TrinketInstance::upgradeRows() const {
    return TrinketsManager::GetTrinketUpgradeData(*this);
}

void TrinketInstance::Upgrade() {
    if (!CanUpgrade()) return;
    const List<CurrencyValue> paid = BuyLevel();
    // Comes before the notifications, or listeners that read the power would get the value from
    // before the level-up.
    InvalidatePower();
    AnalyticsManager::instance()->SendTrinketUpgradeEvent(*this, level, stars, paid);
    GlobalCallbacks::OnTrinketUpgraded.NotifyAction(this);
    NotificationCenter::PostNotification("TrinketUpgrade", this);
    NotificationCenter::PostNotification("InvalidateCache");
}

void TrinketInstance::Evolve() {
    if (!CanEvolve()) return;
    const List<CurrencyValue> paid = BuyStar();
    // Both powers depend on stars and level, so they are dropped before anyone hears of the
    // evolution.
    InvalidatePower();
    GlobalCallbacks::OnTrinketEvolved.NotifyAction(this);
    NotificationCenter::PostNotification("TrinketEvolve", this);
    NotificationCenter::PostNotification("InvalidateCache");
    AnalyticsManager::instance()->SendTrinketEvolveEvent(*this, level, stars, paid);
    AnalyticsManager::instance()->UpdateTrinketStatus();
}

GearItem* TrinketInstance::GetOccupant(const HeroData& hero) const {
    return hero.GetEquippedTrinketOnSlot(slot);
}

void TrinketInstance::EnterSlot(HeroData& hero) {
    hero.EquipTrinket(*this);
}

void TrinketInstance::LeaveSlot(HeroData& hero) {
    hero.UnequipTrinket(*this);
}

void TrinketInstance::InvalidatePower() {
    power.Invalidate();
    powerNext.Invalidate();
}
