#include "ui/popups/PopupReferences.h"

// Pending(rewards)
void PopupReferences::ShowRewardsPopup(const List<std::shared_ptr<Reward>>&, Callback) {}
void PopupReferences::ShowRewardsPopup(const std::shared_ptr<Reward>&, Callback) {}
void PopupReferences::ShowPreregistrationRewardPopup(Callback) {}
void PopupReferences::ShowOfferwallRewardsPopup(const std::shared_ptr<Reward>&) {}
void PopupReferences::ShowSimpleRewardsPopup(const List<std::shared_ptr<Reward>>&) {}
