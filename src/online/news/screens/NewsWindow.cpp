/*
 * Shows the inbox as a list of rows and runs the two actions on many messages. Initialize fills
 * the list and then listens for news, so each change in NewsManager runs InitializeNews again over
 * the same rows. The scroll position lives outside the window and is put back after each filling.
 * CleanUp gives the map its controls back and stops listening.
 */
#include "online/news/screens/NewsWindow.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/widgets/ScrollView.h"
#include "missions/map/MapManager.h"
#include "missions/map/MapMenu.h"
#include "online/news/INewsMessage.h"
#include "online/news/NewsManager.h"
#include "online/news/screens/NewsItem.h"
#include "online/news/screens/NewsViews.h"
#include "online/session/OnlineManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(NewsWindow)

namespace {

// Where the list was left, from one opening to the next. 1 is the top.
float scrollPos = 1;

// The position outlives every window, so an engine reset has to put it back by hand.
void ForgetScrollPos() {
    scrollPos = 1;
}

// Why there is nothing to see or do: the given reason, unless the server's news could not be fetched.
std::string Excuse(std::string_view reasonKey) {
    // A missing result from the server takes the place of the given reason, as "nothing to claim"
    // would mislead when the news never came.
    return Locale::GetString(OnlineManager::instance()->GetNewsItems() ? reasonKey : "String_news_failed");
}

void ExplainIdleButton(std::string_view buttonKey, std::string_view reasonKey) {
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString(buttonKey), Excuse(reasonKey));
}

}  // namespace

ON_ENGINE_RESET(ForgetScrollPos)

void NewsWindow::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    BasePopup::Initialize(i_activeCanvas, std::move(i_dismissAction));
    deleteAllButton->SetButtonText(Utf8::ToUpper(Locale::GetString("String_delete_read")));
    deleteAllButton->SetActionCallback({this, &NewsWindow::OnDeleteAllRead});
    claimAllButton->SetButtonText(Utf8::ToUpper(Locale::GetString("String_claim_all")));
    claimAllButton->SetActionCallback({this, &NewsWindow::OnClaimAll});
    newsScroll->valueChanged.Add(OnScroll);
    MapManager::instance()->DisableControls(false);
    InitializeNews();
    // Registered after the first filling, which needs no event; from here on each refresh fills
    // the rows anew.
    GlobalCallbacks::OnNewsRefreshed.Register(this, &NewsWindow::InitializeNews);
}

void NewsWindow::InitializeNews() {
    const List<NewsManager::Message>& messages = NewsManager::instance()->currentNewsItems();
    inboxEmpty->SetActive(messages.empty());
    emptyText->SetText(Excuse("String_inbox_empty"));
    NewsViews::ShowChildren(*newsParent, messages.count());
    // Row i takes message i, which keeps the manager's order of newest first.
    for (int i = 0; i < messages.count(); ++i)
        newsParent->child(i).GetComponent<NewsItem>()->SetNewsMessage(messages[i]);
    // An emptied inbox has no place to return to, so the next messages start at the top.
    if (messages.empty()) ForgetScrollPos();
    // The position is passed by value. If the list stood at 0.4, it returns to 0.4 even if
    // OnScroll writes another value to scrollPos before the frame ends.
    StartRoutine(ScrollBackTo(scrollPos));
}

Routine NewsWindow::ScrollBackTo(float position) {
    // The position is relative to the height of the content, so it waits until the rows of this
    // frame can be laid out.
    co_await EndOfFrame();
    newsScroll->SetVerticalPosition(position);
}

void NewsWindow::OnScroll(Vec2 value) {
    scrollPos = value.y;
}

void NewsWindow::OnDeleteAllRead() {
    const Ref<NewsManager> news = NewsManager::instance();
    // This also holds for an empty list, so an empty inbox gets an explanation rather than a
    // spinner.
    if (std::ranges::none_of(news->currentNewsItems(), &INewsMessage::IsRead))
        return ExplainIdleButton("String_delete_read", "String_nothing_read");
    StartRoutine(NewsViews::RunBehindSpinner([news] { return news->DeleteAllMessagesRead(); }, {deleteAllButton}));
}

void NewsWindow::OnClaimAll() {
    const Ref<NewsManager> news = NewsManager::instance();
    // Being unread is not enough: at least one message must have rewards to claim, or the button
    // only explains itself.
    if (std::ranges::none_of(news->currentNewsItems(), &INewsMessage::HasRewardsToClaim))
        return ExplainIdleButton("String_claim_all", "String_nothing_to_claim_in_inbox");
    StartRoutine(NewsViews::RunBehindSpinner([news] { return news->ClaimAllRewards(); }, {claimAllButton}));
}

void NewsWindow::CleanUp() {
    MapManager::instance()->EnableControls();
    MapMenu::instance()->Refresh();
    // Without this, the next refresh would call into a window that has been closed.
    GlobalCallbacks::OnNewsRefreshed.Unregister(this, &NewsWindow::InitializeNews);
    deleteAllButton->SetActionCallback(nullptr);
    claimAllButton->SetActionCallback(nullptr);
}
