/*
 * Lists what each rank bracket of one league wins. SetLeague walks the shared bracket table and
 * has each row look up and draw its own prizes, and it can be called again for another league.
 */
#include "liveops/tournament/screens/CRUXSeeAllRewardsMenu.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "liveops/tournament/CruxManager.h"
#include "missions/screens/RewardIconList.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(CRUXRewardElement)
REGISTER_COMPONENT(CRUXSeeAllRewardsMenu)

bool IsMainPrize(const GvOnline::TournamentReward& prize) {
    return prize.prize_type == "main";
}

void CRUXRewardElement::Setup(int league, int bracket) {
    const Crux::RewardRange ranks = CruxManager::cruxRewardRanks.At(bracket);
    category->SetText(Locale::GetString("String_tier_number", bracket));
    place->SetText(bracket == 1 ? Locale::GetString("String_first_place") : Format("{0}-{1}", ranks.min, ranks.max));

    if (bigReward) bigReward->SetActive(false);
    for (GameObject* display : smallRewards) display->SetActive(false);
    // The main prize takes the big slot if the row has one; the others fill the small slots in
    // order, and what exceeds them is not shown. With three small slots, a fourth lesser prize is
    // dropped.
    int nextSmall = 0;
    // The first rank stands for the whole bracket: for ranks 4 to 10 the prizes of rank 4 are
    // shown.
    for (const auto& prize : CruxManager::instance()->GetPositionRewardsForActiveTournament(league, ranks.min)) {
        if (bigReward && IsMainPrize(prize)) {
            ShowRewardIfAny(*bigReward, CruxManager::GetFormatedReward(prize));
        } else if (nextSmall < smallRewards.count()) {
            ShowRewardIfAny(*smallRewards[nextSmall++], CruxManager::GetFormatedReward(prize));
        }
    }
}

void CRUXSeeAllRewardsMenu::SetLeague(int league) {
    // Brackets count from 1 and rows from 0, so bracket 3 fills rewardElements[2]; there must be a
    // row for each bracket.
    for (const auto& [bracket, ranks] : CruxManager::cruxRewardRanks)
        rewardElements[bracket - 1]->Setup(league, bracket);
    leagueLogo->SetSprite(SpriteManager::instance()->GetLeagueLogoSprite(league));
    leagueNumber->SetText(Locale::GetString("String_league_number", league));
    okButton->SetActionCallback({this, &CRUXSubMeniu::OnCloseButtonPressed});
}
