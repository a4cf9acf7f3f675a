#include "liveops/tournament/screens/upgrades/CRUXUpgradeMenu.h"

#include "core/events/GlobalCallbacks.h"
#include "engine/text/Label.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/tournament/screens/CRUXMenu.h"
#include "liveops/tournament/screens/CRUXProgressMenu.h"
#include "liveops/tournament/screens/upgrades/CRUXRushPopup.h"
#include "liveops/tournament/screens/upgrades/CRUXUpgradeElement.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(CRUXUpgradeMenu)

void CRUXUpgradeMenu::OnCreate() {
    rushButton->rushed.Add(this, &CRUXUpgradeMenu::RefreshCurrencies);
    rushButton->rushed.Add(this, &CRUXUpgradeMenu::RefreshUpgradableElements);
}

void CRUXUpgradeMenu::OnEnable() {
    CRUXSubMeniu::OnEnable();
    GlobalCallbacks::OnCruxStatUpgraded.Register(this, &CRUXUpgradeMenu::OnUpgradeStatCB);
}

void CRUXUpgradeMenu::OnDisable() {
    CRUXSubMeniu::OnDisable();
    GlobalCallbacks::OnCruxStatUpgraded.Unregister(this, &CRUXUpgradeMenu::OnUpgradeStatCB);
}

void CRUXUpgradeMenu::RefreshMenu() {
    okButtonRef->SetActionCallback({this, &CRUXUpgradeMenu::OnOkPressed});
    RefreshCurrencies();
}

void CRUXUpgradeMenu::RefreshCurrencies() {
    currency1->SetText(std::to_string(InventoryManager::generalInventory().Item(Crux::kKnuckle)));
    currency2->SetText(std::to_string(InventoryManager::generalInventory().Item(Crux::kGoldBullet)));
}

void CRUXUpgradeMenu::RefreshUpgradableElements() {
    for (CRUXUpgradeElement* row : upgradeElements) row->RefreshUpgradeInfo();
}

void CRUXUpgradeMenu::OnOkPressed() {
    CRUXMenu::instance()->progressMenu->ShowFromLeft(this, true, AnimationTypes::RectTransform);
}
