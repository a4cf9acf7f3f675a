#pragma once

#include "engine/scene/Component.h"
#include "publisher_sdk/AdNetwork.h"

// An ad network without adverts: a video is a placeholder of a few seconds, and the offerwall a list of pretend offers.
// It shows one screen at a time.
class StandInAdNetwork final : public Quillstone::AdNetwork {
public:
    bool IsVideoReady() const override { return !screen; }
    void ShowVideo(std::string_view placement) override;

    // Until every offer has been completed.
    bool IsOfferwallReady() const override;
    void ShowOfferwall(std::string_view placement) override;
    // Answers only when something has been earned.
    void RequestOfferwallCredits() override;
    void TakeOfferwallCredits(int credits) override;

private:
    Ref<GameObject> screen;
};
