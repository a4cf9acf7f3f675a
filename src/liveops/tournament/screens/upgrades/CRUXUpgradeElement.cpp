#include "liveops/tournament/screens/upgrades/CRUXUpgradeElement.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/tournament/CruxPurchases.h"
#include "liveops/tournament/CruxUpgradeInfo.h"
#include "state/tuning/GameVars.h"
#include "ui/sound/SoundManager.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(CRUXSmallUpgradeItem)
REGISTER_ACTIONS(CRUXSmallUpgradeItem, ShowTooltip)
REGISTER_COMPONENT(CRUXUpgradeElement)

namespace {

std::optional<int64_t> AmountIn(const List<CurrencyValue>* cost, std::string_view itemId) {
    if (!cost) return std::nullopt;
    for (const auto& [id, amount] : *cost) {
        if (id == itemId) return amount;
    }
    return std::nullopt;
}

}  // namespace

void CRUXSmallUpgradeItem::RefreshUpgradeInfo() {
    title->SetText(upgradeInfo->Title());
    if (const Sprite* picture = upgradeInfo->RuleSprite()) icon->SetSprite(picture);
    SetProgress();
}

void CRUXSmallUpgradeItem::SetProgress() {
    const CruxManager& crux = *CruxManager::instance();
    const int level = crux.IsJoined() ? crux.GetUpgradeLevel(upgradeInfo->ItemType()) : 0;
    progres->SetFillAmount(static_cast<float>(level) / GameVars::CruxMaxUpgrade);
}

void CRUXSmallUpgradeItem::ShowTooltip() {
    TooltipManager::gameplayInstance()->ShowTooltip(upgradeInfo->Tooltip(), "", TooltipManager::Above(rectTransform()));
}

void CRUXUpgradeElement::OnEnable() {
    CRUXSmallUpgradeItem::OnEnable();
    GlobalCallbacks::OnCruxStatUpgraded.Register(this, &CRUXUpgradeElement::OnUpgradeStatCB);
}

void CRUXUpgradeElement::OnDisable() {
    GlobalCallbacks::OnCruxStatUpgraded.Unregister(this, &CRUXUpgradeElement::OnUpgradeStatCB);
}

void CRUXUpgradeElement::RefreshUpgradeInfo() {
    CRUXSmallUpgradeItem::RefreshUpgradeInfo();
    if (!CruxManager::instance()->IsJoined()) return;
    const List<CurrencyValue>* cost = CruxManager::instance()->GetUpgradeCost(upgradeInfo->ItemType());
    const std::optional<int64_t> knuckles = AmountIn(cost, Crux::kKnuckle);
    const std::optional<int64_t> bullets = AmountIn(cost, Crux::kGoldBullet);
    const bool forSale = knuckles && bullets;

    const std::string about = upgradeInfo->ItemDescription();
    increaseTextRef->SetText(forSale ? upgradeInfo->UpgradeDescription() + "\n" + about : about);
    upgradeMaxLevelText->SetText(Locale::GetString("String_max_level_reached"));
    upgradeMaxLevelText->gameObject().SetActive(!forSale);
    upgradeButtonRef->gameObject().SetActive(forSale);
    if (!forSale) return;

    nucklesValueTextRef->SetText(std::to_string(*knuckles));
    bulletsValueTextRef->SetText(std::to_string(*bullets));
    const bool affordable = InventoryManager::instance()->CanPayCurrencies(*cost);
    upgradeButtonRef->SetActionCallback(affordable ? Callback(this, &CRUXUpgradeElement::OnUpgradeButtonPressed)
                                                   : Callback());
}

void CRUXUpgradeElement::OnUpgradeButtonPressed() {
    if (Crux::BuyUpgrade(upgradeInfo->ItemType())) SoundManager::instance()->PlaySoundEffect("weapon_upgrade");
}
