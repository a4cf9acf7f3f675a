#pragma once

#include "standin/ads/AdScreen.h"

class Image;
class Label;

// Stands in for a rewarded video, which has to run to its end.
class PlaceholderVideo : public AdScreen {
public:
    void Play(std::string_view forPlacement);

    FIELDS(seconds, progress, countdown, whilePlaying, whenFinished)

private:
    void OnClosed() override;
    Routine Run();

    float seconds = 5;
    Ref<Image> progress;
    Ref<Label> countdown;
    Ref<GameObject> whilePlaying, whenFinished;
    std::string placement;
};
