#pragma once

#include "state/save/ContentSave.h"

struct NodeModelBase;

// What the device remembers of one started raid: the node that the player is in, and the heroes who rest. Its dates
// are in their binary form.
class RaidSave {
public:
    static constexpr int64_t kNoDate = -1;

    struct RaidData {
        FIELDS(graphId, raidId)

        std::string graphId, raidId;
    };

    struct HeroCooldown {
        FIELDS(heroId, heroCooldownExpire, heroCooldownAdsExpire)

        std::string heroId;
        int64_t heroCooldownExpire = kNoDate;
        // Until when no video shortens the rest.
        int64_t heroCooldownAdsExpire = kNoDate;
    };

    // Replaces whatever was stored for the raid.
    static std::shared_ptr<RaidSave> CreateEmptySave(SaveOwner& saveOwner, std::string raidId, std::string gridId);
    // Null for a map without a record, and for a damaged one, which is reported.
    static std::shared_ptr<RaidSave> Deserialize(const ContentSaveMap& unserializedSaveObject);
    // Writes the record into its map.
    void RefreshSaveDictionary();

    bool HasJoinedData() const { return !joinToken.empty(); }
    void LoadJoinedData(std::string battlegroupToken) { joinToken = std::move(battlegroupToken); }

    // Starts it anew.
    void SetActiveInNode(const NodeModelBase& node);
    void ResetNodeData();
    bool IsActiveInNode() const { return activeInNode != kNoNode; }
    std::optional<int> GetActiveNodeIndex() const {
        return IsActiveInNode() ? std::optional(activeInNode) : std::nullopt;
    }

    // All of these go by the hero's first entry. It stays, also past its end, until it is removed.
    void AddHeroCooldown(HeroCooldown entry) { heroCooldownList.push_back(std::move(entry)); }
    void AddHeroAdsCooldown(std::string_view heroId, int hoursNumber);
    void RemoveHeroCooldown(std::string_view heroId) { UpdateHeroCooldown(heroId, true, kNoDate); }
    void UpdateHeroCooldown(std::string_view heroId, bool removeObj, int64_t remainingTime);
    int64_t GetHeroCooldownExpireTime(std::string_view heroId) const;
    int64_t GetHeroCooldownTime(std::string_view heroId) const { return GetHeroCooldownExpireTime(heroId); }
    int64_t GetHeroAdsCooldownTime(std::string_view heroId) const;
    bool IsHeroInCooldown(std::string_view heroId) const { return IndexOf(heroId) >= 0; }

    FIELDS(raidData, heroCooldownList, eventPopupShowed, activeInNode, startedAtTs, endsAt)

    RaidData raidData;
    // Whether the raid was announced.
    bool eventPopupShowed = false;
    // When the raid ends, as last heard.
    int64_t endsAt = kNoDate;
    // Proves the player's place in a battlegroup. It is never written: the server gives it again.
    std::string joinToken;

private:
    static constexpr int kNoNode = -1;

    int IndexOf(std::string_view heroId) const;

    ContentSaveMap saveDictionaryRef;
    List<HeroCooldown> heroCooldownList;
    int activeInNode = kNoNode;
    int64_t startedAtTs = 0;
};
