/*
 * Collects nuggets and checks the gauge on every update, while a separate routine decides once a
 * second whether the upgrade arrow is shown.
 */
#include "heroes/screens/rules/RulesButton.h"

#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "rewards/grant/RewardsManager.h"

REGISTER_COMPONENT(RulesShard)
REGISTER_COMPONENT(RulesButton)

namespace {
constexpr float kRulesArrowRefreshSeconds = 1;
}

void RulesShard::UpdateNuggetsNumbers() {
    if (!RewardsManager::exists()) return;
    RewardsManager::instance()->CollectNuggets();
    const int64_t owned = InventoryManager::generalInventory().Item(ItemIds::kNugget);
    const int capacity = RewardsManager::instance()->maxNuggets();
    // The text and fill are rewritten only when a number changes; the initial pair of -1 lets the
    // first reading through.
    if (shown == std::pair(owned, capacity)) return;
    shown = {owned, capacity};
    fillImage->SetFillAmount(static_cast<float>(owned) / static_cast<float>(capacity));
    progressText->SetText(fmt::format("{}/{}", owned, capacity));
}

void RulesButton::RefreshRulesButton() {
    upgradeArrow->SetActive(RulesManager::exists() && RulesManager::instance()->CanUpgradeRules());
}

// Checks before its first wait, so the arrow does not lag a second behind when the button is
// enabled.
Routine RulesButton::KeepRefreshing() {
    while (true) {
        RefreshRulesButton();
        co_await Seconds(kRulesArrowRefreshSeconds);
    }
}
