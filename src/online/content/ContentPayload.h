#pragma once

// Pending(online)
enum class ContentKeysEnum { Chests };

// Pending(online)
struct ContentPayload {
    virtual ~ContentPayload() = default;
};
