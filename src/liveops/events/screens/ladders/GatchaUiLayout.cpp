/*
 * Builds the reward ladder for an event and, in the Battlepass variant, its premium column.
 * ShowEventUi clears the old ladder, opens the frame and starts Open, which waits for the fade
 * before it creates cells and rungs, fills the progress bar and sets the scroll position.
 * BuildStep is the point of variation: the base makes one cell on alternate sides, the pass makes
 * two. The save is shared by all of these steps and is dropped by ClearLadder.
 */
#include "liveops/events/screens/ladders/GatchaUiLayout.h"

#include "core/locale/Locale.h"
#include "core/util/CoroutineUtils.h"
#include "engine/scene/RectTransform.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/widgets/ScrollView.h"
#include "liveops/events/screens/EventsMenu.h"
#include "liveops/events/screens/ladders/GatchaLadderRewardElement.h"
#include "liveops/events/screens/ladders/GatchaRewardContainer.h"
#include "liveops/events/screens/ladders/ProgressBadge.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper_UI2.h"
#include "ui/widgets/bars/ProgressBar.h"

REGISTER_COMPONENT(GatchaUiLayout)
REGISTER_COMPONENT(BattlepassGatchaUiLayout)

void GatchaUiLayout::ShowEventUi(SharedEvent event) {
    // Comes first because it also stops an Open still fading in for an earlier event, which would
    // otherwise add its cells to this ladder.
    ClearLadder();
    OpenFrame(event);
    eventSave = EventsManager::GetEventSave(event->eventId);
    // With no save there is no progress to show, so the frame opens without a ladder.
    if (eventSave) StartRoutine(Open());
}

Routine GatchaUiLayout::Open() {
    co_await CoroutineUtils::FadeInGraphic(eventBackground, fadeInTime);
    for (const Ref<GameObject>& element : uiElements) element->SetActive(true);
    const List<Step> steps = Steps();
    BuildLadder(steps);
    ShowProgress(steps);
    scrollRectRef->SetVerticalPosition(OpeningScrollPosition(steps));
}

List<GatchaUiLayout::Step> GatchaUiLayout::Steps() const {
    List<Step> steps;
    // Tiers are running totals: task rewards of 10, 20 and 30 give 10, 30 and 60. AddCell uses the
    // total to find the rewards of that step.
    for (const auto& task : eventDescriptor->TasksByNumber())
        steps.push_back({steps.count(), task, (steps.empty() ? 0 : steps.back().tier) + task->taskReward});
    return steps;
}

void GatchaUiLayout::BuildLadder(const List<Step>& steps) {
    List<std::pair<Transform*, const RectTransform*>> rungsAndCells;
    for (const Step& step : steps) {
        const Ref<GatchaLadderRewardElement> rung = Instantiate(rungTemplate, rungHolder);
        rungsAndCells.push_back({&rung->transform(), &BuildStep(step, *rung).rectTransform()});
    }
    // Cells get their heights from the layout, so it has to be rebuilt before their positions are
    // read. That is why rungs are aligned in a second pass, once all cells exist.
    Layout::RebuildNow(scrollRectRef->content()->gameObject());
    for (const auto& [rung, cell] : rungsAndCells) rung->SetPosition({rung->position().x, cell->position().y, 0});
}

GatchaRewardContainer& GatchaUiLayout::BuildStep(const Step& step, GatchaLadderRewardElement& rung) {
    // Step 0 goes left, step 1 right, step 2 left again.
    const bool isLeft = step.index % 2 == 0;
    GatchaRewardContainer& cell = AddCell(step, isLeft ? *leftLayout : *rightLayout, RewardRestriction::None);
    rung.Initialiaze(cell.activeRewardsCount(), isLeft, step.task->Value1, cell.IsReached());
    return cell;
}

GatchaRewardContainer& GatchaUiLayout::AddCell(const Step& step, GameObject& column, RewardRestriction restriction) {
    const Ref<GatchaRewardContainer> cell = Instantiate(cellTemplate, &column);
    cell->gameObject().SetName(fmt::format("Step{}", step.index + 1));
    cell->Initialize(eventSave, eventDescriptor, step.task, step.tier, restriction);
    return *cell;
}

void GatchaUiLayout::ShowProgress(const List<Step>& steps) {
    List<ProgressBarMultiTier::Tier> tiers;
    int highest = 0;
    for (const Step& step : steps) {
        // Each tier starts where the last one ended: targets of 10 and 25 give 0 to 10 and 10 to
        // 25.
        tiers.push_back({tiers.empty() ? 0 : tiers.back().maxVal, TaskRules::NumberIn(step.task->Value1)});
        // Takes the largest progress among the tasks, not their sum. A task without an entry adds
        // nothing, so the value stays 0 if none has one.
        if (const auto entry = eventSave->GetTaskProgress(step.task->UniqueId))
            highest = std::max(highest, TaskRules::NumberIn(entry->ProgressVal1));
    }
    // The bar needs a tier, and stays empty below it.
    if (tiers.empty()) tiers.push_back({0, 1});
    progressBar->Initialize(tiers);
    progressBar->SetCurrentValue(static_cast<float>(highest));
    progressBadge->Refresh(*eventDescriptor, highest);
}

// Opens at the last claimed step, where 1 stands for the first step. With 10 steps and index 4 the
// last claimed, the result is 1 - 4/10 = 0.6. With none claimed it stays 1, and an empty ladder
// never reaches the division.
float GatchaUiLayout::OpeningScrollPosition(const List<Step>& steps) const {
    float position = 1;
    for (const Step& step : steps) {
        const auto entry = eventSave->GetTaskProgress(step.task->UniqueId);
        if (entry && entry->Claimed) position = 1 - static_cast<float>(step.index) / static_cast<float>(steps.count());
    }
    return position;
}

void GatchaUiLayout::ClearLadder() {
    StopAllRoutines();
    for (GameObject* holder : {leftLayout, rightLayout, rungHolder}) DiscardChildren(*holder);
    for (const Ref<GameObject>& element : uiElements) element->SetActive(false);
    eventSave = nullptr;
}

void GatchaUiLayout::CloseEventUi() {
    CloseFrame();
    ClearLadder();
    gameObject().SetActive(false);
    EventsMenu::instance()->RefreshEventMenu();
}

void BattlepassGatchaUiLayout::ShowEventUi(SharedEvent event) {
    // The base goes first, since it sets the save that RefreshPremiumButton reads.
    GatchaUiLayout::ShowEventUi(std::move(event));
    RefreshPremiumButton();
    GlobalCallbacks::OnPremiumPassPurchased.RegisterOnce(this, &BattlepassGatchaUiLayout::RefreshPremiumButton);
}

void BattlepassGatchaUiLayout::CloseEventUi() {
    GatchaUiLayout::CloseEventUi();
    GlobalCallbacks::OnPremiumPassPurchased.Unregister(this, &BattlepassGatchaUiLayout::RefreshPremiumButton);
}

GatchaRewardContainer& BattlepassGatchaUiLayout::BuildStep(const Step& step, GatchaLadderRewardElement& rung) {
    GatchaRewardContainer& free = AddCell(step, *leftLayout, RewardRestriction::None);
    GatchaRewardContainer& premium = AddCell(step, *rightLayout, RewardRestriction::Battlepass);
    premium.GetComponent<RewardAspect>()->SetTheme(RewardAspect::Theme::ePremium);
    // Either cell could answer IsReached, as both hold the same save and task. The restriction
    // plays no part in it.
    rung.InitializeBothSides(free.activeRewardsCount(), premium.activeRewardsCount(), step.task->Value1,
                             free.IsReached(), GatchaLadderRewardElement::LadderFormat::StandardLeftPremiumRight);
    return free;
}

void BattlepassGatchaUiLayout::RefreshPremiumButton() {
    // A missing save counts as not owned, so the unlock button is then shown.
    const bool isOwned = eventSave && eventSave->UserOwnsRestriction(RewardRestriction::Battlepass);
    unlockButtonRef->gameObject().SetActive(!isOwned);
    unlockButtonRef->SetActionCallback(isOwned ? Callback()
                                               : Callback(this, &BattlepassGatchaUiLayout::OnUnlockPressed));
    unlockButtonRef->SetButtonText(Locale::GetString(isOwned ? "String_premium_unlocked" : "String_unlock_premium"));
}

void BattlepassGatchaUiLayout::OnUnlockPressed() {
    PopupReferences::instance()->ShowBuyPremiumPassPopup(eventDescriptor);
}
