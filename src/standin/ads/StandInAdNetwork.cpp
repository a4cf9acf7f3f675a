#include "standin/ads/StandInAdNetwork.h"

#include "engine/scene/Templates.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "standin/ads/PlaceholderOfferwall.h"
#include "standin/ads/PlaceholderVideo.h"

void StandInAdNetwork::ShowVideo(std::string_view placement) {
    screen = Instantiate(Templates::Load("StandIn/Video"));
    screen->GetComponent<PlaceholderVideo>()->Play(placement);
}

void StandInAdNetwork::ShowOfferwall(std::string_view placement) {
    if (screen) return;
    screen = Instantiate(Templates::Load("StandIn/Offerwall"));
    QuillstoneSDK::Ads().offerwallOpened();
}

void StandInAdNetwork::RequestOfferwallCredits() {
    const int earned = PlaceholderOffer::TakeCredits();
    if (earned > 0) QuillstoneSDK::Ads().offerwallCredited(Value::Map({{"credits", std::to_string(earned)}}));
}
