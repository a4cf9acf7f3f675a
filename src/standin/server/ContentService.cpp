/*
 * Loads all content documents at the start and serves them from memory. Each path contains the
 * hash of the file's text, so a changed file appears under a new path, which the list of hashes
 * reveals.
 */
#include "standin/server/ContentService.h"

#include "engine/base/Assets.h"
#include "engine/codec/Crypto.h"
#include "engine/codec/Encoding.h"

ContentService::ContentService(ApiRoutes& routes) {
    for (const ContentKeysEnum key : EnumValues<ContentKeysEnum>()) {
        const std::string_view name = ContentKeyName(key);
        const std::string file = fmt::format("server/content/{}.json", name);
        const std::string text = Assets::Exists(file) ? Assets::Read(file) : R"({"data": []})";
        const std::string hash = Hex::Encode(Crypto::Sha256(text));
        // The hash must be set before the next statement, because PathOf reads it from here.
        hashes.Set(name, hash);
        documents[PathOf(key)] =
            Value::Map({{"hash", hash}, {"changed", true}, {"data", ParseServerFile(file, text)["data"]}});
    }
    routes.Add("POST", "/v2/content/latest/hashes", [this](const ApiRequest&) {
        return Value::Map({{"hashes", hashes}});
    });
    routes.Add("GET", "/v2/content/*", [this](const ApiRequest& request) {
        // The whole path is the key, so a request with an outdated hash gets the 404 and not the
        // newer document.
        if (const Value* document = documents.Find(request.path)) return *document;
        throw ApiRefusal(404, ApiRefusal::kNotFound, "there is no such document");
    });
}

const Value& ContentService::Records(ContentKeysEnum key) const {
    return documents.At(PathOf(key))["data"];
}

std::string ContentService::PathOf(ContentKeysEnum key) const {
    const std::string_view name = ContentKeyName(key);
    return fmt::format("/v2/content/{}/{}.json", name, hashes[name].AsString());
}
