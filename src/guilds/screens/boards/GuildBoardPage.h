#pragma once

#include "engine/scene/RectTransform.h"
#include "guilds/model/LeaderboardRecords.h"

class ButtonWrapper_UI2;
class Image;
class Label;
class ScrollView;

// A guild on a board.
class GuildsLeaderboardItem : public Component {
public:
    using ShowGuildInfo = Delegate<void(const std::string&, int)>;

    // On a contest's board.
    void SetupItem(const GuildLeaderboardEntryV2& entry);
    // On a board of power. The action is given the guild's id and rank.
    void SetupItem(const GuildLeaderboardEntryV2& entry, ShowGuildInfo showGuildInfoFunction);

    FIELDS(guildAvatarFrame, guildAvatarImage, guildNameText, guildRankValueText, guildRankText, rankImage,
           powerValueText, powerText)

private:
    void ShowGuild(const GuildLeaderboardEntryV2& entry, ShowGuildInfo onTap);

    Ref<Image> guildAvatarFrame, guildAvatarImage, rankImage;
    Ref<Label> guildNameText, guildRankValueText, guildRankText, powerValueText, powerText;
};

// What every paged board of guilds has around its rows: the buttons to the neighbouring pages, and a row for the
// player's guild that stays in view. It lies over the guild's row in the list, or waits at the edge nearest to it.
class GuildBoardPage : public Component {
public:
    using PageRequest = Delegate<void(const std::string&)>;

    void Clear();
    // Scrolls to the top. The caller fills yourGuildLeaderboardItem, and names the own guild's row if it draws one.
    void Show(const GuildLeaderboardPage& page, bool withOwnGuild);
    void UpdateUserItem(Transform& row) { userItem = &row; }
    // A button without a cursor is hidden.
    void UpdateNextAndPrevButtons(const std::string& next, const std::string& prev, const PageRequest& request);

    FIELDS(yourGuildLeaderboardItem, scrollRect, limitTop, limitBottom, nextButton, prevButton, guildsPerPage)

    Ref<GuildsLeaderboardItem> yourGuildLeaderboardItem;

private:
    void OnLateUpdate() override;

    Ref<ScrollView> scrollRect;
    Ref<Transform> limitTop, limitBottom, userItem;
    Ref<ButtonWrapper_UI2> nextButton, prevButton;
    int guildsPerPage = 50;
    bool ranksAbovePage = false;
};
