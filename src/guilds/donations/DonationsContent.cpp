#include "guilds/donations/DonationsContent.h"

#include "state/startup/GameLoadingManager.h"

REGISTER_COMPONENT(DonationsContent)

ContentSaveMaps* DonationsContent::diskSaves() const {
    return &GameLoadingManager::instance()->donationDiskSaves;
}
