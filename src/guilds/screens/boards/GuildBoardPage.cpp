#include "guilds/screens/boards/GuildBoardPage.h"

#include "core/locale/Locale.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "core/numbers/GVNumber.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "guilds/screens/GuildViews.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(GuildsLeaderboardItem)
REGISTER_COMPONENT(GuildBoardPage)

void GuildsLeaderboardItem::SetupItem(const GuildLeaderboardEntryV2& entry) {
    ShowGuild(entry, nullptr);
    powerText->SetText(Locale::GetString("String_Pts"));
    MetagameTMPExtensions::SetGVNumber(*powerValueText, entry.score, true);
}

void GuildsLeaderboardItem::SetupItem(const GuildLeaderboardEntryV2& entry, ShowGuildInfo showGuildInfoFunction) {
    ShowGuild(entry, std::move(showGuildInfoFunction));
    GuildViews::SetCaption(*powerText, "String_Power");
    MetagameTMPExtensions::SetInt(*powerValueText, entry.score);
}

void GuildsLeaderboardItem::ShowGuild(const GuildLeaderboardEntryV2& entry, ShowGuildInfo onTap) {
    GuildViews::ShowEmblem(*guildAvatarFrame, *guildAvatarImage, entry.guild);
    guildNameText->SetText(entry.guild.name);
    GuildViews::SetCaption(*guildRankText, "String_GuildRank");
    MetagameTMPExtensions::SetInt(*guildRankValueText, entry.rank);
    GuildViews::ShowRankIcon(*rankImage, entry.rank);

    Button& button = *GetComponent<Button>();
    button.SetInteractable(static_cast<bool>(onTap));
    button.RemoveAllListeners();
    button.AddListener([onTap, guildId = entry.guild.id, rank = entry.rank] { onTap(guildId, rank); });
}

void GuildBoardPage::Clear() {
    Show({}, false);
    UpdateNextAndPrevButtons("", "", nullptr);
}

void GuildBoardPage::Show(const GuildLeaderboardPage& page, bool withOwnGuild) {
    userItem = nullptr;
    ranksAbovePage = page.me && !page.page.empty() && page.me->rank < page.page.front().rank;
    yourGuildLeaderboardItem->gameObject().SetActive(withOwnGuild);
    scrollRect->SetVerticalPosition(1);
}

void GuildBoardPage::UpdateNextAndPrevButtons(const std::string& next, const std::string& prev,
                                              const PageRequest& request) {
    const auto offer = [&](ButtonWrapper_UI2& button, std::string_view key, const std::string& cursor) {
        button.SetButtonText(Locale::GetString(key, guildsPerPage));
        button.SetActionCallback(cursor.empty() ? Callback() : Callback([request, cursor] { request(cursor); }));
    };
    offer(*nextButton, "String_NextGuilds", next);
    offer(*prevButton, "String_LastGuilds", prev);
}

void GuildBoardPage::OnLateUpdate() {
    const float top = limitTop->position().y, bottom = limitBottom->position().y;
    Vec3 position = limitTop->position();
    position.y = userItem ? std::max(std::min(userItem->position().y, top), bottom) : ranksAbovePage ? top : bottom;
    yourGuildLeaderboardItem->transform().SetPosition(position);
    // Over its own row in the list, it lets that row be tapped and dragged.
    yourGuildLeaderboardItem->GetComponent<CanvasGroup>()->SetBlocksTaps(position.y == top || position.y == bottom);
}
