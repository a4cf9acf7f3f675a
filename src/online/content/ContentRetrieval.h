#pragma once

#include <memory>

#include "online/content/ContentPayload.h"
#include "online/operations/OnlineOperationRefreshMechanism.h"

class ContentRetrieveOperation;

// Keeps the latest document of every content key, in memory and in a cache file. It asks the server for all hashes, and
// downloads only what has changed. Each new document is announced by OnContentRefreshed.
class ContentRetrieval {
public:
    ContentRetrieval();
    ~ContentRetrieval();

    // Reads the cache files and asks for the hashes, once the first look at the map is over.
    void Start(Component& runner);
    // Null while there is none.
    std::shared_ptr<ContentPayload> Latest(ContentKeysEnum key) const;

private:
    struct Channel {
        std::unique_ptr<ContentRetrieveOperation> operation;
        OnlineOperationRefreshMechanism loop;
    };

    template <class T>
    void Register(ContentKeysEnum key);
    Routine DelayContentRetrieval(Ref<Component> runner);
    void OnContentHashesRetrievedCB(const OrderedMap<std::string, std::string>& lastestHashes, Component& runner);

    OrderedMap<ContentKeysEnum, std::unique_ptr<Channel>> contentOperations;
    RoutineHandle retrieval;
};
