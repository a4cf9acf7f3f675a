#pragma once

#include "guilds/contests/GuildContestModel.h"
#include "guilds/model/LeaderboardRecords.h"
#include "ui/menus/GenericInterfaceController.h"

class GuildBoardPage;
class GuildCountdown;
class Label;
class TierPrizeItem;

// One tier of a contest: its prizes, and those of the page's guilds that would win them.
class GuildLeaderboardElement : public Component {
public:
    void SetupElement(const List<GuildContestModel::ContestReward>& contestReward,
                      const ContestLeaderboardPage& leaderboardInfo, const Delegate<void(Transform&)>& updateUserItem);

    FIELDS(prizeItem, guildsHolder, guildItem)

private:
    Ref<TierPrizeItem> prizeItem;
    Ref<GameObject> guildsHolder, guildItem;
};

// The screen of the present contest: its guilds, a page at a time, under the prizes of their ranks.
class GuildsLeaderboard : public GenericInterfaceController<GuildsLeaderboard> {
public:
    // Empty when the page reaches the last rank that wins anything.
    static std::string NextCursor(const GuildContestModel::RewardsByTier& rewardsByTier,
                                  const ContestLeaderboardPage& page);

    void ShowContent() override;
    void HideContent() override;
    bool IsContentActive() const override { return content->activeSelf(); }
    void MakeVisibleContent(bool val) { content->SetActive(val); }
    void ShowGuild();
    void ShowRaids();

    FIELDS(content, leaderboardHolder, leaderboardItem, titleText, descriptionText, countdown, board)

private:
    void RequestPage(const std::string& cursor) { StartTask(GetLeaderboardTask(cursor)); }
    Task<> GetLeaderboardTask(std::string cursor);
    void PopulateLeaderboard(const GuildContestModel::RewardsByTier& rewardsByTier, const ContestLeaderboardPage& page);
    void EndContest();

    Ref<GameObject> content, leaderboardHolder, leaderboardItem;
    Ref<Label> titleText, descriptionText;
    Ref<GuildCountdown> countdown;
    Ref<GuildBoardPage> board;
    std::shared_ptr<GuildContestModel> leaderboardModel;
};
