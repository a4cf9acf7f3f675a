/*
 * Shows the player's progress beside the event's icon. If no sprite is found, the image is hidden
 * and the number is formatted by XpText instead of standing bare.
 */
#include "liveops/events/screens/ladders/ProgressBadge.h"

#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(ProgressBadge)

void ProgressBadge::Refresh(const EventModel& eventDescriptor, int totalProgressInt) {
    const Sprite* icon = SpriteManager::instance()->GetGeneralItemSprite(eventDescriptor.eventCaretIcon);
    progressImageRef->gameObject().SetActive(icon != nullptr);
    progressImageRef->SetSprite(icon);
    progressTextRef->SetText(icon ? std::to_string(totalProgressInt) : XpText(totalProgressInt));
}
