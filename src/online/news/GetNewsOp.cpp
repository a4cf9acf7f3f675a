#include "online/news/GetNewsOp.h"

#include "online/session/GvOnlineClientApi.h"

Task<bool> GetNewsOp::GvOnlineApiCall() {
    const auto result = (co_await GvOnlineClientApi::GetNews()).payload;
    if (!result) co_return false;
    result->items.RemoveIf([](const auto& item) { return !item; });
    lastResult = result;
    co_return true;
}

Task<GetNewsOp::Receipts> GetNewsOp::ClaimNewsItem(std::shared_ptr<GvOnline::NewsItem> i_newsItem) {
    const Receipts receipts = co_await ClaimBatchedNewsItems({i_newsItem->id});
    if (receipts) i_newsItem->claimed = true;
    co_return receipts;
}

Task<GetNewsOp::Receipts> GetNewsOp::ClaimBatchedNewsItems(List<int> i_ids) {
    return MarkClaimed(GvOnlineClientApi::ClaimNewsItem, std::move(i_ids));
}

Task<GetNewsOp::Receipts> GetNewsOp::ReadBatchedNewsItems(List<int> i_ids) {
    return MarkClaimed(GvOnlineClientApi::ReadNewsItem, std::move(i_ids));
}

Task<GetNewsOp::Receipts> GetNewsOp::MarkClaimed(BatchCall call, List<int> ids) {
    if (!lastResult) co_return nullptr;
    const Receipts receipts = (co_await call({.ids = ids})).payload;
    for (const auto& item : lastResult->items) item->claimed |= receipts && ids.Contains(item->id);
    co_return receipts;
}

Task<bool> GetNewsOp::DeleteNewsItem(std::shared_ptr<GvOnline::NewsItem> i_newsItem) {
    if (!lastResult || !lastResult->items.Contains(i_newsItem)) co_return false;
    const Receipts result = co_await DeleteBatchedNewsItems({i_newsItem->id});
    co_return result && !result->receipts.empty();
}

Task<GetNewsOp::Receipts> GetNewsOp::DeleteBatchedNewsItems(List<int> i_ids) {
    if (!lastResult) co_return nullptr;
    const Receipts receipts = (co_await GvOnlineClientApi::DeleteNewsBatched({.ids = i_ids})).payload;
    if (receipts) lastResult->items.RemoveIf([&](const auto& item) { return i_ids.Contains(item->id); });
    co_return receipts;
}
