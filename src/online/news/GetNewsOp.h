#pragma once

#include "online/news/NewsRecords.h"
#include "online/operations/OnlineOperation.h"

// The player's inbox on the server, and the copy of it that was last fetched. The copy changes only when the server
// agrees. Before the first fetch, and after a failed one, the calls send nothing, and answer null or false, as they do
// after an error.
class GetNewsOp : public OnlineOperation {
public:
    using Receipts = std::shared_ptr<GvOnline::NewsBatchResult>;

    const GvOnline::NewsItems* NewsItems() const { return lastResult ? &lastResult->items : nullptr; }

    Task<bool> GvOnlineApiCall() override;

    Task<Receipts> ClaimNewsItem(std::shared_ptr<GvOnline::NewsItem> i_newsItem);
    Task<Receipts> ClaimBatchedNewsItems(List<int> i_ids);
    // Marks them claimed, which the inbox counts as read.
    Task<Receipts> ReadBatchedNewsItems(List<int> i_ids);
    // True when the server gave a receipt.
    Task<bool> DeleteNewsItem(std::shared_ptr<GvOnline::NewsItem> i_newsItem);
    Task<Receipts> DeleteBatchedNewsItems(List<int> i_ids);

private:
    using BatchCall = Task<AsyncResponse<GvOnline::NewsBatchResult>> (*)(const GvOnline::NewsBatchRequest&);

    Task<Receipts> MarkClaimed(BatchCall call, List<int> ids);

    std::shared_ptr<GvOnline::GetNewsItemsResult> lastResult;
};
