#pragma once

#include "online/cloud/AccountConflictInfo.h"
#include "ui/popups/BasePopup.h"

class ButtonWrapper_UI2;
class Label;

using OnConflictResolvedAction = Callback;

// One side of a conflict, and what choosing it does.
struct ConflictInfo {
    AccountConflictInfo conflictInfo;
    OnConflictResolvedAction resolveAction;
};

// Shows the local save beside the cloud's. Only a choice closes it.
class AccountConflictPopup : public BasePopup {
public:
    void SetConflictData(const ConflictInfo& i_local, const ConflictInfo& i_online);

    DERIVED_FIELDS(BasePopup, descriptionLocal, descriptionOnline, localButton, onlineButton)

private:
    static void SetConflictText(Label& label, const AccountConflictInfo& info);
    void CleanUp() override;

    Ref<Label> descriptionLocal, descriptionOnline;
    Ref<ButtonWrapper_UI2> localButton, onlineButton;
};
