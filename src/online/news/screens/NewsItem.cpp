/*
 * Fills one row of the inbox from a message and opens that message when asked. The row keeps the
 * message, so its icon can be chosen again after the opening has been reported.
 */
#include "online/news/screens/NewsItem.h"

#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "online/news/INewsMessage.h"
#include "online/news/NewsManager.h"
#include "online/news/screens/NewsViews.h"

REGISTER_COMPONENT(NewsItem)
REGISTER_ACTIONS(NewsItem, ShowMessageWindow)

void NewsItem::SetNewsMessage(std::shared_ptr<INewsMessage> message) {
    // A message with five rewards shows its first three here; the message window sets no such
    // limit.
    constexpr int kMostIcons = 3;
    newsMessage = std::move(message);
    titleText->SetText(newsMessage->GetMessageTitle());
    timeText->SetText(NewsViews::DeliveryDate(*newsMessage));
    NewsViews::ShowRewards(*rewardsParent, *newsMessage, kMostIcons);
    UpdateReadStatus();
}

void NewsItem::ShowMessageWindow() {
    NewsManager::instance()->MarkOpened(newsMessage);
    UpdateReadStatus();
    NewsManager::instance()->ShowMessageWindow(newsMessage);
}

void NewsItem::UpdateReadStatus() {
    newsImage->SetSprite(newsMessage->IsRead() ? readMessageSprite : newMessageSprite);
}
