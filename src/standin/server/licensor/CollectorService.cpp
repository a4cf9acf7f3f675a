/*
 * Takes encrypted event envelopes posted to a few paths, deciphers them and keeps the latest in a
 * table. An envelope that cannot be read throws before the database is touched.
 */
#include "standin/server/licensor/CollectorService.h"

#include "engine/base/Strings.h"
#include "engine/codec/Crypto.h"
#include "engine/codec/Encoding.h"
#include "engine/codec/Json.h"
#include "standin/server/ServerWorld.h"
#include "telemetry/licensor/LicensorSettings.h"

namespace {

// Bounds the encoded text, before any of it is decoded or deciphered.
constexpr size_t kLongestEnvelopeData = 8192;

// Throws a CodecError for whatever is not an event under our key.
Value Decipher(const Value& envelope) {
    const std::string& data = envelope.At("data").AsString();
    // The text is the initialization vector, a colon and the ciphertext. Base64 has no colon, so a
    // proper envelope splits into two.
    const List<std::string> halves = Strings::Split(data, ":");
    if (halves.count() != 2 || data.size() > kLongestEnvelopeData) throw CodecError("the envelope holds no event");
    return Json::Parse(
        Crypto::AesDecryptCbc(Base64::Decode(halves[1]), LicensorSettings::payloadKey(), Base64::Decode(halves[0])));
}

}  // namespace

CollectorService::CollectorService(ServerWorld& world) : database(world.database) {
    database.Migrate("collector", {"CREATE TABLE collected_events (number INTEGER PRIMARY KEY AUTOINCREMENT, "
                                   "uuid TEXT UNIQUE NOT NULL, path TEXT NOT NULL, event TEXT NOT NULL)"});
    for (const char* path : {"/prod/userdb", "/prod/userdb-test", "/prod/cryptoverify"})
        world.routes.AddRaw("POST", path, std::bind_front(&CollectorService::Collect, this), ApiRoutes::Access::Anyone);
}

RawReply CollectorService::Collect(const ApiRequest& request) {
    const Value event = Decipher(request.body);
    // An event sent again under the same uuid is ignored, yet gets the same reply.
    database.Run("INSERT OR IGNORE INTO collected_events (uuid, path, event) VALUES (?, ?, ?)",
                 {event.At("eventUUID").AsString(), request.path, Json::Write(event)});
    // The subquery finds the newest row beyond the limit. With a limit of 3 and rows 1 to 5 that
    // is 2, so 1 and 2 go. With no such row it yields NULL, and nothing is deleted.
    database.Run(
        "DELETE FROM collected_events WHERE number <= "
        "(SELECT number FROM collected_events ORDER BY number DESC LIMIT 1 OFFSET ?)",
        {kMostEvents});
    return {.body = "{}"};
}
