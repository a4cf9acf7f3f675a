#include "guilds/screens/SomethingToClaimGuilds.h"

#include "guilds/GuildsRaidsManager.h"

REGISTER_COMPONENT(SomethingToClaimGuilds)

void SomethingToClaimGuilds::OnUpdate() {
    if ((elapsedTime += Time::delta()) < timeToRefreshButtons) return;
    elapsedTime = 0;
    CheckForNotifications();
}

void SomethingToClaimGuilds::CheckForNotifications() {
    if (!GuildsRaidsManager::exists()) return;
    const GuildsRaidsManager& hub = *GuildsRaidsManager::instance();
    const auto watches = [this](GuildsMenuType tab) { return guilds || (!raids && currentMenuType == tab); };
    ShowSomethingToClaimExlamaitionFormat((watches(GuildsMenuType::Home) && hub.SomethingToClaimHome()) ||
                                          (watches(GuildsMenuType::Chat) && hub.SomethingToClaimChat()) ||
                                          (watches(GuildsMenuType::Donations) && hub.SomethingToClaimDonations()) ||
                                          (raids && hub.SomethingToClaimRaids()));
}
