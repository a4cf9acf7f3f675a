#pragma once

#include <string>

#include "engine/base/Color.h"
#include "guilds/model/GuildRecords.h"

class Image;
class Label;

// What the guild screens all draw in the same way.
namespace GuildViews {

// Officers' ranks, and the player's own row on a board.
inline constexpr Color kGold{1, 0.8392157f, 0.20392157f, 1};

// The text of the key, and a colon.
void SetCaption(Label& label, std::string_view key);
std::string RankName(MemberRankEnum rank);
void ShowRank(Label& label, MemberRankEnum rank);
// "7/24".
std::string MembersOutOfCapacity(int members);

bool IsOwn(const MemberInfo& member);
// The player's own name, picture and power are those on the device, which the server's lag behind.
std::string NameOf(const MemberInfo& member);
int64_t PowerOf(const MemberInfo& member);
int64_t PowerOf(const Guild& guild);
// By rank, and then by power.
List<MemberInfo> MembersInOrder(const Guild& guild);
void ShowAvatar(Image& image, const MemberInfo& member);
void ShowEmblem(Image& frame, Image& avatar, const GuildParameters& guild);
// Hides the image for a rank that has no picture.
void ShowRankIcon(Image& image, int rank);

}  // namespace GuildViews
