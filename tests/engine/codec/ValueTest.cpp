#include <gmock/gmock.h>

#include "engine/codec/Encoding.h"
#include "engine/codec/MessagePack.h"
#include "engine/codec/Records.h"
#include "engine/time/DateTime.h"

namespace {

ENUM(ParcelState, Packed, Sent = 4);

struct ParcelItem {
    std::string id;
    int count = 1;
    FIELDS(id, count)
};

struct Parcel {
    int64_t serial = 0;
    float weight = 0;
    ParcelState state = ParcelState::Packed;
    DateTime sent;
    TimeSpan journey;
    List<ParcelItem> items;
    OrderedMap<int, std::string> notes;
    std::shared_ptr<ParcelItem> gift;
    Value extra;
    FIELDS(serial, weight, state, sent, journey, items, notes, gift, extra)
};

auto FailsWith(const char* text) {
    return testing::ThrowsMessage<CodecError>(testing::HasSubstr(text));
}

}  // namespace

TEST(ValueTest, ALargeMapKeepsItsOrderAndTellsNumbersFromTexts) {
    Value map;
    for (int i = 200; i > 0; --i) {
        map.Set(i, i);
        map.Set(std::to_string(i), -i);
    }
    map.Set(200, "first");
    EXPECT_TRUE(map.Remove("200"));
    EXPECT_EQ(map.count(), 399);
    EXPECT_EQ(map.entries()[0].value, "first");
    EXPECT_EQ(map.entries()[1].key, 199);
    for (int i = 1; i < 200; ++i) EXPECT_EQ(map[i].AsInt(), -map[std::to_string(i)].AsInt());
    EXPECT_EQ(map.Get("200", 7), 7);
    EXPECT_TRUE(map["no"]["such"].IsNull());
}

TEST(ValueTest, TheWrongTypeIsAClearError) {
    const Value map = Value::Map({{"big", int64_t{1} << 40}, {"half", 0.5}, {"name", "Ada"}});
    EXPECT_THAT([&] { map["big"].AsInt(); }, FailsWith("32 bits"));
    EXPECT_THAT([&] { map["half"].AsLong(); }, FailsWith("expected a whole number, found 0.5"));
    EXPECT_THAT([&] { map.Get("name", 0); }, FailsWith("found a text"));
    EXPECT_THAT([&] { map.At("age"); }, FailsWith("\"age\" is missing"));
}

TEST(JsonTest, KeepsOrderIntegersAndText) {
    const char* text = R"({"z":9007199254740993,"a":[-9223372036854775808,1.0,1e+300,null,true,{}],"é":"\"\n"})";
    EXPECT_EQ(Json::Write(Json::Parse(text)), text);
    EXPECT_EQ(Json::Parse(Json::WriteIndented(Json::Parse(text))), Json::Parse(text));
    EXPECT_EQ(Json::Write(Value::Array({0.1f, INFINITY, "\xff"})), "[0.1,\"Infinity\",\"\uFFFD\"]");
    EXPECT_THAT([] { Json::Parse("{\n\"a\": }"); }, FailsWith("line 2"));
    EXPECT_THAT([] { Json::Parse(std::string(100'000, '[')); }, FailsWith("too deeply"));
    for (const char* bad : {"", "{} x", "[1,]", "1e999"}) EXPECT_FALSE(Json::TryParse(bad)) << bad;
}

TEST(MessagePackTest, UsesTheStandardFormsAndRejectsDamage) {
    const Value value = Value::Map({{"a", Value::Array({300, -1, 1.5f, 1.5, nullptr, true})}, {7, Value::Bytes("x")}});
    const std::string bytes = MessagePack::Write(value);
    EXPECT_EQ(Hex::Encode(bytes), "82a16196cd012cffca3fc00000cb3ff8000000000000c0c307c40178");
    EXPECT_EQ(MessagePack::Write(MessagePack::Parse(bytes)), bytes);
    for (size_t size = 0; size < bytes.size(); ++size)
        EXPECT_THROW(MessagePack::Parse(bytes.substr(0, size)), CodecError);
    for (const char* bad : {"c0c0", "c1", "81c0c0", "d40100"})
        EXPECT_THROW(MessagePack::Parse(Hex::Decode(bad)), CodecError) << bad;
}

TEST(MessagePackTest, WritesNothingDeeperThanItReads) {
    Value nested = 1;
    for (int i = 0; i < MessagePack::kMaxDepth; ++i) nested = Value::Array({nested});
    EXPECT_EQ(MessagePack::Parse(MessagePack::Write(nested)), nested);
    EXPECT_THROW(MessagePack::Write(Value::Array({nested})), CodecError);
    EXPECT_THROW(MessagePack::Parse(std::string(100'000, '\x91')), CodecError);
}

TEST(RecordsTest, WritesEveryFieldAndReadsItBack) {
    const Parcel parcel{INT64_MAX,
                        0.1f,
                        ParcelState::Sent,
                        DateTime(2024, 3, 5),
                        TimeSpan::FromMinutes(2),
                        {{"axe", 2}},
                        {{9, "fragile"}},
                        nullptr,
                        Value::Array({1, "two"})};
    const std::string json = ToJson(parcel);
    EXPECT_EQ(json, R"({"serial":9223372036854775807,"weight":0.1,"state":4,"sent":"2024-03-05T00:00:00Z",)"
                    R"("journey":120.0,"items":[{"id":"axe","count":2}],"notes":{"9":"fragile"},"gift":null,)"
                    R"("extra":[1,"two"]})");
    EXPECT_EQ(ToJson(FromJson<Parcel>(json)), json);
}

TEST(RecordsTest, ReadsLeniently) {
    const auto parcel = FromJson<Parcel>(
        R"({"serial":"12","state":"sENT","unknown":1,"items":null,"journey":"90","gift":{"id":5,"count":null}})");
    EXPECT_EQ(parcel.serial, 12);
    EXPECT_EQ(parcel.state, ParcelState::Sent);
    EXPECT_EQ(parcel.journey.totalSeconds(), 90);
    EXPECT_EQ(ToJson(parcel.gift), R"({"id":"5","count":1})");
}

TEST(RecordsTest, NamesTheFieldAtFault) {
    EXPECT_THAT([] { FromJson<Parcel>(R"({"items":[{},{"count":[]}]})"); }, FailsWith("items[1].count: expected"));
    EXPECT_THAT([] { FromJson<Parcel>(R"({"state":"Lost"})"); }, FailsWith("state: "));
    EXPECT_THAT([] { FromJson<Parcel>("[]"); }, FailsWith("expected a map"));
}
