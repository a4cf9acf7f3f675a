/*
 * Sells a rush for the tournament, from the button that opens the popup to the rewards.
 * CruxRushAccess polls the clock and arms its button while the time is valid; a press opens the
 * popup if the player has joined. The popup shows the rewards and the current price, and its own
 * button hands that price back when pressed. A successful rush shows what was won and then runs
 * the callback passed in by the opener.
 */
#include "liveops/tournament/screens/upgrades/CRUXRushPopup.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/tournament/screens/CRUXMenu.h"
#include "online/session/OnlineManager.h"
#include "state/tuning/GameVars.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper.h"
#include "ui/widgets/RewardIcon.h"

REGISTER_COMPONENT(CRUXRushButton)
REGISTER_COMPONENT(CRUXRushPopup)
REGISTER_COMPONENT(CruxRushAccess)

void CRUXRushButton::Initialize(RushType type, Delegate<void(RushType)> action) {
    const bool inSugarloafs = type == RushType::Sugarloafs;
    const int64_t held =
        InventoryManager::generalInventory().Item(inSugarloafs ? ItemIds::kSugarloaf : ItemIds::kCruxTicket);
    coinSymbol->SetSprite(inSugarloafs ? sugarloafsSprite : ticketSprite);
    priceText->gameObject().SetActive(type != RushType::Free);
    // A ticket rush costs one ticket. For a free one the number is hidden and the total reads as
    // free, so the 1 is not seen.
    priceText->SetText(std::to_string(inSugarloafs ? GameVars::CruxTicketPrice() : 1));
    totalText->SetText(type == RushType::Free ? Locale::GetString("String_free") : fmt::format("/{}", held));
    GetComponent<Button>()->AddListener([action, type] { action(type); });
}

void CRUXRushPopup::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    BasePopup::Initialize(i_activeCanvas, std::move(i_dismissAction));
    const RewardList rewards = Crux::RushRewards();
    // Icons are matched by position, so RushRewards has to give at least two entries, and in this
    // order.
    knucklesReward->SetupRewardGraphics(rewards[0]);
    goldeBulletsReward->SetupRewardGraphics(rewards[1]);
    rushButton->Initialize(Crux::GetRushRoundPrice(), {this, &CRUXRushPopup::RushButtonPressed});
}

void CRUXRushPopup::OnUpdate() {
    // The tournament may end while the popup is open, so it closes itself once the player is no
    // longer joined.
    if (!CruxManager::instance()->IsJoined()) DisableObject();
}

void CRUXRushPopup::RushButtonPressed(RushType type) {
    if (isClosed()) return;
    // Closing comes before paying, so that a second press finds the popup closed and cannot pay
    // twice.
    DisableObject();
    if (!CruxManager::instance()->IsJoined()) return;
    const RewardList rewards = Crux::Rush(type);
    // An empty list means that the rush did not go through; the callback is then left out as well.
    if (rewards.empty()) return CRUXMenu::instance()->ShowNotEnoughSugarloafsPopup();
    PopupReferences::instance()->ShowRewardsPopup(rewards);
    actionToCall();
}

Routine CruxRushAccess::CanRush() {
    constexpr float kPollSeconds = 0.1f;
    while (true) {
        const bool possible = OnlineManager::instance()->IsCurrentTimeValid();
        // An empty callback disarms the button while the current time is not valid.
        button->SetActionCallback(possible ? Callback(this, &CruxRushAccess::ShowRushPopup) : Callback());
        co_await Seconds(kPollSeconds);
    }
}

void CruxRushAccess::ShowRushPopup() {
    if (!CruxManager::instance()->IsJoined()) return;
    const auto popup = PopupReferences::instance()->Open<CRUXRushPopup>(CRUXMenu::instance()->GetRushPopup());
    popup->SetupPopup({this, [this] { rushed(); }});
}
