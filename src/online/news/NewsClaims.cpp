#include "online/news/NewsClaims.h"

#include "engine/scene/Engine.h"

namespace {

void ForgetNewsClaims() {
    NewsClaims::Instance() = {};
}

}  // namespace

ON_ENGINE_RESET(ForgetNewsClaims)

NewsClaims& NewsClaims::Instance() {
    static NewsClaims claims;
    return claims;
}

bool NewsClaims::Open(const GvOnline::NewsItem& item) {
    const auto isSame = [&](const GvOnline::NewsItem& claim) { return claim.id == item.id; };
    if (granted.Contains(item.id) || std::ranges::any_of(open, isSame)) return false;
    open.push_back({.id = item.id, .action_definition = item.action_definition});
    return true;
}

void NewsClaims::Withdraw(int id) {
    open.RemoveIf([id](const GvOnline::NewsItem& claim) { return claim.id == id; });
}

bool NewsClaims::Redeem(int id) {
    Withdraw(id);
    if (granted.Contains(id)) return false;
    granted.push_back(id);
    return true;
}

GvOnline::NewsItems NewsClaims::ConfirmedBy(const GvOnline::NewsItems& inbox) const {
    GvOnline::NewsItems confirmed;
    for (const GvOnline::NewsItem& claim : open) {
        const auto stillWaits = [&](const auto& item) { return item->id == claim.id && !item->claimed; };
        if (std::ranges::none_of(inbox, stillWaits)) confirmed.push_back(std::make_shared<GvOnline::NewsItem>(claim));
    }
    return confirmed;
}
