/*
 * Lists the current mission's stage rewards, lets the player claim them one by one or together,
 * and opens the way to the prestige menu. UpdateRewards is the centre: it derives each row's state
 * from the battle level and the claimed flag, and collects the reached stages in
 * rewardsToBeClaimed for ClaimAll. Opening the menu, a level increase and each claim run it again,
 * so rows and buttons follow the same data. Scrolling is only requested there, and OnUpdate starts
 * it. Tutorial steps decide whether claiming all, retreating and going back are allowed.
 */
#include "missions/screens/MissionMenu.h"

#include "battle/driver/LevelManager.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/util/CommonUtils.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "missions/idle/PrestigeManager.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/PrestigeMenu.h"
#include "missions/screens/RewardIconList.h"
#include "rewards/grant/RewardsManager.h"
#include "tutorial/FTUEManager.h"
#include "ui/popups/EventListeners.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(MissionMenu)
REGISTER_ACTIONS(MissionMenu, ShowContent, HideContent, ShowPrestigeMenu, ShowClaimAllPopup, ClaimAll, PointerDown,
                 PointerUp)

namespace {

// Height over width.
constexpr float kTabletShape = 1.34f;
constexpr float kTabletScale = 0.85f;
constexpr float kRowScrollSeconds = 1;
constexpr int kNoRow = -1;
constexpr Color kRowStripe{35 / 255.f, 51 / 255.f, 88 / 255.f, 1};
constexpr Color kClaimAllOn{33 / 255.f, 53 / 255.f, 94 / 255.f, 1};
constexpr Color kClaimAllOff{67 / 255.f, 67 / 255.f, 67 / 255.f, 1};
constexpr float kClaimAllPressedY = -3.54f;
constexpr float kClaimAllReleasedY = 6.46f;

// The first mission has the player claim two rewards one by one.
bool IsLearningToClaim() {
    const FTUE_Step step = FTUEManager::instance()->ftueProgess().ValueOr(FtueType::FtueMission);
    return step == FTUE_Step::collectWeapon || step == FTUE_Step::collectScraps;
}

// The steps are compared by their order in FTUE_Step, so reordering that enum would change when
// the player may retreat.
bool MayRetreat() {
    const FTUE_Step step = FTUEManager::instance()->ftueProgess().ValueOr(FtueType::HeroSummonTutorial);
    return step >= FTUE_Step::endSummonTutorial;
}

const RewardsManager::StageRewards& CurrentStageRewards() {
    // The function returns a reference, so the empty result needs static storage. Callers can then
    // loop over the rewards without checking for a missing mission.
    static const RewardsManager::StageRewards none;
    const Mission* mission = MissionManager::CurrentMission();
    const auto* rewards = mission ? RewardsManager::instance()->GetRewardsForMission(mission->missionId()) : nullptr;
    return rewards ? *rewards : none;
}

// Returns what was paid.
std::shared_ptr<Reward> CollectStageReward(int stage, bool silent) {
    // Needs a current mission, unlike CurrentStageRewards. The reward is looked up after it has
    // been collected, so the caller gets the entry as it stands after payment.
    RewardsManager::instance()->CollectBreadcrumbReward(MissionManager::CurrentMission()->missionId(), stage, silent);
    return CurrentStageRewards().At(stage);
}

float ProgressToward(int stage) {
    // The current level isn't finished yet, hence the minus one. At level 11, stage 20 gives 10 /
    // 20 = 0.5, and stage 10 gives exactly 1, which counts as reached.
    return static_cast<float>(LevelManager::instance()->GetCurrentLevel() - 1) / static_cast<float>(stage);
}

}  // namespace

void MissionMenu::OnCreate() {
    if (exists() && instance().get() != this) return Destroy(gameObject());
    LoomSingleton::OnCreate();
    content->SetActive(false);
}

void MissionMenu::OnStart() {
    NotificationCenter::AddObserver({this, &MissionMenu::LevelIncrease}, "LevelIncrease");
    // A 4:3 screen has a ratio of about 1.333 and gets the smaller panel; a 16:9 phone held
    // upright has about 1.78 and keeps the full size.
    if (Screen::size().y / Screen::size().x <= kTabletShape) panel->transform().SetLocalScale(Vec3(kTabletScale));
    scrollRect = rewardListContent->GetComponentInParent<ScrollView>();
}

void MissionMenu::OnUpdate() {
    // A request made while the content is hidden stays pending until it is shown. Clearing the
    // flag makes each request start one tween, and killing the previous tween keeps two from
    // moving the list at once.
    if (!updateScrollPosition || !content->activeSelf()) return;
    updateScrollPosition = false;
    scroll.Kill();
    scroll =
        Tween::Float(this, scrollRect->verticalPosition(), scrollPosition, kRowScrollSeconds, [this](float position) {
            scrollRect->SetVerticalPosition(position);
        }).SetEase(Ease::Linear);
}

void MissionMenu::ShowContent() {
    // Returning when the menu is already open keeps the back button listener from being registered
    // twice. The mission check also protects UpdateFinalReward, which dereferences the mission
    // unchecked.
    if (content->activeSelf() || !MissionManager::CurrentMission() || PrestigeManager::IsCashingIn()) return;
    EventListeners::instance()->RegisterBackButtonListener({this, &MissionMenu::OnBackPressed});
    content->SetActive(true);
    quitButton->gameObject().SetActive(true);
    quitButton->SetInteractable(MayRetreat());
    claimAllWindow->SetActive(false);
    UpdateRewards(true);
    UpdateFinalReward();
    FTUEManager::instance()->StartRoutine(FTUEManager::instance()->MissionMenuEntered());
}

void MissionMenu::HideContent() {
    content->SetActive(false);
    FTUEManager::instance()->MissionMenuClosed();
    EventListeners::instance()->RemoveBackButtonListener({this, &MissionMenu::OnBackPressed});
}

void MissionMenu::LevelIncrease(const Notification&) {
    // A closed menu can ignore the event because ShowContent rebuilds the rows anyway. An open one
    // is refreshed without scrolling, so the list doesn't move under the player.
    if (!content->activeSelf()) return;
    UpdateRewards(false);
    if (claimAllWindow->activeSelf()) UpdateClaimAllPopup();
}

void MissionMenu::UpdateRewards(bool scrollToNextReward) {
    const RewardsManager::StageRewards& rewards = CurrentStageRewards();
    rewardsToBeClaimed.clear();
    // Rows are reused between refreshes: missing ones are created and surplus ones are hidden
    // rather than removed.
    CommonUtils::EnsureEnoughChildren(*rewardListContent, *rewardItem, rewards.count());
    for (int i = 0; i < rewardListContent->childCount(); ++i)
        rewardListContent->child(i).SetActive(i < rewards.count());

    int row = 0;
    int firstUnclaimed = kNoRow;
    RowState ahead = RowState::Next;
    for (const int stage : rewards.Keys()) {
        const std::shared_ptr<Reward> reward = rewards.At(stage);
        RowState state = RowState::Claimed;
        if (!reward->rewardClaimed) {
            // With 20 stages finished, stage 10 claimed and 20, 30 and 40 open, the states are
            // Claimed, Reached, Next and Later. The exchange hands out Next once and Later from
            // then on, so this relies on the order in which Keys() lists the stages. Here
            // rewardsToBeClaimed becomes {20} and firstUnclaimed is 1.
            state = ProgressToward(stage) >= 1 ? RowState::Reached : std::exchange(ahead, RowState::Later);
            if (state == RowState::Reached) rewardsToBeClaimed.push_back(stage);
            if (firstUnclaimed == kNoRow) firstUnclaimed = row;
        }
        ShowRow(row++, stage, reward, state);
    }
    if (scrollToNextReward && row > 0) ScrollToRow(firstUnclaimed);
    UpdateClaimAllButton();
}

// Sets every state-dependent part in both directions, since a reused row may still show another
// state. Reached swaps the progress bar and the goal text for the claim button. Next shows a
// partly filled bar, Later an empty one.
void MissionMenu::ShowRow(int index, int stage, const std::shared_ptr<Reward>& reward, RowState state) {
    const GameObject& row = rewardListContent->child(index);
    const GameObject& parts = *row.Find("Background");
    const Ref<Image> stripe = parts.GetComponent<Image>();
    stripe->SetColor(kRowStripe);
    stripe->SetAlpha(index % 2 == 0 ? 1 : 0);
    parts.Find("Title")->GetComponent<Label>()->SetText(RewardsManager::GetRewardName(*reward));
    ShowRewardIfAny(*parts.Find("IconBackground"), reward);

    GameObject& progress = *parts.Find("Progress");
    progress.SetActive(state != RowState::Reached);
    progress.child(0).SetActive(state == RowState::Claimed || state == RowState::Next);
    progress.child(0).GetComponent<Image>()->SetFillAmount(ProgressToward(stage));

    GameObject& goal = *parts.Find("ReachStage");
    goal.SetActive(state != RowState::Reached);
    goal.GetComponent<Label>()->SetText(fmt::format("{} {}", Locale::GetString("String_Reach_Stage"), stage));
    parts.Find("Check")->SetActive(state == RowState::Claimed);
    row.Find("Collected")->SetActive(state == RowState::Claimed || state == RowState::Later);

    Button& claim = *parts.Find("Claim")->GetComponent<Button>();
    claim.gameObject().SetActive(state == RowState::Reached);
    // A reused row still holds the listener of its last refresh. Without removing it, one tap
    // would claim several times or for another stage.
    claim.RemoveAllListeners();
    claim.AddListener({this, [this, stage] { Claim(stage); }});
}

void MissionMenu::ScrollToRow(int index) {
    // When every reward is claimed there is no row to aim at, and the target is 0. Otherwise the
    // row's position is limited to the 0 to 1 range of the scroll view.
    scrollPosition = index == kNoRow ? 0 : std::clamp(CommonUtils::GetScrollPosItemTop(*scrollRect, index), 0.f, 1.f);
    updateScrollPosition = true;
}

void MissionMenu::UpdateClaimAllButton() {
    // During the tutorial's claiming steps the button stays off even with rewards waiting, so they
    // have to be claimed row by row.
    const bool offered = !rewardsToBeClaimed.empty() && !IsLearningToClaim();
    claimAllButton->SetInteractable(offered);
    claimAllLabel().SetColor(offered ? kClaimAllOn : kClaimAllOff);
}

void MissionMenu::UpdateClaimAllPopup() {
    const RewardList waiting = MissionManager::CurrentMission()->GetUnclaimedBreadcrumbs(true);
    // With nothing waiting, the icons already in the popup are left unchanged.
    if (!waiting.empty()) FillRewardIconList(*claimAllList, waiting);
}

void MissionMenu::UpdateFinalReward() {
    const Mission& mission = *MissionManager::CurrentMission();
    ShowRewardIfAny(*finalReward, mission.GetFinalReward());
    finalRewardText->SetText(fmt::format("{} <color=yellow>{} {}</color>", Locale::GetString("String_Mission_Reward"),
                                         Locale::GetString("String_stage"), mission.nbLevels()));
}

void MissionMenu::Claim(int stage) {
    // The reward is collected before the popup opens, and the refresh then turns the row from
    // Reached to Claimed.
    PopupReferences::instance()->ShowRewardsPopup(CollectStageReward(stage, false));
    UpdateRewards(false);
}

void MissionMenu::ClaimAll() {
    RewardList paid;
    // The loop runs over a copy, so a refresh that clears rewardsToBeClaimed during collecting
    // can't invalidate it. The payments are gathered and shown in one popup instead of one per
    // stage.
    for (const int stage : List(rewardsToBeClaimed)) paid.push_back(CollectStageReward(stage, true));
    if (!paid.empty()) PopupReferences::instance()->ShowRewardsPopup(paid);
    claimAllWindow->SetActive(false);
    UpdateRewards(false);
}

void MissionMenu::ShowClaimAllPopup() {
    claimAllWindow->SetActive(true);
    UpdateClaimAllPopup();
}

void MissionMenu::ShowPrestigeMenu() {
    // The same condition disables the quit button in ShowContent; checking it again covers calls
    // that don't come through that button.
    if (!MayRetreat()) return;
    PrestigeMenu::instance()->ShowContent();
    HideContent();
}

void MissionMenu::PointerDown(std::string name) {
    PlaceClaimAllLabel(name, kClaimAllPressedY);
}

void MissionMenu::PointerUp(std::string name) {
    PlaceClaimAllLabel(name, kClaimAllReleasedY);
}

void MissionMenu::OnBackPressed() {
    // Back closes one layer at a time: first the claim-all window, then the menu. During the
    // tutorial's claiming steps it does nothing.
    if (IsLearningToClaim()) return;
    if (claimAllWindow->activeSelf()) return claimAllWindow->SetActive(false);
    HideContent();
}

Label& MissionMenu::claimAllLabel() const {
    return *claimAllButton->gameObject().Find("txt")->GetComponent<Label>();
}

void MissionMenu::PlaceClaimAllLabel(std::string_view pressedName, float y) {
    // Only the "claim" button moves its label, and only while it can be pressed. The label drops
    // 10 units, from 6.46 to -3.54, to follow the button's pressed look.
    if (pressedName != "claim" || !claimAllButton->interactable()) return;
    Transform& label = claimAllLabel().transform();
    label.SetLocalPosition({label.localPosition().x, y, 0});
}
