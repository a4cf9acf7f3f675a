#include "online/news/GetNewsOp.h"

#include "online/news/NewsManager.h"
#include "online/session/GvOnlineClientApi.h"

Task<bool> GetNewsOp::GvOnlineApiCall() {
    lastResult = (co_await GvOnlineClientApi::GetNews()).payload;
    if (lastResult) lastResult->items.RemoveIf([](const auto& item) { return !item; });
    if (NewsManager::exists()) NewsManager::instance()->UpdateNewsItems();
    co_return lastResult != nullptr;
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
    if (!receipts || !lastResult) co_return receipts;
    for (const auto& item : lastResult->items) item->claimed |= ids.Contains(item->id);
    co_return receipts;
}

Task<bool> GetNewsOp::DeleteNewsItem(std::shared_ptr<GvOnline::NewsItem> i_newsItem) {
    // By its id: the list may have been fetched again since the message was opened.
    const auto isSame = [&](const auto& item) { return item->id == i_newsItem->id; };
    if (!lastResult || std::ranges::none_of(lastResult->items, isSame)) co_return false;
    const Receipts result = co_await DeleteBatchedNewsItems({i_newsItem->id});
    co_return result && !result->receipts.empty();
}

Task<GetNewsOp::Receipts> GetNewsOp::DeleteBatchedNewsItems(List<int> i_ids) {
    if (!lastResult) co_return nullptr;
    const Receipts receipts = (co_await GvOnlineClientApi::DeleteNewsBatched({.ids = i_ids})).payload;
    if (receipts && lastResult) lastResult->items.RemoveIf([&](const auto& item) { return i_ids.Contains(item->id); });
    co_return receipts;
}
