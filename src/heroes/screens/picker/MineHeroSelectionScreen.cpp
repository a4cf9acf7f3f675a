/*
 * Sends heroes on a timed mining mission and shows its length, its rewards and the chance of the
 * second one. ShowContent opens the shared picker with the mine's terms, and each change to the
 * squad comes back through OnSquadChanged, which updates the chance. On start, the squad is stored
 * in the mine, the mission begins, and the towers and the map are refreshed before the picker
 * closes. A supply run, which is a mine in raid mode, also needs the server's consent first and is
 * saved at once.
 */
#include "heroes/screens/picker/MineHeroSelectionScreen.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "guilds/GuildsRaidsManager.h"
#include "heroes/screens/picker/SelectedHeroIcons.h"
#include "heroes/stats/SkillsManager.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/MapManager.h"
#include "missions/mines/MiningManager.h"
#include "missions/mines/MiningMission.h"
#include "online/session/OnlineManager.h"
#include "state/save/SaveAtOnce.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/RewardIcon.h"

REGISTER_COMPONENT(MineHeroSelectionScreen)
REGISTER_ACTIONS(MineHeroSelectionScreen, StartMission)

namespace {

std::string InBoldYellow(std::string_view text) {
    return fmt::format("<b><color=yellow>{}</color></b>", text);
}

// Prints up to seven significant digits and drops trailing zeros, so 12.5 gives 12.5% and 20 gives
// 20%.
std::string YellowPercent(float percent) {
    return InBoldYellow(fmt::format("{:.7g}%", percent));
}

}  // namespace

void MineHeroSelectionScreen::OnCreate() {
    if (instance_) return Destroy(gameObject());
    instance_ = this;
    HeroPicker::OnCreate();
}

// Looks the mine up by missionId on every call, so it works only after Open has set the id.
MiningMission& MineHeroSelectionScreen::Mine() const {
    return *MiningManager::instance()->miningMissions.At(missionId);
}

void MineHeroSelectionScreen::ShowContent(std::string_view id) {
    const MiningMission& mine = *MiningManager::instance()->miningMissions.At(id);
    // Open ends in OnSquadChanged, so the chance texts are already filled for an empty squad when
    // it returns. The id doubles as the key of the title, with a general title if no such text
    // exists.
    Open(mine.missionId, Locale::GetString(Locale::StringExists(id) ? id : "String_picker_expedition"),
         {mine.entryRequirments, mine.minStars, mine.minPower, mine.numberOfHeroes, mine.gameMode()});
    // The time is in whole hours, so 8 is shown as 08:00:00.
    duration->SetText(
        fmt::format("{} <b>{:02}:00:00</b>", Locale::GetString("String_Mission_Duration"), mine.timeToLoot));
    for (const auto& [icon, reward] :
         {std::pair(firstRewardIcon, mine.firstReward), std::pair(secondRewardIcon, mine.secondReward)}) {
        // A mine may lack either reward, and the icon is then hidden.
        icon->gameObject().SetActive(reward != nullptr);
        if (reward) icon->SetupRewardGraphics(reward);
    }
}

void MineHeroSelectionScreen::OnSquadChanged() {
    HeroPicker::OnSquadChanged();
    RefreshChanceText();
}

void MineHeroSelectionScreen::RefreshChanceText() {
    const MiningMission& mine = Mine();
    const float chance = mine.GetActualSecondRewardChance(selectedHeroIcons->heroesInMission);
    chanceBonus->SetText(Locale::GetString("String_Chance_Bonus", YellowPercent(chance)));
    extraChanceBonus->SetText(Locale::GetString("String_Hero_Bonus",
                                                InBoldYellow(std::to_string(mine.secondRewardPowerReq)),
                                                YellowPercent(mine.secondRewardChanceIncrease)));
}

void MineHeroSelectionScreen::StartMission() {
    // Unlike the story missions of the other picker, no mode is exempt from this check.
    if (!OnlineManager::instance()->IsCurrentTimeValid()) {
        PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
        return;
    }
    StartRoutine(AsyncStartMission());
}

Routine MineHeroSelectionScreen::AsyncStartMission() {
    const bool isSupplyRun = Mine().gameMode() == GameMode::Raid;
    if (isSupplyRun && !co_await GuildsRaidsManager::instance()->StartRaidNode(
                           missionId, GuildsRaidsManager::NodeProgressOf(Mine(), TimerUtility::CurrentTime())))
        co_return;
    // The mine is looked up again after the wait, so no reference is held across it.
    Mine().heroesInMission = selectedHeroIcons->heroesInMission;
    MiningManager::instance()->StartMiningMission(missionId);
    // Saved after the start, so that the save includes the run.
    if (isSupplyRun) SaveAtOnce();
    for (const TowerInfo& tower : TowersManager::instance()->towerManagersList) {
        if (tower.towerMenuGeneric->IsContentActive() && !tower.towerManagerGeneric->IsGraphFinished())
            tower.towerMenuGeneric->RefreshNodes();
    }
    if (isSupplyRun) GuildsRaidsManager::instance()->OnRaidNodesRefreshed();
    MapManager::instance()->RefreshCityPlates();
    // Comes last because closing a supply run triggers OnRaidNodeClosed, whose checks should find
    // the run already started.
    HideContent();
}

void MineHeroSelectionScreen::OnRaidNodeClosed() {
    // The local data is checked first, then the base class starts the check on the server.
    GuildsRaidsManager::instance()->CheckForConsistentDataOnLocal();
    HeroPicker::OnRaidNodeClosed();
}
