/*
 * Drives the download of all live content. Start waits for the map tutorial, sets every cache file
 * loading, and asks for the hashes until a reply comes. Each key named in the reply then gets its
 * new hash and a restarted refresh loop, which runs its operation. Latest can be asked at any time
 * and reads what the operation holds in memory.
 */
#include "online/content/ContentRetrieval.h"

#include "guilds/model/ContestRecords.h"
#include "guilds/model/DonationRecords.h"
#include "guilds/raids/model/RaidContentRecords.h"
#include "online/content/ContentRecords.h"
#include "online/content/GetContentOp.h"
#include "rewards/chests/ChestsPayload.h"
#include "state/startup/GameLoadingManager.h"
#include "ui/sprites/SpriteManager.h"

namespace {
constexpr float kHashRetrySeconds = 30;
}

// T must be the type that readers of this key cast to: ScheduleContentAbstractManager uses a
// dynamic cast, and any other type would look to it like absent content.
template <class T>
void ContentRetrieval::Register(ContentKeysEnum key) {
    contentOperations[key] = std::make_unique<Channel>();
    contentOperations[key]->operation = std::make_unique<GetContentOp<T>>(key);
}

// Every value of ContentKeysEnum has its line here. A new key needs one too, since Latest looks a
// channel up and cannot create it.
ContentRetrieval::ContentRetrieval() {
    Register<GvOnline::EventsPayload>(ContentKeysEnum::Events);
    Register<GvOnline::BundlePayload>(ContentKeysEnum::Bundles);
    Register<GvOnline::SummonsPayload>(ContentKeysEnum::Summons);
    Register<GvOnline::WheelPayload>(ContentKeysEnum::Wheels);
    Register<GvOnline::InterstitialPayload>(ContentKeysEnum::Interstitials);
    Register<GvOnline::PigeonPayload>(ContentKeysEnum::Pigeons);
    Register<GvOnline::MarketPayload>(ContentKeysEnum::Markets);
    Register<ChestsPayload>(ContentKeysEnum::Chests);
    Register<GvOnline::DealsPayload>(ContentKeysEnum::Deals);
    Register<RaidPayload>(ContentKeysEnum::Raids);
    Register<RaidRewardsPayload>(ContentKeysEnum::RaidRewards);
    Register<Donations::DonationsPayload>(ContentKeysEnum::GuildDonations);
    Register<ContestsPayload>(ContentKeysEnum::GuildContests);
}

// Defined here because the header only declares ContentRetrieveOperation, and unique_ptr needs the
// full type to delete it.
ContentRetrieval::~ContentRetrieval() = default;

std::shared_ptr<ContentPayload> ContentRetrieval::Latest(ContentKeysEnum key) const {
    return contentOperations.At(key)->operation->LatestContent();
}

void ContentRetrieval::Start(Component& runner) {
    // Ends a retrieval that still waits or retries, so that two never run together.
    retrieval.Stop();
    retrieval = runner.StartRoutine(DelayContentRetrieval(&runner));
}

Routine ContentRetrieval::DelayContentRetrieval(Ref<Component> runner) {
    co_await Until([] {
        return GameLoadingManager::instance()->ftueProgess.ValueOr(FtueType::ShowMap) == FTUE_Step::endShowMapTutorial;
    });
    // These loads run side by side and are not awaited; the hashes may arrive before they finish.
    for (const auto& [key, channel] : contentOperations) runner->StartRoutine(channel->operation->LoadCacheFromDisk());
    while (true) {
        const auto reply = (co_await GvOnlineClientApi::GetLatestContentHashes()).payload;
        if (reply) co_return OnContentHashesRetrievedCB(reply->hashes, *runner);
        co_await Seconds(kHashRetrySeconds);
    }
}

void ContentRetrieval::OnContentHashesRetrievedCB(const OrderedMap<std::string, std::string>& lastestHashes,
                                                  Component& runner) {
    for (const auto& [key, channel] : contentOperations) {
        std::string hash = lastestHashes.ValueOr(ContentKeyName(key));
        // A key that the reply leaves out keeps its document and its loop as they are.
        if (hash.empty()) continue;
        ContentRetrieveOperation& operation = *channel->operation;
        operation.SetHash(std::move(hash));
        channel->loop.Stop();
        // GvOnlineApiCall compares the cached document's hash, so the condition includes
        // cacheLoaded; before that, unchanged content would be downloaded again. The captured
        // reference stays good because the channel owns the operation.
        channel->loop.Initialize(operation, &runner,
                                 [&operation] { return SpriteManager::exists() && operation.cacheLoaded(); });
        channel->loop.Refresh();
    }
}
