#pragma once

#include <string>

#include "engine/codec/Value.h"
#include "engine/scene/Delegate.h"

namespace Quillstone {

ENUM(AdEvent, FailedLoad = 2, WasRewarded = 7);
ENUM(AdType, RewardedVideo = 1, Offerwall = 2);

struct AdsError {
    int ErrorCode = 0;
    std::string Description;
};

// What an ad network tells the game, always on the main thread. A video may be rewarded before or after it closes.
struct AdSignals {
    Event<> videoOpened, videoClosed;
    Event<bool> videoAvailabilityChanged;
    // With the placement.
    Event<const std::string&> videoRewarded;
    Event<const AdsError&> videoShowFailed;

    Event<> offerwallOpened, offerwallClosed;
    Event<bool> offerwallAvailabilityChanged;
    // A map whose entry "credits" is all that has been earned and not yet been confirmed.
    Event<const Value&> offerwallCredited;
    Event<const AdsError&> offerwallShowFailed, offerwallCreditsFailed;
};

// The outside service that plays rewarded videos and keeps the offerwall. It answers through QuillstoneSDK::Ads().
class AdNetwork {
public:
    virtual ~AdNetwork() = default;

    virtual bool IsVideoReady() const = 0;
    virtual void ShowVideo(std::string_view placement) = 0;

    virtual bool IsOfferwallReady() const = 0;
    virtual void ShowOfferwall(std::string_view placement) = 0;
    virtual void RequestOfferwallCredits() = 0;
    // Strikes off what the game has received.
    virtual void TakeOfferwallCredits(int credits) = 0;
};

}  // namespace Quillstone
