#include "standin/ads/PlaceholderOfferwall.h"

#include "engine/platform/Preferences.h"
#include "publisher_sdk/QuillstoneSDK.h"

REGISTER_COMPONENT(PlaceholderOfferwall)
REGISTER_ACTIONS(PlaceholderOfferwall, Close)
REGISTER_COMPONENT(PlaceholderOffer)
REGISTER_ACTIONS(PlaceholderOffer, Complete)

namespace {
constexpr std::string_view kOwedCreditsKey = "standin.offerwall.owed";
}

void PlaceholderOfferwall::OnClosed() {
    QuillstoneSDK::Ads().offerwallClosed();
}

int PlaceholderOffer::OwedCredits() {
    return Preferences::GetInt(kOwedCreditsKey);
}

void PlaceholderOffer::TakeCredits(int credits) {
    Preferences::SetInt(kOwedCreditsKey, OwedCredits() - credits);
}

void PlaceholderOffer::Complete() {
    if (IsCompleted()) return;
    Preferences::SetInt(PreferenceKey(), 1);
    Preferences::SetInt(kOwedCreditsKey, OwedCredits() + credits);
    ShowState();
}

bool PlaceholderOffer::IsCompleted() const {
    return Preferences::GetInt(PreferenceKey()) != 0;
}

void PlaceholderOffer::ShowState() {
    whileOpen->SetActive(!IsCompleted());
    whenCompleted->SetActive(IsCompleted());
}
