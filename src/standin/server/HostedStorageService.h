#pragma once

#include <filesystem>

#include "standin/server/Api.h"

class Database;
class HostedAuthService;

// The files of the hosted service, each with a map of texts as its metadata. A file is named BUCKET/USER/NAME, and only
// that user can read or write it, or learn whether it is there. A save holds its player's secret, so contents are
// stored enciphered, under a random key in a file of its own.
class HostedStorageService {
public:
    HostedStorageService(Database& database, ApiRoutes& routes, HostedAuthService& auth,
                         const std::filesystem::path& keyFile);

private:
    RawReply GetFile(const ApiRequest& request);
    Value PutFile(const ApiRequest& request);
    Value GetMetadata(const ApiRequest& request);
    Value PutMetadata(const ApiRequest& request);

    // The name that follows the prefix of the path. Refuses anyone but its owner.
    std::string OwnFile(const ApiRequest& request, std::string_view prefix);
    // Also if there is no such file yet.
    bool HoldsOneOf(const List<std::string>& ids, const std::string& file);
    Value MetadataOf(const std::string& file);

    Database& database;
    HostedAuthService& auth;
    const std::string key;
};
