#pragma once

#include "liveops/tournament/CruxInfo.h"
#include "liveops/tournament/screens/CRUXSubMeniu.h"

class ButtonWrapper;
class CRUXUpgradeElement;
class CruxRushAccess;
class Label;

// Where the week's two currencies are spent.
class CRUXUpgradeMenu : public CRUXSubMeniu {
public:
    void RefreshMenu();

    DERIVED_FIELDS(CRUXSubMeniu, currency1, currency2, upgradeElements, okButtonRef, rushButton)

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnUpgradeStatCB(Crux::UpgradeType) { RefreshCurrencies(); }
    void RefreshCurrencies();
    void RefreshUpgradableElements();
    void OnOkPressed();

    // The knuckles and the gold bullets.
    Ref<Label> currency1, currency2;
    List<Ref<CRUXUpgradeElement>> upgradeElements;
    Ref<ButtonWrapper> okButtonRef;
    Ref<CruxRushAccess> rushButton;
};
