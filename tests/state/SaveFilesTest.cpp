#include "engine/codec/Crypto.h"
#include "engine/codec/Encoding.h"
#include "engine/codec/MessagePack.h"
#include "engine/codec/Rijndael.h"
#include "engine/platform/Settings.h"
#include "engine/routines/Workers.h"
#include "engine/time/Clock.h"
#include "state/cache/LocalFilePathAssistant.h"
#include "support/GameTest.h"
#include "telemetry/crash/CrashlyticsManager.h"

using testing::ElementsAre;
using testing::HasSubstr;
using namespace std::string_literals;

namespace {

class SaveFilesTest : public GameTest {
protected:
    SaveFilesTest() { Spawn<CrashlyticsManager>(); }

    static void WriteNumbered(int number) { WriteSave(Value::Map({{"version", "3.6.0"}, {"n", number}})); }
    static std::string Scrambled(std::string bytes) {
        GameSaveRoller::EncodeData(bytes);
        return bytes;
    }
};

TEST_F(SaveFilesTest, ASlotIsAScrambledMapThatOnlyItsOwnerReads) {
    Settings::Set("save_key", "\x01\x02\x03\x04\x05");
    GameSaveRoller("").Save(Scrambled(MessagePack::Write(Value::Map({{"version", "1"}}))));
    EXPECT_EQ(Hex::Encode(Files::Read(dataFolder() / "gdata")),
              "80a575617772"
              "6b6c6aa430");
    using enum std::filesystem::perms;
    EXPECT_EQ(status(dataFolder() / "gdata").permissions(), owner_read | owner_write);
}

TEST_F(SaveFilesTest, SlotsRollAndTheLastWrittenLoadsWhateverTheClockDoes) {
    for (int number = 0; number < 7; ++number) {
        WriteNumbered(number);
        EXPECT_EQ(ReadSave()["n"].AsInt(), number);
        if (number % 2) Clock::Advance(TimeSpan::FromDays(-1));
    }
    EXPECT_EQ(Files::InFolder(dataFolder()).count(), 5);
    EXPECT_EQ(MessagePack::Parse(Scrambled(Files::Read(dataFolder() / "gdata1")))["n"].AsInt(), 6);
}

TEST_F(SaveFilesTest, ACopyOfTheFolderLoadsItsLastSave) {
    for (int number = 0; number < 7; ++number) WriteNumbered(number);
    for (const Files::Path& slot : Files::InFolder(dataFolder())) Files::Write(slot, Files::Read(slot));
    EXPECT_EQ(ReadSave()["n"].AsInt(), 6);
}

TEST_F(SaveFilesTest, ASaveOfAnOldVersionIsAsNewAsItsFile) {
    const auto writeOld = [](int slot, int number, int day) {
        const Files::Path path = GameSaveRoller("").GetSavePath(slot);
        Files::Write(path, Scrambled(MessagePack::Write(Value::Map({{"version", "3.6.0"}, {"n", number}}))));
        const std::chrono::seconds time(DateTime(2030, 3, day).ToUnixSeconds());
        last_write_time(path, std::chrono::file_clock::from_sys(std::chrono::sys_seconds(time)));
    };
    for (const int slot : {0, 1, 2}) writeOld(slot, slot, slot == 1 ? 4 : 3);
    EXPECT_EQ(ReadSave()["n"].AsInt(), 1);
    WriteNumbered(5);
    EXPECT_EQ(ReadSave()["n"].AsInt(), 5);
    writeOld(3, 6, 6);
    EXPECT_EQ(ReadSave()["n"].AsInt(), 6);
}

TEST_F(SaveFilesTest, ADamagedNewestSlotLoadsTheOneBeforeAndIsWrittenOverNext) {
    for (int number = 1; number <= GameSaveRoller::maxSaves; ++number) WriteNumbered(number);
    const std::string whole = Files::Read(dataFolder() / "gdata");
    const std::pair<std::string, const char*> cases[] = {
        {"", "not valid : 4"},
        {whole.substr(0, whole.size() - 2), "Failed to unpack"},
        {Crypto::Sha256("noise"), "Failed to unpack"},
        {Scrambled(MessagePack::Write("no map at all")), "Failed to unpack"},
        {Scrambled(MessagePack::Write(Value::Map({{"n", 2}}))), "not valid : 4"}};
    for (const auto& [bytes, report] : cases) {
        Files::Write(dataFolder() / "gdata4", bytes);
        GameSaveRoller roller("");
        EXPECT_EQ(roller.Load()["n"].AsInt(), 4);
        EXPECT_THAT(CrashlyticsManager::TakeReports(), ElementsAre(HasSubstr(report)));
        EXPECT_EQ(roller.Save(whole), dataFolder() / "gdata4");
    }
}

TEST_F(SaveFilesTest, SanitizingDropsTheIdentity) {
    const Value save = Value::Map({{"version", "1"}, {"playerID", "me"}, {"lastSeen", "secret"}});
    EXPECT_EQ(GameStateManager::SanitizeSave(Scrambled(MessagePack::Write(save))),
              Scrambled(MessagePack::Write(Value::Map({{"version", "1"}}))));
    EXPECT_FALSE(GameStateManager::SanitizeSave(Scrambled(MessagePack::Write(Value::Map({{"name", "x"}})))));
}

TEST_F(SaveFilesTest, ReadersConvertOnlyBetweenNumbers) {
    GameStateManager manager;
    const DateTime date(2030, 1, 2, 3, 4, 5, DateTimeKind::Utc);
    manager.SaveObject(-2.75, "fraction");
    manager.SaveObject(int64_t{1} << 40, "large");
    manager.SaveObject("7", "text");
    manager.SaveObject(date, "date_object_old");
    EXPECT_EQ(manager.LoadObject("fraction", 0), -2);
    EXPECT_EQ(manager.LoadObject("missing", 9), 9);
    EXPECT_EQ(manager.LoadObject("old", DateTime::Min()), date);
    EXPECT_THROW(manager.LoadObject("large", 0), CodecError);
    EXPECT_THROW(manager.LoadObject("text", 0), CodecError);
    EXPECT_THROW(manager.LoadObject("large", ""), CodecError);
}

struct TallySave : StoredContentSave<TallySave> {
    DERIVED_FIELDS(ContentSave, tally)
    int tally = 0;
};

TEST(ContentSaveTest, ARecordLastsAsLongAsItsInstance) {
    ContentSaveMaps maps;
    const auto record = TallySave::ForInstance(maps, "deal", 41);
    record->tally = 3;
    record->RefreshSaveDictionary();
    const Value packed = PackContentSaves(maps);
    EXPECT_EQ(packed["deal"]["save"].AsString(), R"({"iId":41,"tally":3})");

    SaveOwner owner;
    owner.LoadData(packed);
    EXPECT_EQ(TallySave::ForInstance(owner.diskSavesCache, "deal", 41)->tally, 3);
    TallySave::ForInstance(owner.diskSavesCache, "deal", 42)->RefreshSaveDictionary();
    EXPECT_EQ(owner.RefreshSaveDictionaryFromCache()["deal"]["save"].AsString(), R"({"iId":42,"tally":0})");
    EXPECT_THROW(owner.LoadData(Value::Map({{"deal", 5}})), CodecError);
}

class DamagedContentSaveTest : public GameTest {};

TEST_F(DamagedContentSaveTest, ItIsReportedAndStartsAnew) {
    Launch();
    for (const Value& damaged : {Value("{bad"), Value(""), Value(5), Value(R"({"tally":3,"iId":[]})")}) {
        ContentSaveMaps maps;
        maps["deal"] = std::make_shared<Value>(Value::Map({{"save", damaged}}));
        TallySave::Deserialize(maps["deal"], 42)->RefreshSaveDictionary();
        EXPECT_EQ(PackContentSaves(maps)["deal"]["save"].AsString(), R"({"iId":42,"tally":0})");
        EXPECT_EQ(CrashlyticsManager::TakeReports().count(), 1);
    }
}

class CacheFilesTest : public GameTest {
protected:
    static constexpr auto kFolder = LocalFilePathAssistant::FilePath::ContentFolder;

    static void Write(std::string text, std::string passPhrase = "phrase") {
        LocalFilePathAssistant::SaveFile("events", std::move(text), kFolder, std::move(passPhrase));
    }
    static std::optional<std::string> Read(std::string_view passPhrase = "phrase") {
        Workers::Settle();
        return LocalFilePathAssistant::LoadFile("events", kFolder, passPhrase);
    }

    const Files::Path path = dataFolder() / "events.dat";
};

TEST_F(CacheFilesTest, AFileIsSaltVectorAndTheEncipheredLengthAndGzip) {
    Write("зомби");
    EXPECT_EQ(Read(), "зомби");
    const std::string file = Files::Read(path);
    const Rijndael cipher(Crypto::Pbkdf2HmacSha1("phrase", file.substr(0, 32), 1000, 32), 32);
    const std::string payload = cipher.DecryptCbc(file.substr(64), file.substr(32, 32));
    EXPECT_EQ(payload.substr(0, 4), "\x0a\0\0\0"s);
    EXPECT_EQ(Gzip::Decompress(payload.substr(4)), "зомби");

    Write("зомби");
    Workers::Settle();
    EXPECT_NE(Files::Read(path).substr(0, 32), file.substr(0, 32));
    Write("");
    EXPECT_EQ(Read(), "");
    Write("plain", "");
    EXPECT_EQ(Read(""), "plain");
    EXPECT_EQ(Files::Read(path), "plain");
}

TEST_F(CacheFilesTest, WhatCannotBeReadIsDeleted) {
    Write("text", "another phrase");
    Workers::Settle();
    for (const std::string& bytes : {Files::Read(path), "ten bytes."s, Gzip::Compress("text"), ""s}) {
        Files::Write(path, bytes);
        EXPECT_EQ(Read(), std::nullopt);
        EXPECT_FALSE(Files::Exists(path));
    }
    EXPECT_THROW(LocalFilePathAssistant::DeleteFile("../gdata", kFolder), GameError);
}

TEST_F(CacheFilesTest, TheLastRequestCounts) {
    Write(Crypto::RandomBytes(1 << 20));
    Write("newest");
    Workers::Settle();
    std::optional<std::string> delivered;
    LocalFilePathAssistant::LoadFileThreaded("events", kFolder, "phrase", [&](const auto& text) { delivered = text; });
    RunFor(0.1);
    EXPECT_EQ(delivered, "newest");

    Write("late");
    LocalFilePathAssistant::DeleteFile("events", kFolder);
    EXPECT_EQ(Read(), std::nullopt);
}

}  // namespace
