/*
 * Carries out changes to guilds, their members and their ranks, refusing by exception. An action
 * first looks up the seats involved and checks them, and writes only afterwards, so a refusal by
 * these checks leaves the tables as they were. Joining ends in Admit and leaving or being kicked
 * in Unseat, which keep the player's realtime node in step with the member row. The tables are
 * written before the node is published, because publishing reads the seat back from the store.
 */
#include "standin/server/guilds/GuildRules.h"

#include "engine/text/Utf8.h"
#include "guilds/model/GuildLimits.h"

namespace {

using MessageKind = GvOnline::ChatMessage::Type;

constexpr int kMostApplicationsOfAPlayer = 5;
constexpr size_t kLongestArtOrLanguageId = 64;

// What makes a name unique: " Wolves " and "wolves" share one key. The name itself is stored in
// the parameters as it was given.
std::string NameKey(std::string_view name) {
    return Utf8::ToLower(Utf8::Trim(name));
}

bool IsOneLine(std::string_view text) {
    const auto isControl = [](char32_t letter) { return Utf8::CategoryOf(letter) == Utf8::Category::Control; };
    return std::ranges::none_of(Utf8::Decode(text), isControl);
}

// The lower bound is measured on the trimmed name, so spaces cannot fill it up, and in UTF-16
// units, so a letter outside the basic plane counts twice. The upper bound takes the name as sent,
// outer spaces included.
bool IsValidName(std::string_view name) {
    return Utf8::Utf16Length(Utf8::Trim(name)) >= GuildLimits::kShortestName &&
           Utf8::Length(name) <= GuildLimits::kLongestName && IsOneLine(name);
}

bool IsWellFormed(const GuildParameters& guild) {
    // One test on the longest id covers all four. The sizes are in bytes.
    const size_t longestId =
        std::max({guild.frame.size(), guild.pattern.size(), guild.badge.size(), guild.language.size()});
    return IsValidName(guild.name) && Utf8::Length(guild.description) <= GuildLimits::kLongestDescription &&
           IsOneLine(guild.description) && !EnumName(guild.permission).empty() && guild.power_level_requirement >= 0 &&
           longestId <= kLongestArtOrLanguageId;
}

// A real player before a simulated one, then by rank, then the longest serving.
const GuildSeat& SuccessorAmong(const List<GuildSeat>& members) {
    // The list must not be empty. Pairs compare the first part first, so a real Member goes before
    // a simulated Coleader. Of equal seats max_element returns the first, so "longest serving"
    // rests on the order in which the store lists members.
    return *std::ranges::max_element(members, {},
                                     [](const GuildSeat& seat) { return std::pair(!seat.IsSimulated(), seat.rank); });
}

}  // namespace

void GuildRules::Create(const GuildActor& founder, const GuildParameters& parameters) {
    // Checked before the guild is added, or a refused founder would leave one without members
    // behind.
    RequireNoGuild(founder.playerId);
    Admit(AddGuild(parameters), founder, MemberRankEnum::Leader);
}

void GuildRules::Edit(const GuildActor& officer, const GuildParameters& parameters) {
    const int64_t guildId = RequireOfficer(officer).guild_id;
    // Passing the guild's own id keeps it from colliding with its own name when only other details
    // change.
    RequireValid(parameters, guildId);
    database.Run("UPDATE guilds SET name_key = ?, parameters = ? WHERE id = ?",
                 {NameKey(parameters.name), ToJson(parameters), guildId});
}

void GuildRules::Join(const GuildActor& player, int64_t guildId) {
    RequireNoGuild(player.playerId);
    // A full guild refuses applications as well, since this comes before the turn to Apply.
    RequireRoom(guildId);
    if (store.Info(guildId).permission == GuildPermissionEnum::Closed) return Apply(player, guildId);
    Admit(guildId, player, MemberRankEnum::Member);
}

void GuildRules::Apply(const GuildActor& player, int64_t guildId) {
    int others = 0;
    for (const GuildSeat& application : store.ApplicationsOf(player.playerId)) {
        // Expired rows may still be in the table. They neither count towards the limit nor stand
        // in the way of applying again.
        if (GuildStore::ExpiryOf(application) <= player.now) continue;
        // Applying again while an application is live changes nothing, sends no second message and
        // is not refused, even at the limit.
        if (application.guild_id == guildId) return;
        ++others;
    }
    if (others >= kMostApplicationsOfAPlayer) throw GuildRefusal(GuildError::JoinLimitReached);
    // An expired application to this guild may still have its row; REPLACE lets the new one take
    // its place where the two conflict.
    database.Run("INSERT OR REPLACE INTO guild_applications (guild_id, player_id, at) VALUES (?, ?, ?)",
                 {guildId, player.playerId, player.now.ToUnixSeconds()});
    Announce(guildId, MessageKind::PlayerApplied, player);
}

void GuildRules::Leave(const GuildActor& member) {
    const GuildSeat seat = store.RequireSeat(member.playerId);
    // Unseated before the others are listed, so that the leaver is not among them and cannot
    // become their own successor.
    Unseat(seat, member.now);
    const List<GuildSeat> others = store.Members(seat.guild_id);
    // The last one out takes the thread along, so no message about leaving is written.
    if (others.empty()) return Disband(seat.guild_id);
    Announce(seat.guild_id, MessageKind::PlayerLeft, member);
    if (seat.rank == MemberRankEnum::Leader) SetRank(SuccessorAmong(others), MemberRankEnum::Leader, member.now);
}

void GuildRules::Accept(const GuildActor& officer, int64_t applicationId) {
    const GuildSeat application = RequireApplication(officer, applicationId);
    // Checked again here because the guild may have filled up since the player applied.
    RequireRoom(application.guild_id);
    // The membership starts at the time of the acceptance, not of the application.
    Admit(application.guild_id, {application.player_id, officer.now}, MemberRankEnum::Member);
}

void GuildRules::Reject(const GuildActor& officer, int64_t applicationId) {
    database.Run("DELETE FROM guild_applications WHERE id = ?", {RequireApplication(officer, applicationId).id});
}

void GuildRules::Promote(const GuildActor& officer, int64_t memberId, MemberRankEnum rank) {
    const GuildSeat own = RequireOfficer(officer);
    const GuildSeat member = RequireSubordinate(own, memberId);
    // The new rank must be higher than the member's and at most the officer's own: a Coleader can
    // make another Coleader, but only the Leader can give away Leader.
    if (rank <= member.rank || rank > own.rank) throw GuildRefusal(GuildError::ActionNotAllowedOnGuild);
    SetRank(member, rank, officer.now);
    // The old leader steps down in the same action; without this the guild would have two.
    if (rank == MemberRankEnum::Leader) SetRank(own, MemberRankEnum::Coleader, officer.now);
}

void GuildRules::Demote(const GuildActor& officer, int64_t memberId, MemberRankEnum rank) {
    const GuildSeat member = RequireSubordinate(RequireOfficer(officer), memberId);
    // The lower bound turns away a number below the lowest rank, which a request could carry.
    if (rank >= member.rank || rank < MemberRankEnum::Member) throw GuildRefusal(GuildError::ActionNotAllowedOnGuild);
    SetRank(member, rank, officer.now);
}

void GuildRules::Kick(const GuildActor& officer, int64_t memberId) {
    const GuildSeat member = RequireSubordinate(RequireOfficer(officer), memberId);
    // The seat was copied by RequireSubordinate, so its fields can still fill the message after
    // the row is gone.
    Unseat(member, officer.now);
    PlayerKickedChatMessage message;
    message.player_id = member.player_id;
    message.name = store.CardOf(member.player_id, officer.now).name;
    message.initiator = store.CardOf(officer.playerId, officer.now).name;
    message.reason = "kick";
    rooms.Announce(member.guild_id, MessageKind::PlayerKicked, message, officer.now);
}

void GuildRules::RemoveExpiredApplications(int64_t guildId, DateTime now) {
    // Inclusive, so an application exactly kApplicationDays old goes too.
    database.Run("DELETE FROM guild_applications WHERE guild_id = ? AND at <= ?",
                 {guildId, now.AddDays(-GuildStore::kApplicationDays).ToUnixSeconds()});
}

int64_t GuildRules::AddGuild(const GuildParameters& parameters) {
    // The guild has no row yet, so 0 leaves none out of the search for a taken name.
    RequireValid(parameters, 0);
    return database
        .First("INSERT INTO guilds (name_key, parameters) VALUES (?, ?) RETURNING id",
               {NameKey(parameters.name), ToJson(parameters)})["id"]
        .AsLong();
}

// Writes the row alone. Whoever needs the applications cleared, the node published and the message
// sent goes through Admit.
void GuildRules::AddMember(int64_t guildId, const GuildActor& player, MemberRankEnum rank) {
    database.Run("INSERT INTO guild_members (guild_id, player_id, rank, at) VALUES (?, ?, ?, ?)",
                 {guildId, player.playerId, rank, player.now.ToUnixSeconds()});
}

void GuildRules::RequireValid(const GuildParameters& parameters, int64_t ownGuildId) {
    if (!IsWellFormed(parameters))
        throw ApiRefusal(400, ApiRefusal::kBadRequest, "the guild's details are out of bounds");
    if (!database.First("SELECT id FROM guilds WHERE name_key = ? AND id != ?", {NameKey(parameters.name), ownGuildId})
             .IsNull())
        throw GuildRefusal(GuildError::GuildNameTaken);
}

void GuildRules::RequireNoGuild(const std::string& playerId) {
    if (store.SeatOf(playerId)) throw GuildRefusal(GuildError::PlayerAlreadyInAGuild);
}

void GuildRules::RequireRoom(int64_t guildId) {
    if (store.Info(guildId).members_count >= GuildLimits::kMembers) throw GuildRefusal(GuildError::GuildIsFull);
}

GuildSeat GuildRules::RequireOfficer(const GuildActor& actor) {
    const GuildSeat seat = store.RequireSeat(actor.playerId);
    if (!seat.IsOfficer()) throw GuildRefusal(GuildError::ActionNotAllowedOnGuild);
    return seat;
}

// Looks only among the officer's own guild, so a member id from another guild is refused as not
// part of it.
GuildSeat GuildRules::RequireSubordinate(const GuildSeat& officer, int64_t memberId) {
    for (const GuildSeat& member : store.Members(officer.guild_id)) {
        if (member.id != memberId) continue;
        // Equal rank is refused too, which also keeps officers from acting on themselves.
        if (member.rank >= officer.rank) throw GuildRefusal(GuildError::ActionNotAllowedOnGuild);
        return member;
    }
    throw GuildRefusal(GuildError::PlayerNotPartOfGuild);
}

// RequireOfficer runs first, so one who is no officer is refused for that before any application
// is looked up. An expired application counts as not found.
GuildSeat GuildRules::RequireApplication(const GuildActor& officer, int64_t applicationId) {
    for (const GuildSeat& application : store.ApplicationsTo(RequireOfficer(officer).guild_id)) {
        if (application.id == applicationId && GuildStore::ExpiryOf(application) > officer.now) return application;
    }
    throw GuildRefusal(GuildError::MembershipRequestNotFound);
}

void GuildRules::Admit(int64_t guildId, const GuildActor& player, MemberRankEnum rank) {
    AddMember(guildId, player, rank);
    // Applications to all guilds go, so that no officer elsewhere can still accept a player who
    // now has a guild.
    database.Run("DELETE FROM guild_applications WHERE player_id = ?", {player.playerId});
    rooms.PublishGuildOf(player.playerId);
    Announce(guildId, MessageKind::PlayerJoined, player);
}

void GuildRules::Unseat(const GuildSeat& seat, DateTime now) {
    database.Run("DELETE FROM guild_members WHERE id = ?", {seat.id});
    rooms.PublishGuildOf(seat.player_id);
    // The callback gets the seat as it was, with its guild and rank, although the row is already
    // deleted. It may be unset.
    if (onUnseated) onUnseated(seat, now);
}

void GuildRules::SetRank(const GuildSeat& seat, MemberRankEnum rank, DateTime now) {
    database.Run("UPDATE guild_members SET rank = ? WHERE id = ?", {rank, seat.id});
    // The seat holds the rank from before the update, so the comparison tells a promotion from a
    // demotion. Passing a seat read after the update would always announce a demotion.
    Announce(seat.guild_id, rank > seat.rank ? MessageKind::PlayerPromoted : MessageKind::PlayerDemoted,
             {seat.player_id, now});
}

// Deletes no member rows: it is reached only once the last member has been unseated.
void GuildRules::Disband(int64_t guildId) {
    database.Run("DELETE FROM guilds WHERE id = ?", {guildId});
    database.Run("DELETE FROM guild_applications WHERE guild_id = ?", {guildId});
    rooms.RemoveThread(guildId);
}

void GuildRules::Announce(int64_t guildId, MessageKind type, const GuildActor& subject) {
    PlayerActionChatMessage message;
    message.player_id = subject.playerId;
    message.name = store.CardOf(subject.playerId, subject.now).name;
    rooms.Announce(guildId, type, message, subject.now);
}
