/*
 * Loads, compares, downloads and stores one content document. LoadCacheFromDisk fills the memory
 * from the encrypted file; GvOnlineApiCall then downloads if the hash set by SetHash differs, and
 * RefreshCache announces and saves the result.
 */
#include "online/content/GetContentOp.h"

#include "core/events/GlobalCallbacks.h"
#include "state/cache/LocalFilePathAssistant.h"
#include "state/save/GameStateManager.h"

namespace {
constexpr auto kContentFolder = LocalFilePathAssistant::FilePath::ContentFolder;
}

// The file name is part of the key, so each content file has a different one.
std::string ContentRetrieveOperation::CypherKey() const {
    return LocalFilePathAssistant::ContentPassPhrase().append(cacheFileName());
}

Routine ContentRetrieveOperation::LoadCacheFromDisk() {
    const bool sameVersion =
        GameStateManager::Instance()->SaveVersionStatus() == CommonUtils::VersionCompareResult::Current;
    Document stored;
    if (sameVersion) stored = co_await ReadCacheFile();
    if (stored) {
        // When a document is already in memory, an unusable file is left in place.
        cachedContent = std::move(stored);
    } else if (!cachedContent) {
        LocalFilePathAssistant::DeleteFile(cacheFileName(), kContentFolder);
    }
    // Set after a failed load as well, since the refresh loop's condition depends on it.
    cacheLoaded_ = true;
}

Task<ContentRetrieveOperation::Document> ContentRetrieveOperation::ReadCacheFile() const {
    const Future<std::string> text;
    // The callback completes the future even when nothing was read; otherwise the await below
    // would never end.
    LocalFilePathAssistant::LoadFileThreaded(
        cacheFileName(), kContentFolder, CypherKey(),
        [text](const std::optional<std::string>& read) { text.Complete(read.value_or("")); });
    try {
        co_return co_await Parse(co_await text);
    } catch (const CodecError&) {
        co_return nullptr;
    }
}

Task<bool> ContentRetrieveOperation::GvOnlineApiCall() {
    if (cachedContent && cachedContent->hash == contentHash) co_return true;
    const Document document = co_await Download(cacheFileName(), contentHash);
    if (!document) {
        cachedContent = nullptr;
        co_return false;
    }
    co_await RefreshCache(document);
    co_return true;
}

Routine ContentRetrieveOperation::RefreshCache(Document serverContent) {
    // The server's document can carry the cached hash even if contentHash differs; then there is
    // nothing to announce or save.
    if (cachedContent && cachedContent->hash == serverContent->hash) co_return;
    cachedContent = serverContent;
    const Future<std::string> text = Serialize(serverContent);
    // Memory is updated first, so listeners that ask for the latest document get this one. Saving
    // comes after and does not delay them.
    Errors::Guard("OnContentRefreshed", [&] { GlobalCallbacks::OnContentRefreshed.NotifyAction(contentKey); });
    LocalFilePathAssistant::SaveFile(cacheFileName(), co_await text, kContentFolder, CypherKey());
}
