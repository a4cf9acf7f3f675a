#include "standin/ads/StandInAdNetwork.h"

#include "engine/scene/Templates.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "standin/ads/PlaceholderOfferwall.h"
#include "standin/ads/PlaceholderVideo.h"

namespace {
constexpr char kOfferwall[] = "StandIn/Offerwall";
}

void StandInAdNetwork::ShowVideo(std::string_view placement) {
    screen = Instantiate(Templates::Load("StandIn/Video"));
    screen->GetComponent<PlaceholderVideo>()->Play(placement);
}

bool StandInAdNetwork::IsOfferwallReady() const {
    return !std::ranges::all_of(Templates::Load(kOfferwall)->GetComponentsInChildren<PlaceholderOffer>(true),
                                [](const Ref<PlaceholderOffer>& offer) { return offer->IsCompleted(); });
}

void StandInAdNetwork::ShowOfferwall(std::string_view placement) {
    if (screen) return;
    screen = Instantiate(Templates::Load(kOfferwall));
    QuillstoneSDK::Ads().offerwallOpened();
}

void StandInAdNetwork::RequestOfferwallCredits() {
    const int earned = PlaceholderOffer::OwedCredits();
    if (earned != 0) QuillstoneSDK::Ads().offerwallCredited(Value::Map({{"credits", std::to_string(earned)}}));
}

void StandInAdNetwork::TakeOfferwallCredits(int credits) {
    PlaceholderOffer::TakeCredits(credits);
}
