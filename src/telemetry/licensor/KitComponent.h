#pragma once

#include "engine/net/Http.h"
#include "engine/scene/Component.h"
#include "publisher_sdk/LocalRecord.h"

namespace Veltra {

inline constexpr char kDataTag[] = "[Veltra Data]";

inline void Log(std::string_view tag, std::string_view message) {
    LocalRecord::Write("licensor", "log", fmt::format("{}\n{}", tag, message));
}

inline HttpRequest JsonRequest(HttpMethod method, std::string url, std::string body = "") {
    return {.method = method,
            .url = std::move(url),
            .headers = {{"Content-Type", "application/json"}},
            .body = std::move(body)};
}

// A part of the licensor's kit. The first of its class lasts as long as the process, through every restart of the
// game; a later one destroys its own object.
template <class T>
class KitComponent : public Component {
public:
    static inline Ref<T> instance;

    bool loggingEnabled = false;

protected:
    // False for a later one.
    bool BecomeInstance() {
        if (instance) {
            Destroy(&gameObject());
            return false;
        }
        instance = static_cast<T*>(this);
        GameObject* root = &gameObject();
        while (root->parent()) root = root->parent();
        root->KeepAcrossScenes();
        return true;
    }
};

}  // namespace Veltra
