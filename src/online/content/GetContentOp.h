#pragma once

#include <memory>

#include "engine/routines/Workers.h"
#include "online/content/ContentPayload.h"
#include "online/operations/OnlineOperation.h"
#include "online/session/GvOnlineClientApi.h"

// Keeps one content key's document current: from its cache file at first, and from the server whenever the hash
// differs.
class ContentRetrieveOperation : public OnlineOperation {
public:
    explicit ContentRetrieveOperation(ContentKeysEnum key) : contentKey(key) {}

    const std::shared_ptr<ContentPayload>& LatestContent() const { return cachedContent; }
    const std::string& CurrentHash() const { return contentHash; }
    void SetHash(std::string hash) { contentHash = std::move(hash); }
    bool cacheLoaded() const { return cacheLoaded_; }

    // A file that was written by another version of the game, or cannot be read, is deleted.
    Routine LoadCacheFromDisk();
    // A failed download drops the document from memory.
    Task<bool> GvOnlineApiCall() override;

protected:
    using Document = std::shared_ptr<ContentPayload>;

    virtual Task<Document> Download(std::string_view key, std::string hash) const = 0;
    // These two work beside the frame.
    virtual Future<Document> Parse(std::string text) const = 0;
    virtual Future<std::string> Serialize(Document document) const = 0;

private:
    std::string_view cacheFileName() const { return ContentKeyName(contentKey); }
    std::string CypherKey() const;
    Task<Document> ReadCacheFile() const;
    Routine RefreshCache(Document serverContent);

    ContentKeysEnum contentKey;
    std::string contentHash;
    Document cachedContent;
    bool cacheLoaded_ = false;
};

template <class T>
class GetContentOp final : public ContentRetrieveOperation {
public:
    using ContentRetrieveOperation::ContentRetrieveOperation;

private:
    Task<Document> Download(std::string_view key, std::string hash) const override {
        co_return (co_await GvOnlineClientApi::GetHashedContent<T>(key, hash)).payload;
    }
    Future<Document> Parse(std::string text) const override {
        return Workers::Run([text = std::move(text)]() -> Document { return std::make_shared<T>(FromJson<T>(text)); });
    }
    Future<std::string> Serialize(Document document) const override {
        return Workers::Run([document] { return ToJson(static_cast<const T&>(*document)); });
    }
};
