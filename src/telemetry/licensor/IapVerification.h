#pragma once

#include <optional>

#include "engine/codec/Value.h"
#include "telemetry/licensor/KitComponent.h"

namespace Veltra {

// Asks the licensor whether a store receipt is real. Request and reply are signed with a salt that both sides know.
// The game does not use it.
class IapVerification : public KitComponent<IapVerification> {
public:
    using Verdict = Delegate<void(bool)>;

    static void Verify(const std::string& productId, const std::string& purchaseData, Verdict callback,
                       bool forceTest = false);
    static std::optional<std::string> GetAndroidPurchaseToken(std::string_view receiptPayload);

    std::string bundleIdentifier;

private:
    void OnCreate() override { BecomeInstance(); }

    Routine Ask(std::string productId, std::string body, Verdict callback);
    bool IsValid(const Value& reply, const std::string& productId) const;
    void Trace(std::string_view message) const;
};

}  // namespace Veltra
