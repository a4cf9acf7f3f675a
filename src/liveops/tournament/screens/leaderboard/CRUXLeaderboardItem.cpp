/*
 * Fills the rows of the tournament leaderboard. A row owns three parts, for a player, for a
 * bracket's prizes and for a gap, and each of its setters first shows the part it needs and hides
 * the others, then passes the data on. The player part also works outside such a row, where it
 * looks up the player's own entry by itself.
 */
#include "liveops/tournament/screens/leaderboard/CRUXLeaderboardItem.h"

#include "core/locale/Locale.h"
#include "engine/scene/RectTransform.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "liveops/tournament/CruxManager.h"
#include "missions/screens/RewardIconList.h"
#include "state/startup/GameLoadingManager.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(CRUXLeaderboardPlayerItem)
REGISTER_COMPONENT(CRUXLeaderboardRewardsItem)
REGISTER_COMPONENT(CRUXLeaderboardItem)

void CRUXLeaderboardPlayerItem::SetData(const GvOnline::LeaderboardScore& score, bool isSelf) {
    // The profile on the server may be some minutes behind.
    const GameLoadingManager& profile = *GameLoadingManager::instance();
    const std::string& avatar = isSelf ? profile.avatar : score.avatar;
    const std::string& name = isSelf ? profile.username : score.nickname;
    selectedAvatar->SetActive(isSelf);
    playerPlace->SetText(std::to_string(score.rank));
    // An empty avatar or name falls back to a stock one, for the player's own row as well as for
    // others.
    playerAvatar->SetSprite(SpriteManager::instance()->GetAvatar(avatar.empty() ? "Default" : avatar));
    playerName->SetText(name.empty() ? "Survivor" : name);
    scoreRef->SetText(std::to_string(score.score));
}

void CRUXLeaderboardPlayerItem::ShowOwnRow() {
    const GvOnline::LeaderboardScore* own = CruxManager::instance()->GetOwnRow();
    gameObject().SetActive(own != nullptr);
    if (own) SetData(*own, true);
}

void CRUXLeaderboardRewardsItem::SetData(LeaderboardReward reward) {
    rank->SetText(Locale::GetString("String_rank", reward.rewardRank));
    // Prizes are looked up by position, not by bracket, so the first rank of the bracket stands
    // for all of it.
    const int firstRank = CruxManager::cruxRewardRanks.At(reward.rewardRank).min;
    const CruxManager::Prizes prizes = CruxManager::instance()->GetPositionRewardsForJoinedTier(firstRank);
    // Runs over the icons rather than the prizes: icons without a prize get null, and prizes
    // beyond the last icon are not shown.
    for (int i = 0; i < rewards->childCount(); ++i)
        ShowRewardIfAny(rewards->child(i), prizes.HasIndex(i) ? CruxManager::GetFormatedReward(prizes[i]) : nullptr);
}

void CRUXLeaderboardItem::SetPlayerData(const GvOnline::LeaderboardScore& score, bool isSelf) {
    ShowOnly(playerItem->gameObject());
    playerItem->SetData(score, isSelf);
}

void CRUXLeaderboardItem::SetRewardData(LeaderboardReward reward) {
    ShowOnly(rewardItem->gameObject());
    rewardItem->SetData(reward);
}

void CRUXLeaderboardItem::SetDotsData() {
    constexpr float kGapHeight = 18;
    ShowOnly(*dotsItem);
    // The other setters do not put the height back, so a row that has shown dots should not be
    // reused for a player or a heading.
    rectTransform().SetHeight(kGapHeight);
}

// Compares by address, so the argument must be one of the three parts themselves; with any other
// object all three would be hidden.
void CRUXLeaderboardItem::ShowOnly(const GameObject& part) {
    for (GameObject* each : {&rewardItem->gameObject(), &playerItem->gameObject(), dotsItem.get()})
        each->SetActive(each == &part);
}
