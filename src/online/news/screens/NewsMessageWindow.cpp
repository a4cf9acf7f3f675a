/*
 * Shows one message and lets the player claim its rewards or delete it. SetMessage fills the
 * window and arms the claim on closing. The buttons and PerformClose then start routines that
 * leave the work to NewsManager, once the message's minimum version has been checked. After a
 * claim, the window takes its new state from the message itself.
 */
#include "online/news/screens/NewsMessageWindow.h"

#include "core/locale/Locale.h"
#include "engine/scene/RectTransform.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/ScrollView.h"
#include "online/news/INewsMessage.h"
#include "online/news/NewsManager.h"
#include "online/news/screens/NewsViews.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(NewsMessageWindow)

void NewsMessageWindow::OnCreate() {
    for (const auto& button : {deleteWithRewardsButton, deleteNormalButton}) {
        button->SetButtonText(Utf8::ToUpper(Locale::GetString("String_delete")));
        button->SetActionCallback({this, &NewsMessageWindow::OnDelete});
    }
    claimWithRewardsButton->SetButtonText(Utf8::ToUpper(Locale::GetString("String_claim")));
    claimWithRewardsButton->SetActionCallback({this, &NewsMessageWindow::OnClaim});
}

void NewsMessageWindow::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    BasePopup::Initialize(i_activeCanvas, std::move(i_dismissAction));
    StartRoutine(ScrollToTop());
}

Routine NewsMessageWindow::ScrollToTop() {
    // The position is set at the end of the frame, so that text set in this frame can be laid out
    // first.
    co_await EndOfFrame();
    messageScroll->SetVerticalPosition(1);
}

void NewsMessageWindow::SetMessage(std::shared_ptr<INewsMessage> message) {
    newsMessage = std::move(message);
    // Armed again for each message, since an earlier one may have cleared it.
    claimsOnClose = true;
    titleText->SetText(newsMessage->GetMessageTitle());
    content->SetText(newsMessage->GetMessageContent());
    receivetime->SetText(NewsViews::DeliveryDate(*newsMessage));
    const bool hasRewards = !newsMessage->GetRewards().empty();
    withPrizeFooter->SetActive(hasRewards);
    normalFooter->SetActive(!hasRewards);
    messageContent->SetSize({messageContent->size().x, hasRewards ? heightWithPrize : heightNormal});
    UpdateClaimState();
}

void NewsMessageWindow::UpdateClaimState() {
    // The claim button goes away once nothing is left to claim, while the footer with the delete
    // button stays.
    claimWithRewardsButton->gameObject().SetActive(newsMessage->HasRewardsToClaim());
    NewsViews::ShowRewards(*rewardsParent, *newsMessage);
    newsImage->SetSprite(newsMessage->IsRead() ? readMessageSprite : newMessageSprite);
}

bool NewsMessageWindow::RefuseIfTooNew() const {
    if (newsMessage->CheckMinVersion()) return false;
    NewsManager::ShowMinVersionPopup(newsMessage->GetMinimumVersion());
    return true;
}

void NewsMessageWindow::OnClaim() {
    if (!RefuseIfTooNew()) StartRoutine(Claim());
}

void NewsMessageWindow::OnDelete() {
    if (!RefuseIfTooNew()) StartRoutine(DeleteAndClose());
}

void NewsMessageWindow::PerformClose() {
    // The version check stands last because it opens a popup: a message that is read or already
    // tried closes without one. A refusal here still closes the window, but claims nothing.
    if (!claimsOnClose || !newsMessage || newsMessage->IsRead() || RefuseIfTooNew()) return BasePopup::PerformClose();
    StartRoutine(ClaimAndClose());
}

Routine NewsMessageWindow::Claim() {
    co_await NewsViews::RunBehindSpinner([this] { return NewsManager::instance()->ClaimMessage(newsMessage); },
                                         {claimWithRewardsButton});
    // Cleared whatever came of the attempt, as RunBehindSpinner passes on no result.
    claimsOnClose = false;
    UpdateClaimState();
}

Routine NewsMessageWindow::ClaimAndClose() {
    // The window stays open until the claim has ended, since the routine still uses its button and
    // icons.
    co_await Claim();
    BasePopup::PerformClose();
}

Routine NewsMessageWindow::DeleteAndClose() {
    co_await NewsViews::RunBehindSpinner([this] { return NewsManager::instance()->DeleteMessage(newsMessage); },
                                         {deleteWithRewardsButton, deleteNormalButton});
    // Cleared before the window goes, so that closing cannot try to claim a message just deleted.
    claimsOnClose = false;
    DisableObject();
}
