/*
 * Drops both social clients, leaving null pointers, through an engine-reset hook.
 */
#include "online/social/SocialClients.h"

#include "engine/scene/Engine.h"

namespace {

void DropSocialClients() {
    SocialClients::facebook.reset();
    SocialClients::apple.reset();
}

}  // namespace

ON_ENGINE_RESET(DropSocialClients)
