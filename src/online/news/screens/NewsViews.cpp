/*
 * Holds the drawing and waiting that the inbox's screens have in common. ShowRewards builds on
 * ShowChildren, which reuses a parent's children instead of making them anew.
 */
#include "online/news/screens/NewsViews.h"

#include "core/locale/Locale.h"
#include "core/util/CommonUtils.h"
#include "online/news/INewsMessage.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper_UI2.h"
#include "ui/widgets/RewardIcon.h"

// The parent needs at least one child to copy. With five children and a count of 2, the first two
// show and the other three are hidden but kept.
void NewsViews::ShowChildren(GameObject& parent, int count) {
    CommonUtils::EnsureEnoughChildren(parent, parent.child(0), count);
    for (int i = 0; i < parent.childCount(); ++i) parent.child(i).SetActive(i < count);
}

void NewsViews::ShowRewards(GameObject& parent, const INewsMessage& message, int most) {
    // A copy, so that the removal below leaves the message's own rewards alone.
    RewardList rewards = message.GetRewards();
    // A kind of reward that this version does not know has no picture.
    rewards.RemoveIf([](const auto& reward) { return reward->rewardType == RewardType::Invalid; });
    const int shown = std::min(rewards.count(), most);
    parent.SetActive(shown > 0);
    ShowChildren(parent, shown);
    for (int i = 0; i < shown; ++i) {
        const auto icon = parent.child(i).GetComponent<RewardIconClaimStatus>();
        icon->SetupRewardGraphics(rewards[i]);
        // Icons are reused, so an unread message has to clear the tick that an earlier one may
        // have left.
        message.IsRead() ? icon->SetIconClaimed(true) : icon->ResetIconClaimed();
    }
}

std::string NewsViews::DeliveryDate(const INewsMessage& message) {
    return message.GetDeliveryTime().ToLocalTime().ToString(Locale::GetString("String_short_date_pattern"));
}

Routine NewsViews::RunBehindSpinner(std::function<Future<>()> work, List<Ref<ButtonWrapper_UI2>> buttons) {
    // Taken away before the work starts, so a second press cannot start it twice.
    for (const auto& button : buttons) button->SetActionCallback(nullptr);
    const auto spinner = PopupReferences::instance()->ShowSpinner();
    const Future<> done = work();
    // Asks only whether the work is done and never takes its result, so a failure does not skip
    // the lines that remove the spinner and restore the buttons.
    co_await Until([&] { return done.ready(); });
    spinner->DisableObject();
    for (const auto& button : buttons) button->RestoreActionCallback();
}
