#pragma once

#include "standin/ads/AdScreen.h"

// Stands in for the offerwall.
class PlaceholderOfferwall : public AdScreen {
    void OnClosed() override;
};

// A pretend offer, which a tap completes, once for each installation. What is completed and what is owed are kept in
// the preference store, as a real network would keep them on its side.
class PlaceholderOffer : public Component {
public:
    // What has been earned and not been taken yet.
    static int OwedCredits();
    static void TakeCredits(int credits);
    void Complete();
    bool IsCompleted() const;

    FIELDS(credits, whileOpen, whenCompleted)

private:
    void OnCreate() override { ShowState(); }
    std::string PreferenceKey() const { return "standin.offer." + gameObject().name(); }
    void ShowState();

    int credits = 0;
    Ref<GameObject> whileOpen, whenCompleted;
};
