/*
 * Shows the number of unread messages on a badge, and follows the news event between OnEnable and
 * OnDisable.
 */
#include "online/news/screens/NewsButton.h"

#include "core/events/GlobalCallbacks.h"
#include "engine/text/Label.h"
#include "online/news/NewsManager.h"

REGISTER_COMPONENT(NewsButton)

void NewsButton::OnEnable() {
    GlobalCallbacks::OnNewsRefreshed.Register(this, &NewsButton::UpdateButton);
    // News may have come during a battle.
    UpdateButton();
}

void NewsButton::OnDisable() {
    GlobalCallbacks::OnNewsRefreshed.Unregister(this, &NewsButton::UpdateButton);
}

void NewsButton::UpdateButton() {
    // Without a manager the count is 0, which hides the badge instead of reaching for a missing
    // instance.
    const int unread = NewsManager::exists() ? NewsManager::instance()->GetNumberOfUnreadMessages() : 0;
    badge->SetActive(unread > 0);
    badgeText->SetText(std::to_string(unread));
}
