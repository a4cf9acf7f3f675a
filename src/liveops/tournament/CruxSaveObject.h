#pragma once

#include <memory>
#include <optional>

#include "core/numbers/ProtectedValue.h"
#include "engine/base/Fields.h"
#include "liveops/tournament/CruxInfo.h"

namespace Crux {

// All that the player owns in one week's tournament. The next one joined replaces it.
struct CruxSaveObject {
    struct CruxSaveInit {
        int tournamentId = 0;
        int joinedTier = 0;
    };

    struct CruxUpgrade {
        FIELDS(upgradeType, upgradeLevel)

        // The number of an UpgradeType. An unknown one is kept.
        int upgradeType = 0;
        int upgradeLevel = 0;
    };

    CruxSaveObject() = default;
    // Also starts over the tournament's two currencies, its heroes and their gear.
    explicit CruxSaveObject(CruxSaveInit init);

    static std::shared_ptr<CruxSaveObject> FromJson(std::string_view text);
    std::string ToJson() const;

    int TournamentId() const { return tournamentId; }
    int ActiveTier() const { return tier; }

    // The best score that the server has not confirmed yet, or 0.
    int64_t SessionScore() const { return sessionScoreProtected; }
    void SetSessionScore(int64_t score);
    // Takes the player's score from a leaderboard.
    void SetMaxScore(int64_t leaderboardScore);
    bool HasBetterScore() const { return sessionScoreProtected > maxScoreProtected; }
    bool HasBetterScorePending() const { return HasBetterScore(); }

    int GetCruxStat(UpgradeType type) const;
    // False at the highest level.
    bool UpgradeCruxStat(UpgradeType type);

    bool HasFreeRun() const { return NextFree() < 0; }
    // In seconds; negative when one is due.
    int64_t NextFree() const;
    void UseFreeRun();
    void GiveBackUnstartedRun();

    std::string& HeroSlot(int slot);

    FIELDS(tournamentId, tier, sessionScore, mostKnuckle, mostGoldBullet, maxScore, upgrades, freeRunTs, heroSlot0,
           heroSlot1, heroSlot2, heroSlot3, nbRuns, unstartedRun)

    // What the last completed run dropped.
    int mostKnuckle = 0;
    int mostGoldBullet = 0;
    int nbRuns = 0;
    // What the run that waits for the start button was paid with.
    std::optional<RushType> unstartedRun;

private:
    int FindUpgrade(UpgradeType type) const;

    int tournamentId = 0;
    int tier = 0;
    ProtectedLong sessionScoreProtected, maxScoreProtected;
    // These hold the two scores only on their way to and from the file.
    int64_t sessionScore = 0, maxScore = 0;
    List<CruxUpgrade> upgrades;
    int64_t freeRunTs = 0;
    std::string heroSlot0, heroSlot1, heroSlot2, heroSlot3;
};

}  // namespace Crux
