#include "heroes/screens/rules/NuggetsGenerator.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "heroes/screens/rules/NuggetButtons.h"
#include "heroes/wallet/InventoryManager.h"
#include "rewards/grant/RewardsManager.h"
#include "ui/currency/CurrencyHolder.h"
#include "ui/widgets/bars/ProgressBar.h"

REGISTER_COMPONENT(NuggetsGenerator)
REGISTER_COMPONENT(GuildNuggetsGenerator)

namespace {

struct NuggetOffer {
    int nuggets;
    int price;
};

constexpr NuggetOffer kCheapOffer{1, 100};
constexpr NuggetOffer kExpensiveOffer{10, 900};
constexpr int kGaugeSteps = 100;

}  // namespace

void NuggetsGenerator::OnStart() {
    currencyHolder->UpdateCurrency(ItemIds::kSugarloaf);
}

void NuggetsGenerator::SetValues() {
    buyNuggetsButton_CheapRef->SetButtonValues(kCheapOffer.nuggets, kCheapOffer.price);
    buyNuggetsButton_ExpensiveRef->SetButtonValues(kExpensiveOffer.nuggets, kExpensiveOffer.price);

    RewardsManager& rewards = *RewardsManager::instance();
    rewards.CollectNuggets();
    const float accrued = rewards.GetOfflineNuggets();
    const TimeSpan untilNext = rewards.GetTimeUntilNextNugget(accrued);
    const bool full = InventoryManager::generalInventory().Item(ItemIds::kNugget) >= rewards.maxNuggets();
    const int64_t seconds = full ? -1 : Math::TruncateToLong(untilNext.totalSeconds());
    if (std::exchange(shownSeconds, seconds) == seconds) return;

    progressBarRef->SetCustomText(full ? Locale::GetString("String_max_nuggets")
                                       : TimerUtility::FormatTimeInterval(untilNext));
    progressBarRef->SetValueMax(kGaugeSteps);
    progressBarRef->SetValueCurrent(Math::TruncateToInt(std::fmod(accrued, 1.f) * kGaugeSteps));
}

void GuildNuggetsGenerator::RefreshNuggetValues() {
    silverCurrencyHolderRef->UpdateCurrency(ItemIds::kSilverNugget);
    goldCurrencyHolderRef->UpdateCurrency(ItemIds::kGoldNugget);
}
