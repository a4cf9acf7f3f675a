/*
 * Feeds two displays of a tournament run: a bar with the score, league logo and start button, and
 * a line with a score to beat. The bar is pushed: Show resets it to zero and ShowScore replaces
 * the text. The line pulls instead, reading the session score and the player's leaderboard row
 * from CruxManager in its late update.
 */
#include "liveops/tournament/screens/battle/CruXGameplayUI.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "liveops/tournament/CruxManager.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(CruXGameplayUI)
REGISTER_COMPONENT(CruxInGameBestScoreElement)

namespace {

std::string PointsText(int64_t score) {
    return Locale::GetString("String_cx_score_points", score);
}

// The row just above a score that lies between two rows; otherwise null.
const GvOnline::LeaderboardScore* NextOpponent(const CruxManager::Leaderboard& board, int64_t score) {
    // Relies on rows sorted from the highest score down. With rows of 900, 500 and 300, a score of
    // 600 returns the 900 row; 900 or more returns null, as does anything under 300.
    for (int i = board.count() - 1; i > 0; --i) {
        if (board[i].score <= score && score < board[i - 1].score) return &board[i - 1];
    }
    return nullptr;
}

}  // namespace

void CruXGameplayUI::Show(int league, Callback onStart) {
    gameObject().SetActive(true);
    leagueIcon->SetSprite(SpriteManager::instance()->GetLeagueLogoSprite(league));
    ShowScore(0);
    startGameButton->gameObject().SetActive(true);
    startGameButton->SetInteractable(false);
    // Show can run again on the same button, and without this an earlier onStart would fire beside
    // the new one.
    startGameButton->RemoveAllListeners();
    startGameButton->AddListener(std::move(onStart));
}

void CruXGameplayUI::Hide() {
    gameObject().SetActive(false);
}

void CruXGameplayUI::ShowScore(int64_t score) {
    scoreText->SetText(PointsText(score));
}

void CruxInGameBestScoreElement::OnLateUpdate() {
    const CruxManager& crux = *CruxManager::instance();
    const GvOnline::LeaderboardScore* own = crux.GetOwnRow();
    if (!own) return gameObject().SetActive(false);

    const int64_t score = crux.SessionScore();
    // A score that merely equals the old best still counts as not beaten, so the search is skipped
    // and the best score stays on show.
    const auto* next = score > own->score ? NextOpponent(*crux.GetLastRetrievedLeaderboard(), score) : nullptr;
    labelTextRef->SetText(Locale::GetString(next ? "String_next_opponent" : "String_your_best_score"));
    scoreTextRef->SetText(PointsText(next ? next->score : std::max(score, own->score)));
    placeTextRef->SetText(std::to_string(next ? next->rank : own->rank));
}
