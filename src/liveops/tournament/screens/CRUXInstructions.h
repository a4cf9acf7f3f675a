#pragma once

#include "liveops/tournament/screens/CRUXSubMeniu.h"

class ButtonWrapper;

// The first page for a player who has not joined this week: what the tournament is.
class CRUXInstructions : public CRUXSubMeniu {
public:
    void Setup();

    DERIVED_FIELDS(CRUXSubMeniu, textLayouts, okButton)

private:
    void OnOkButton();

    List<Ref<GameObject>> textLayouts;
    Ref<ButtonWrapper> okButton;
};
