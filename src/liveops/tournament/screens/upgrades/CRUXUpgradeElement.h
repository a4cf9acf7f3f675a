#pragma once

#include "engine/scene/Component.h"
#include "liveops/tournament/CruxInfo.h"

class ButtonWrapper;
class CruxUpgradeInfo;
class Image;
class Label;

// One upgrade at a glance: its picture, what it gives now, and how far it has been bought.
class CRUXSmallUpgradeItem : public Component {
public:
    virtual void RefreshUpgradeInfo();
    void ShowTooltip();

    FIELDS(upgradeInfo, title, progres, icon)

protected:
    void OnEnable() override { RefreshUpgradeInfo(); }

    Ref<CruxUpgradeInfo> upgradeInfo;

private:
    void SetProgress();

    Ref<Label> title;
    Ref<Image> progres, icon;
};

// The same, with the next level and the button that buys it.
class CRUXUpgradeElement : public CRUXSmallUpgradeItem {
public:
    void RefreshUpgradeInfo() override;

    DERIVED_FIELDS(CRUXSmallUpgradeItem, increaseTextRef, upgradeButtonRef, nucklesValueTextRef, bulletsValueTextRef,
                   upgradeMaxLevelText)

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnUpgradeStatCB(Crux::UpgradeType) { RefreshUpgradeInfo(); }
    void OnUpgradeButtonPressed();

    Ref<Label> increaseTextRef, nucklesValueTextRef, bulletsValueTextRef, upgradeMaxLevelText;
    Ref<ButtonWrapper> upgradeButtonRef;
};
