#pragma once

#include "online/content/ContentPayload.h"
#include "standin/server/Api.h"

// Serves the content documents from assets/server/content/KEY.json, each under the hash of its file. A key without a
// file has an empty document.
class ContentService {
public:
    explicit ContentService(ApiRoutes& routes);

    // The records of a document: `FromValue<List<Record>>(content.Records(key))`.
    const Value& Records(ContentKeysEnum key) const;

private:
    std::string PathOf(ContentKeysEnum key) const;

    Value hashes = Value::Map();
    // By the path that they are asked for under.
    OrderedMap<std::string, Value> documents;
};
