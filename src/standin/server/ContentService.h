#pragma once

#include "standin/server/Api.h"

// Serves the content documents from assets/server/content/KEY.json, each under the hash of its file. A key without a
// file has an empty document.
class ContentService {
public:
    explicit ContentService(ApiRoutes& routes);

private:
    Value hashes = Value::Map();
    // By the path that they are asked for under.
    OrderedMap<std::string, Value> documents;
};
