#pragma once

#include "home/SideIconDragBehavior.h"

class Label;
class SomethingToClaimBehavior;

// The zeppelin beside the map. It counts the speed-up down, and asks for fuel from the last hour on.
class ZeppelinSideIcon : public SideIconDragBehavior {
public:
    void OnZeppelinSideIconPressed();

    FIELDS(somethingToClaimRef, remainingTimeTextRef)

private:
    void OnUpdate() override;

    Ref<SomethingToClaimBehavior> somethingToClaimRef;
    Ref<Label> remainingTimeTextRef;
};
