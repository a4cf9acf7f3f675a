#pragma once

#include <string>
#include <string_view>

#include "engine/base/Errors.h"
#include "engine/base/Fields.h"
#include "engine/base/List.h"
#include "engine/base/OrderedMap.h"

// What the game and the hosted authentication and file-storage service say to each other.
namespace Hosted {

inline constexpr char kFacebookProvider[] = "facebook.com";
inline constexpr char kAppleProvider[] = "apple.com";

inline constexpr char kAnonymousSignInPath[] = "/hosted/auth/anonymous";
inline constexpr char kCredentialSignInPath[] = "/hosted/auth/credential";
// Each is followed by BUCKET/USER/NAME.
inline constexpr char kFilesPath[] = "/hosted/files/";
inline constexpr char kMetadataPath[] = "/hosted/metadata/";
// In a file's metadata: tells its content from what it held before.
inline constexpr char kFileIdKey[] = "saveId";
// Carries the hosted user's token where the bearer token is the player's, for a request that has to prove both.
inline constexpr char kUserTokenHeader[] = "X-Hosted-Token";

// A call that the service refused, or that never reached it.
class Error : public GameError {
public:
    static constexpr int kUnknown = -13000;
    static constexpr int kNoSuchFile = -13010;
    static constexpr int kHoldsAnother = -13011;
    static constexpr int kNotSignedIn = -13020;
    static constexpr int kNotTheOwner = -13021;
    static constexpr int kInvalidCredential = 17004;

    Error(int errorCode, const std::string& message) : GameError(message), errorCode(errorCode) {}

    int errorCode;
};

struct AppOptions {
    FIELDS(api_key, app_id, project_id, storage_bucket, database_url)

    std::string api_key, app_id, project_id, storage_bucket, database_url;
};

// What an identity provider gave as proof of who the player is.
struct Credential {
    FIELDS(provider, token, nonce)

    std::string provider, token, nonce;
};

struct User {
    bool IsAnonymous() const { return providers.empty(); }

    FIELDS(id, providers, token)

    std::string id;
    List<std::string> providers;
    // Goes with every request for a file.
    std::string token;
};

using CustomMetadata = OrderedMap<std::string, std::string>;

struct FileMetadata {
    FIELDS(custom)

    CustomMetadata custom;
};

struct FileChange {
    FIELDS(content, custom, replaces)

    // In Base64. A change of the metadata leaves it empty.
    std::string content;
    CustomMetadata custom;
    // Refuses the content if there is a file that has none of these ids. Without any, it takes any file's place.
    List<std::string> replaces;
};

}  // namespace Hosted
