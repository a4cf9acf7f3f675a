#pragma once

#include "liveops/tournament/CruxPurchases.h"
#include "ui/popups/BasePopup.h"

class ButtonWrapper;
class Image;
class Label;
class RewardIcon;
class Sprite;

// The button that pays for a rush, with its price and what the player has of that currency.
class CRUXRushButton : public Component {
public:
    void Initialize(RushType type, Delegate<void(RushType)> action);

    FIELDS(priceText, totalText, coinSymbol, ticketSprite, sugarloafsSprite)

private:
    Ref<Label> priceText, totalText;
    Ref<Image> coinSymbol;
    const Sprite* ticketSprite = nullptr;
    const Sprite* sugarloafsSprite = nullptr;
};

// Offers the drops of the last run for the price of a round. It closes when the week ends.
class CRUXRushPopup : public BasePopup {
public:
    void Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) override;
    // It runs after a rush.
    void SetupPopup(Callback action) { actionToCall = std::move(action); }

    DERIVED_FIELDS(BasePopup, knucklesReward, goldeBulletsReward, rushButton)

private:
    void OnUpdate() override;
    void CleanUp() override {}
    void RushButtonPressed(RushType type);

    Ref<RewardIcon> knucklesReward, goldeBulletsReward;
    Ref<CRUXRushButton> rushButton;
    Callback actionToCall;
};

// A page's way to that popup, which is there while the server's time is known.
class CruxRushAccess : public Component {
public:
    FIELDS(button)

    Event<> rushed;

private:
    void OnEnable() override { StartRoutine(CanRush()); }
    Routine CanRush();
    void ShowRushPopup();

    Ref<ButtonWrapper> button;
};
