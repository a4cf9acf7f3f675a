/*
 * Fills the rating prompt and handles its two buttons. Either button opens a page outside the
 * game, pays the gift if the server's switch allows it and closes the popup; only the rating
 * button also marks the player as having rated. The amounts on the labels are the same fields that
 * are paid out, so the two cannot differ.
 */
#include "telemetry/prompts/BigPopup_RateUs.h"

#include "core/locale/Locale.h"
#include "engine/platform/Platform.h"
#include "engine/text/Label.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/map/MapMenu.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "publisher_sdk/ServerAddress.h"
#include "state/save/SaveAtOnce.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(BigPopup_RateUs)

void BigPopup_RateUs::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    BasePopup::Initialize(i_activeCanvas, std::move(i_dismissAction));
    title->SetText(Locale::GetString("String_HavingFun"));
    body->SetText(Locale::GetString("String_ShareExperience"));
    bribeText->SetText(Locale::GetString("String_RateOurGame"));
    tokensLabel->SetText(std::to_string(bribeTokensNo));
    sugarloafsLabel->SetText(std::to_string(bribeSugarloafsNo));
    simLabel->SetText(std::to_string(bribeSimNo));
    feedbackButton->SetActionCallback({this, &BigPopup_RateUs::FeedbackButtonCB}, true);
    rateButton->SetActionCallback({this, &BigPopup_RateUs::RateButtonCB}, true);
    // The switch hides only the gift's text and items; both buttons work without it.
    bribeTextParent->SetActive(GameVars::rateUsPromptGiveRewards.Value());
    bribeItemsParent->SetActive(GameVars::rateUsPromptGiveRewards.Value());
}

void BigPopup_RateUs::RateButtonCB() {
    QuillstoneSDK::OpenStoreLink(fmt::format("market://details?id={}", Platform::kAppIdentifier));
    // Set before the gift is paid, so the flag is already up when that step saves.
    RegisterRateUsFlag();
    GiveBribeToPlayer();
    CloseButtonCB();
}

void BigPopup_RateUs::FeedbackButtonCB() {
    Platform::OpenUrl(ServerAddress::Page("feedback_url"));
    GiveBribeToPlayer();
    CloseButtonCB();
}

void BigPopup_RateUs::GiveBribeToPlayer() const {
    // Read again at the tap, so a switch turned off while the popup is open stops the payment.
    if (!GameVars::rateUsPromptGiveRewards.Value()) return;
    InventoryManager& wallet = *InventoryManager::instance();
    wallet.AddInventoryItem(ItemIds::kToken, bribeTokensNo);
    wallet.AddInventoryItem(ItemIds::kSugarloaf, bribeSugarloafsNo);
    wallet.AddInventoryItem(ItemIds::kSim, bribeSimNo);
    // The game asks again only days later, if at all.
    SaveAtOnce();
    // The popup can be open without a map; if there is one, it is refreshed after the wallet has
    // changed.
    if (MapMenu::exists()) MapMenu::instance()->Refresh();
}

void BigPopup_RateUs::RegisterRateUsFlag() {
    GameLoadingManager::instance()->userHasRatedTheGameFlag = true;
}

void BigPopup_RateUs::CleanUp() {
    // Clearing the callbacks keeps the buttons from calling into a popup that has been cleaned up.
    feedbackButton->SetActionCallback(nullptr, true);
    rateButton->SetActionCallback(nullptr, true);
}
