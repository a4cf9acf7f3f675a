#pragma once

#include "engine/scene/Component.h"
#include "liveops/events/screens/EventTypes.h"

class Image;
class Label;

// How far the player has climbed a ladder, beside the picture of what it counts.
class ProgressBadge : public Component {
public:
    void Refresh(const EventModel& eventDescriptor, int totalProgressInt);

    FIELDS(progressTextRef, progressImageRef)

private:
    Ref<Label> progressTextRef;
    Ref<Image> progressImageRef;
};
