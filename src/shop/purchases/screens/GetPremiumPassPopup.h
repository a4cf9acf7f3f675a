#pragma once

#include "ui/popups/BasePopup.h"

class ButtonWrapper_UI2;
class IAPProduct;
class RewardIcon;
namespace Gravewild::Events {
struct EventModel;
}

// Sells an event's premium pass. PremiumPasses grants it, whether or not this popup is still there by then.
class GetPremiumPassPopup : public BasePopup {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;
    // Closes the popup without an event.
    void SetDescriptor(std::shared_ptr<Gravewild::Events::EventModel> event);

    DERIVED_FIELDS(BasePopup, purchaseButton, rewardIconsRef)

private:
    void CleanUp() override;
    void BindButton();
    void OnPurchasePressedCB();
    void OnPurchaseSuccessfullCB(IAPProduct* product);
    void OnPurchaseFailedCB(IAPProduct* product);
    void OnEventsExpiredCB(const List<std::string>& eventIds);
    bool IsOwnPass(const IAPProduct* product) const;

    Ref<ButtonWrapper_UI2> purchaseButton;
    List<Ref<RewardIcon>> rewardIconsRef;
    std::shared_ptr<Gravewild::Events::EventModel> eventDescriptor;
};
