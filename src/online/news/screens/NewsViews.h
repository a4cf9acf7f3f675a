#pragma once

#include "engine/scene/Component.h"

class ButtonWrapper_UI2;
class INewsMessage;

// What the inbox's screens share.
namespace NewsViews {

// Shows that many children of the parent, which are copies of its first, and hides the rest.
void ShowChildren(GameObject& parent, int count);
// One icon for each of the first rewards, ticked off once the message is read.
void ShowRewards(GameObject& parent, const INewsMessage& message, int most = std::numeric_limits<int>::max());
std::string DeliveryDate(const INewsMessage& message);
// Starts the work behind the spinner, with the buttons out of action. It ends with the work, even if that fails.
Routine RunBehindSpinner(std::function<Future<>()> work, List<Ref<ButtonWrapper_UI2>> buttons);

}  // namespace NewsViews
