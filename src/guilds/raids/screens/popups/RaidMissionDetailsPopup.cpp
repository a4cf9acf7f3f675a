#include "guilds/raids/screens/popups/RaidMissionDetailsPopup.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "guilds/GuildsRaidsManager.h"
#include "missions/screens/MissionActions.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(RaidMissionDetailsPopup)

void RaidMissionDetailsPopup::SetupPopup(std::shared_ptr<Mission> nodeMission, NodeInfo nodeInfo) {
    mission = std::move(nodeMission);
    node = std::move(nodeInfo);
    const bool isOpen = mission->RestrictionStatus() == Mission::MissionRestriction::eNoRestriction;
    titleText->SetText(fmt::format("{} - {}", node.nodeNameIndex, mission->LocalizedLocation()));
    placeText->SetText(mission->LocalizedTitle());
    ShowNodeImage();
    ShowFinalReward(Locale::GetString("String_complete_to_receive", mission->LocalizedTitle()),
                    isOpen && mission->finished());
    ShowConditions(!IsEngaged());
    ShowMissionHeroes(IsRunUnderWay() && !node.IsAnotherMembers() && isOpen);
    HideOfflineState();
    HideOfflineIndicators();
    RefreshContent();
}

bool RaidMissionDetailsPopup::IsEngaged() const {
    return mission->RestrictionStatus() != Mission::MissionRestriction::eIsInARaidTeam &&
           (node.IsAnotherMembers() || IsRunUnderWay());
}

void RaidMissionDetailsPopup::ShowNodeImage() {
    locationImage->SetSprite(node.nodeSprite);
    locationImage->SetColor(node.squadColor);
    squadImageBorder->SetActive(node.squadSprite != nullptr);
    squadImage->SetSprite(node.squadSprite);
}

void RaidMissionDetailsPopup::RefreshContent() {
    using enum Mission::MissionRestriction;
    const auto label = [&](std::string_view key) {
        actionButton->SetButtonText(Utf8::ToUpper(Locale::GetString(key)));
    };
    actionButton->SetActionCallback({});
    if (node.IsAnotherMembers()) return ShowEngagedText(node.EngagedByText());
    switch (mission->RestrictionStatus()) {
        case eRaidNodeLocked: return ShowEngagedText(Locale::GetString("String_RaidNodeOutOfReach"));
        case eJoinRaidFirst: return label("String_JoinTheRaidToLaunch");
        case ePlayerFinishRaidPath: return ShowEngagedText(Locale::GetString("String_PlayerCompleteRaidPath"));
        case eIsInARaidTeam: return label("String_YouJoinedAnotherTeam");
        case eNoRestriction:
            actionButton->SetButtonText(
                Locale::GetString(mission->started() ? "String_enter_mission" : "String_Launch"));
            return actionButton->SetActionCallback({this, &RaidMissionDetailsPopup::OkButtonPressed});
        default: return;
    }
}

void RaidMissionDetailsPopup::ShowEngagedText(std::string_view text) {
    actionButton->gameObject().SetActive(false);
    engagedText->gameObject().SetActive(true);
    engagedText->SetText(text);
}

void RaidMissionDetailsPopup::OnShowAnimationFinished() {
    if (!node.offlineProgress || !node.offlineProgress->mission) return;
    const auto& [last, furthest] = *node.offlineProgress->mission;
    levelReached = std::clamp(last.level_reached, 0, mission->nbLevels());
    maxLevelReached = std::clamp(furthest.level_reached, 1, mission->nbLevels() + 1);
    UpdateMissionProgress();
    if (IsEngaged()) ShowOfflineProgressDescriptions(last.offline_pace);
}

void RaidMissionDetailsPopup::UpdateMissionProgress() {
    const bool isOwnTeam = mission->RestrictionStatus() != Mission::MissionRestriction::eIsInARaidTeam;
    const int value = IsEngaged() ? levelReached : isOwnTeam && mission->finished() ? mission->nbLevels() : 0;
    ShowStages(value, value);
    if (IsEngaged()) UpdateOfflineProgress(maxLevelReached - 1);
}

void RaidMissionDetailsPopup::ShowOfflineProgressDescriptions(float pace) {
    if (levelReached == mission->nbLevels() && !node.IsAnotherMembers()) {
        ShowOfflineState(OfflineState::Cleared, pace);
        return waveTimeTextYellow->SetText(Locale::GetString("String_RaidCountsOnceCollected"));
    }
    const bool isStuck = levelReached >= maxLevelReached - 1;
    ShowOfflineState(isStuck ? OfflineState::Blocked : StateAtPace(pace), pace);
    if (!isStuck || !node.IsAnotherMembers()) return;
    blockedText->SetText(Locale::GetString("String_RaidMemberBlocked"));
    waveTimeTextYellow->SetText(Locale::GetString("String_RaidMemberMustHelp"));
}

void RaidMissionDetailsPopup::OkButtonPressed() {
    DisableObject();
    if (!MissionActions::RequireServerTime()) return;
    if (!IsRunUnderWay()) return MissionActions::PickSquad(*mission);
    GuildsRaidsManager::instance()->HideContentInterface(GuildsRaidsInterface::RaidGraphMenu);
    MissionActions::EnterBattle(mission->missionId());
}
