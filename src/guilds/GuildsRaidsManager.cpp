#include "guilds/GuildsRaidsManager.h"

#include "engine/ui/Canvas.h"
#include "guilds/screens/LockedGuildRaidPopup.h"
#include "home/BottomContentMenu.h"
#include "missions/idle/OfflineProgressionManager.h"
#include "missions/model/MissionManager.h"
#include "ui/menus/GenericInterfaceController.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(GuildsRaidsManager)

void GuildsRaidsManager::OnStart() {
    StartRaids();
}

void GuildsRaidsManager::OnDestroy() {
    StopRaids();
    LoomSingleton::OnDestroy();
}

bool GuildsRaidsManager::IsMissionLocked() const {
    return MissionManager::instance()->IsMissionLocked(lockedMission);
}

bool GuildsRaidsManager::IsLeftSideIconLocked() const {
    return MissionManager::instance()->IsMissionLocked(leftSideIconLockedMission);
}

std::string GuildsRaidsManager::RaidLockedMission() const {
    return MissionManager::instance()->GetLockMission(lockedMission)->LocalizedLocation();
}

IGenericInterface* GuildsRaidsManager::InstantiateInterface(const GameObject& screenTemplate,
                                                            GuildsRaidsInterface type) {
    const GameObject& tabBar = BottomContentMenu::instance()->gameObject();
    const Ref<GameObject> screen = Instantiate(screenTemplate, tabBar.parent());
    // The guild's menu leaves the tab bar in view, and the contest's board opens over any other screen.
    if (type == GuildsRaidsInterface::GuildsMenu) {
        screen->SetSiblingIndex(tabBar.siblingIndex());
    } else if (type != GuildsRaidsInterface::GuildsLeaderboard) {
        screen->SetSiblingIndex(tabBar.siblingIndex() + 1);
    }
    return interfaceInstances[type] = screen->FindComponent<IGenericInterface>();
}

void GuildsRaidsManager::ShowContentInterface(GuildsRaidsInterface type) {
    if (blockGuildsAndRaids) HideAllContentInterfaces();
    if (interfaceInstances.Contains(type)) return interfaceInstances.At(type)->ShowContent();
    const auto listed = std::ranges::find(interfaceObjectList, type, &InterfaceStruct::type);
    if (listed != interfaceObjectList.end()) InstantiateInterface(*listed->obj, type)->ShowContent();
}

void GuildsRaidsManager::HideContentInterface(GuildsRaidsInterface type) {
    if (interfaceInstances.Contains(type)) interfaceInstances.At(type)->HideContent();
}

void GuildsRaidsManager::HideAllContentInterfaces() {
    for (const auto& [type, screen] : interfaceInstances) screen->HideContent();
}

bool GuildsRaidsManager::IsContentActive(GuildsRaidsInterface type) const {
    return interfaceInstances.Contains(type) && interfaceInstances.At(type)->IsContentActive();
}

Ref<BlockingGuildPopup> GuildsRaidsManager::ShowBlockingPopup(BlockinPopupReason reason, Callback function) {
    if (!blockingPopup || blockingPopup->isClosed())
        blockingPopup = PopupReferences::instance()->Open<BlockingGuildPopup>(blockingPopupObject);
    blockingPopup->SetupPopup(reason, std::move(function));
    return blockingPopup;
}

bool GuildsRaidsManager::FinishWaiting(BlockinPopupReason outcome) {
    if (outcome != BlockinPopupReason::NoError) {
        ShowBlockingPopup(outcome);
        return false;
    }
    // Another flow may have closed it, or put its own failure there.
    if (blockingPopup && blockingPopup->IsWaiting()) blockingPopup->DisableObject();
    return true;
}

void GuildsRaidsManager::ShowLockedRaidPopup(bool isGuild) {
    PopupReferences::instance()->Open<LockedGuildRaidPopup>(lockedRaidPopup)->SetupPopup(isGuild);
}

Mission::OfflineProgressionInfo GuildsRaidsManager::GetCurrentProgress(const Mission& mission) {
    return {.levelReached = mission.currentLevel(),
            .offlinePace = OfflineProgressionManager::GetOfflinePaceForTimestamp(TimerUtility::CurrentTime(), mission)};
}
