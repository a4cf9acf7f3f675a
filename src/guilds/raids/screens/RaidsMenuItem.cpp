/*
 * Fills one entry of the raids menu, from a raid's model alone or from a running instance of it.
 * The instance overload first runs the model overload, which puts the entry back in its idle
 * state, then adds the glow, the player count and the countdown. When the countdown reaches zero,
 * RaidIsComplete takes the tap away and shows the banner.
 */
#include "guilds/raids/screens/RaidsMenuItem.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/raids/client/RaidInstance.h"
#include "guilds/screens/GuildCountdown.h"

REGISTER_COMPONENT(RaidsMenuItem)

void RaidsMenuItem::SetupItem(const RaidInstance& raidInstance, const Sprite* bgSprite, const Sprite* difficultySprite,
                              Callback onTap) {
    const RaidModel& raidModel = *raidInstance.raidModel;
    // Passing the raid's own difficulty as the unlocked one means a running raid is not drawn
    // locked. This goes first because it also hides the glow, stops the countdown and writes 0
    // players.
    SetupItem(raidModel, bgSprite, difficultySprite, raidModel.difficulty, std::move(onTap));
    glowObject->SetActive(true);
    ShowPlayers(PlayersNumberInRaid(raidInstance.RaidRoomsList()), raidModel);
    updateRemainingTime = StartRoutine(UpdateRemainingTime(raidInstance.endsAt()));
}

void RaidsMenuItem::SetupItem(const RaidModel& raidModel, const Sprite* bgSprite, const Sprite* difficultySprite,
                              int unlockRaid, Callback onTap) {
    const bool isLocked = unlockRaid < raidModel.difficulty;
    // Without the stop, a countdown left from an earlier setup would keep overwriting the time,
    // and at its end would remove the new tap handler.
    updateRemainingTime.Stop();
    gameObject().SetName(raidModel.Id);
    raidCompleteText->gameObject().parent()->SetActive(false);
    itemButton->RemoveAllListeners();
    itemButton->AddListener(std::move(onTap));
    glowObject->SetActive(false);
    lockImage->SetActive(isLocked);
    bgImage->SetSprite(bgSprite);
    difficultyImage->SetSprite(isLocked ? lockRaidSprite : difficultySprite);
    raidText->SetText(raidModel.name);
    difficultyText->SetText(Locale::GetString("String_" + ToText(static_cast<RaidDifficulty>(raidModel.difficulty))));
    teamPowerValue->SetText(std::to_string(raidModel.recommendedPower));
    remainingTimeText->SetText(TimerUtility::FormatSeconds(raidModel.durationSeconds, true));
    ShowPlayers(0, raidModel);
}

int RaidsMenuItem::PlayersNumberInRaid(const List<std::shared_ptr<RaidRoom>>& rooms) {
    int players = 0;
    for (const auto& room : rooms) players += room->playerStates().count();
    return players;
}

void RaidsMenuItem::ShowPlayers(int players, const RaidModel& raidModel) {
    // With 3 battlegroups of 5 and 7 players inside, the label reads "7/15".
    const int seats = raidModel.battlegroupCount * raidModel.playersPerBattlegroup;
    playersValueText->SetText(fmt::format("{}/{}", players, seats));
}

Routine RaidsMenuItem::UpdateRemainingTime(DateTime endTime) {
    while (true) {
        // An end already past counts as 0, so the loop finishes on its first pass.
        const int64_t seconds = std::max<int64_t>(WholeSecondsUntil(endTime), 0);
        remainingTimeText->SetText(TimerUtility::FormatSeconds(seconds, false));
        if (seconds < 1) co_return RaidIsComplete();
        co_await Seconds(1);
    }
}

void RaidsMenuItem::RaidIsComplete() {
    itemButton->RemoveAllListeners();
    raidCompleteText->SetText(Locale::GetString("String_RaidCompleted"));
    raidCompleteText->gameObject().parent()->SetActive(true);
}
