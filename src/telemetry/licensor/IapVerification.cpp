/*
 * Posts a store receipt to the licensor's service and hands the caller a yes or no. Verify stamps
 * and signs the request, then starts the coroutine Ask on the shared instance, so the component
 * must exist before the first call. When the reply arrives, IsValid judges it and the result goes
 * straight to the callback.
 */
#include "telemetry/licensor/IapVerification.h"

#include "engine/base/Strings.h"
#include "engine/codec/Crypto.h"
#include "engine/codec/Encoding.h"
#include "engine/codec/Json.h"
#include "engine/time/Clock.h"
#include "telemetry/licensor/LicensorSettings.h"

namespace Veltra {
namespace {

constexpr char kVerificationTag[] = "[VELRX IapVerification]";
constexpr size_t kShortestTime = 5;

// The subject is the receipt for a request, and the transaction id followed by the product id for
// a reply. Subject, salt and time must keep this order, as another order gives another digest.
std::string Signature(const std::string& subject, const std::string& time) {
    return Hex::Encode(Crypto::Md5(subject + LicensorSettings::receiptSalt() + time));
}

// The service writes numbers with or without quotes.
std::optional<int> WholeNumber(const Value& value) {
    return Strings::TryParse<int>(value.ToString());
}

}  // namespace

void IapVerification::Verify(const std::string& productId, const std::string& purchaseData, Verdict callback,
                             bool forceTest) {
    const std::string time = std::to_string(Clock::UtcNow().ToUnixSeconds());
    const Value body =
        Value::Map({{"signature", Signature(purchaseData, time)},
                    {"time", time},
                    {"platform", "google"},
                    {"receipt", purchaseData},
                    {"productId", productId},
                    {"packageName", forceTest ? LicensorSettings::testPackageId() : instance->bundleIdentifier}});
    instance->StartRoutine(instance->Ask(productId, Json::WriteAscii(body), std::move(callback)));
}

// Takes its arguments by value because they must outlive Verify, which does not wait for the
// reply.
Routine IapVerification::Ask(std::string productId, std::string body, Verdict callback) {
    Trace("Now verifying purchase of " + productId);
    Trace("Verification request body:\n" + body);
    const std::string url = LicensorSettings::CollectorUrl("/prod/iapverify");
    const HttpResponse reply = co_await Http::Send(JsonRequest(HttpMethod::Post, url, body));
    Trace("Verification raw response:\n" + reply.body);
    callback(IsValid(Json::TryParse(reply.body).value_or(Value()), productId));
}

bool IapVerification::IsValid(const Value& reply, const std::string& productId) const {
    if (!reply.IsMap() || WholeNumber(reply["result"]).value_or(0) == 0) {
        Trace("Received a failed verification response for product purchase: " + productId);
        return false;
    }
    const std::string signature = reply["signature"].ToString(), time = reply["time"].ToString();
    Trace("Verifying received sig: " + signature);
    // A time of under five characters, such as 1234, fails before a digest is made.
    if (time.size() < kShortestTime || signature != Signature(reply["transactionId"].ToString() + productId, time)) {
        Log(kVerificationTag, "Incoming IAP verification message's signature did not validate.");
        return false;
    }
    // A missing or unreadable state is an empty optional, which does not equal 0, so the purchase
    // counts as invalid.
    return WholeNumber(reply["purchaseState"]) == 0;
}

std::optional<std::string> IapVerification::GetAndroidPurchaseToken(std::string_view receiptPayload) {
    // The payload is JSON whose member "json" is itself a text of JSON, so the lookup runs twice.
    const auto member = [](std::string_view json, const char* key) {
        const Value record = Json::TryParse(json).value_or(Value());
        return record.IsMap() && record.Contains(key) ? std::optional(record[key].ToString()) : std::nullopt;
    };
    return member(member(receiptPayload, "json").value_or(""), "purchaseToken");
}

void IapVerification::Trace(std::string_view message) const {
    if (loggingEnabled) Log(kVerificationTag, message);
}

}  // namespace Veltra
