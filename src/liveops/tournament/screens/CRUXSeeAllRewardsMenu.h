#pragma once

#include "liveops/tournament/screens/CRUXSubMeniu.h"

class ButtonWrapper;
class Image;
class Label;

namespace GvOnline {
struct TournamentReward;
}

// Whether it is the prize that stands for its bracket.
bool IsMainPrize(const GvOnline::TournamentReward& prize);

// The prizes of one bracket of ranks.
class CRUXRewardElement : public Component {
public:
    void Setup(int league, int bracket);

    FIELDS(category, place, bigReward, smallRewards)

private:
    Ref<Label> category, place;
    // Objects with a RewardIcon. The big one may be absent.
    Ref<GameObject> bigReward;
    List<Ref<GameObject>> smallRewards;
};

// Every prize of one league.
class CRUXSeeAllRewardsMenu : public CRUXSubMeniu {
public:
    void SetLeague(int league);

    DERIVED_FIELDS(CRUXSubMeniu, leagueNumber, rewardElements, leagueLogo, okButton)

private:
    Ref<Label> leagueNumber;
    List<Ref<CRUXRewardElement>> rewardElements;
    Ref<Image> leagueLogo;
    Ref<ButtonWrapper> okButton;
};
