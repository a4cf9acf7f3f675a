// The popup factory's operations for the zeppelin and for the pigeon's offer.

#include "engine/ui/Canvas.h"
#include "liveops/offers/pigeon/screens/AdPopup.h"
#include "liveops/offers/zeppelin/screens/BigPopup_AdLocked.h"
#include "liveops/offers/zeppelin/screens/BigPopup_Zeppelin.h"
#include "online/session/OnlineManager.h"
#include "ui/popups/PopupReferences.h"

void PopupReferences::ShowAdLocationLockedPopup() {
    Open<BigPopup_AdLocked>(bigPopupLockedAd);
}

void PopupReferences::ShowZeppelinPopup(Callback onDismiss) {
    if (OnlineManager::instance()->IsCurrentTimeValid()) {
        Open<BigPopup_Zeppelin>(zeppelinPopupTemplate, std::move(onDismiss));
    } else {
        ShowActionNotAvailableOfflinePopup();
    }
}

Ref<AdPopup> PopupReferences::CreateAdPopup(std::shared_ptr<Reward> reward) {
    const auto popup = Open<AdPopup>(adPopupRef);
    popup->SetReward(std::move(reward), false);
    return popup;
}

Ref<AdPopup> PopupReferences::ShowAdFinishedPopup(std::shared_ptr<Reward> reward) {
    const auto popup = Open<AdPopup>(adFinishedPopupRef);
    popup->SetReward(std::move(reward), true);
    return popup;
}
