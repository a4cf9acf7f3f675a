#pragma once

#include "core/singletons/LoomSingleton.h"

class GuildManager;

// Pending(online)
class OnlineManager : public LoomSingleton<OnlineManager> {
public:
    // Empty until Initialize.
    static std::string PlayerId() { return exists() ? instance()->playerId : ""; }
    static std::string PlayerSecret() { return exists() ? instance()->playerSecret : ""; }
    static GuildManager* GuildApi() { return nullptr; }
    static bool HasInternet() { return true; }

    void Initialize(std::string id, std::string secret) {
        playerId = std::move(id);
        playerSecret = std::move(secret);
    }
    bool IsLoggedIn() const { return false; }
    bool IsCurrentTimeValid() const { return false; }
    bool IsLeanplumInitalized() const { return false; }

private:
    std::string playerId;
    std::string playerSecret;
};
