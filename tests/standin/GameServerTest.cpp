#include "engine/codec/Crypto.h"
#include "engine/codec/Encoding.h"
#include "engine/time/Clock.h"
#include "online/hosted/HostedRecords.h"
#include "standin/server/ServerWorld.h"
#include "standin/signin/StandInToken.h"
#include "support/ServerTest.h"

using GameServerTest = ServerTest;

TEST_F(GameServerTest, OnlyItsOwnAccessTokensPassAlsoAfterARestart) {
    const Value tokens = Login("ann");
    const std::string ann = tokens["access_token"].AsString();
    const std::string bob = TokenOf("bob");
    const std::string bobSignedAsAnn = bob.substr(0, bob.rfind('.')) + ann.substr(ann.rfind('.'));
    Reopen();
    EXPECT_EQ(Send("/v2/utility/time", ann).status, 200);
    for (const std::string& token :
         {bobSignedAsAnn, ann.substr(0, ann.rfind('.') + 1), std::string("x.y.z"), tokens["refresh_token"].AsString()})
        EXPECT_EQ(Send("/v2/utility/time", token).status, 401) << token;
}

TEST_F(GameServerTest, MalformedAndOversizedRequestsAreRefused) {
    for (const char* body : {"{", "[]", R"({"id": 7, "secret": []})", R"({"id": "", "secret": "s"})"})
        EXPECT_EQ(Send("/v2/auth/login", "", body).status, 400) << body;
    EXPECT_EQ(Send("/v2/auth/login", "", std::string(3 << 20, ' ')).status, 413);
}

TEST_F(GameServerTest, AMessageIsClaimedOnceAndDeletedForOnePlayerOnly) {
    Assets::Provide("server/news.json", R"([{"id": 1}, {"id": 2}])");
    Reopen();
    const std::string ann = TokenOf("ann");
    const auto receipts = [&](std::string_view verb, std::string_view ids) {
        return Data(fmt::format("/v2/news/{}/batch", verb), ann, fmt::format(R"({{"ids": [{}]}})", ids))
            .At("receipts")
            .count();
    };
    EXPECT_EQ(Data("/v2/news/inbox", ann)["items"].count(), 2);
    EXPECT_EQ(receipts("claim", ""), 0);
    EXPECT_EQ(receipts("claim", "1, 1, 9"), 1);
    EXPECT_EQ(receipts("read", "1"), 1);
    EXPECT_EQ(receipts("delete", "2"), 1);

    Reopen();
    EXPECT_EQ(receipts("claim", "1, 2"), 0);
    const Value inbox = Data("/v2/news/inbox", ann)["items"];
    ASSERT_EQ(inbox.count(), 1);
    EXPECT_TRUE(inbox[0]["claimed"].AsBool() && inbox[0]["read"].AsBool());
    EXPECT_EQ(Data("/v2/news/inbox", TokenOf("bob"))["items"].count(), 2);
}

TEST_F(GameServerTest, AHostedFileIsItsOwnersAlone) {
    const auto ann = FromValue<Hosted::User>(Data(Hosted::kAnonymousSignInPath, "", "{}"));
    const auto bob = FromValue<Hosted::User>(Data(Hosted::kAnonymousSignInPath, "", "{}"));
    const std::string change = ToJson(Hosted::FileChange{Base64::Encode("her secret"), {{"name", "Ann"}}});
    const std::string file = fmt::format("bucket/{}/save", ann.id);
    EXPECT_EQ(Send(Hosted::kMetadataPath + file, ann.token).status, 404);
    EXPECT_EQ(Send(Hosted::kFilesPath + file, ann.token, change).status, 200);
    for (const char* kind : {Hosted::kFilesPath, Hosted::kMetadataPath}) {
        for (const char* body : {"", "{}"}) {
            EXPECT_EQ(Send(kind + file, bob.token, body).status, 403);
            EXPECT_EQ(Send(fmt::format("{}bucket/{}/%2E%2E/{}/save", kind, bob.id, ann.id), bob.token, body).status,
                      403);
            EXPECT_EQ(Send(kind + file, ann.id, body).status, 401);
        }
    }
    Reopen();
    EXPECT_EQ(Send(Hosted::kFilesPath + file, ann.token).body, "her secret");
    EXPECT_EQ(Data(Hosted::kMetadataPath + file, ann.token)["custom"]["name"], "Ann");
    for (const Files::Path& stored : Files::InFolder(folder.path())) {
        for (const std::string& secret : {ann.token, std::string("her secret")})
            EXPECT_EQ(Files::Read(stored).find(secret), std::string::npos) << stored;
    }
}

TEST_F(GameServerTest, ASocialCredentialNeedsItsOwnProviderAndNonce) {
    const auto userOf = [&](const char* provider, const StandInToken& token, const char* nonce) {
        return Data(Hosted::kCredentialSignInPath, "",
                    ToJson(Hosted::Credential{provider, token.Encode(), nonce}))["id"]
            .ToString();
    };
    const StandInToken apple{Hosted::kAppleProvider, "ann", Hex::Encode(Crypto::Sha256("nonce"))};
    const std::string ann = userOf(Hosted::kAppleProvider, apple, "nonce");
    EXPECT_NE(ann, "");
    EXPECT_EQ(userOf(Hosted::kAppleProvider, apple, "nonce"), ann);
    EXPECT_NE(userOf(Hosted::kFacebookProvider, {Hosted::kFacebookProvider, "ann"}, ""), ann);
    EXPECT_EQ(userOf(Hosted::kAppleProvider, apple, "another"), "");
    EXPECT_EQ(userOf(Hosted::kFacebookProvider, apple, "nonce"), "");
}

TEST_F(GameServerTest, ARefusalUndoesNothingOfACallAtTheSameMoment) {
    List<Future<HttpResponse>> signIns, refusals;
    for (int i = 0; i < 100; ++i) {
        signIns.push_back(Begin({.method = HttpMethod::Post, .url = Hosted::kAnonymousSignInPath, .body = "{}"}));
        refusals.push_back(Begin({.method = HttpMethod::Post, .url = "/v2/news/claim/batch", .body = "{}"}));
    }
    for (const Future<HttpResponse>& reply : signIns) {
        const auto user = FromValue<Hosted::User>(Json::Parse(Finish(reply).body)["data"]);
        EXPECT_EQ(Send(fmt::format("{}bucket/{}/save", Hosted::kFilesPath, user.id), user.token).status, 404);
    }
}

TEST_F(GameServerTest, AHugeBatchOfMessagesIsRefused) {
    const std::string batch = ToJson(GvOnline::NewsBatchRequest{.ids = List<int>(501, 1)});
    EXPECT_EQ(Send("/v2/news/read/batch", TokenOf("ann"), batch).status, 400);
}

TEST_F(GameServerTest, AFileFromBeforeSchemaVersionsKeepsItsAccountsAndFiles) {
    const std::string ann = TokenOf("ann");
    const auto user = FromValue<Hosted::User>(Data(Hosted::kAnonymousSignInPath, "", "{}"));
    const std::string save = fmt::format("{}bucket/{}/save", Hosted::kFilesPath, user.id);
    Send(save, user.token, ToJson(Hosted::FileChange{Base64::Encode("progress")}));
    server.reset();
    const Files::Path source = folder.path() / "source.db";
    Files::Move(databaseFile(), source);
    {
        Database old(databaseFile());
        old.Run("DROP TABLE schema_versions");
        old.Run("ATTACH ? AS source", {source.string()});
        for (const auto& [table, columns] : {std::pair("keys", "name, value"),
                                             {"players", "id, salt, secret_hash, device, hosted_id, '[]' AS profile"},
                                             {"hosted_sessions", "token_hash, user_id"},
                                             {"hosted_files", "name, content, custom"}})
            old.Run(fmt::format("CREATE TABLE main.{0} AS SELECT {1} FROM source.{0}", table, columns).c_str());
    }
    Reopen();
    EXPECT_EQ(Send("/v2/news/inbox", ann).status, 200);
    EXPECT_EQ(Send("/v2/auth/login", "", R"({"id": "ann", "secret": "a guess"})").status, 401);
    EXPECT_EQ(Send(save, user.token).body, "progress");
    server->WithWorld([](ServerWorld& world, DateTime) { EXPECT_EQ(world.accounts.Find("ann")->name, "Survivor"); });
}

TEST_F(GameServerTest, AnEmptiedKeyIsReplacedAndFilesCanBeStoredAgain) {
    const auto user = FromValue<Hosted::User>(Data(Hosted::kAnonymousSignInPath, "", "{}"));
    const std::string save = fmt::format("{}bucket/{}/save", Hosted::kFilesPath, user.id);
    server.reset();
    Files::Write(databaseFile().string() + ".key", "");
    for (int launches = 0; launches < 2; ++launches) {
        Reopen();
        if (launches == 0) Send(save, user.token, ToJson(Hosted::FileChange{Base64::Encode("progress")}));
        EXPECT_EQ(Send(save, user.token).body, "progress");
    }
}

TEST_F(GameServerTest, ASpoiledPageIsFoundAtTheStartAndTheFileLeftAsItIs) {
    constexpr size_t kPageBytes = 4096;
    server.reset();
    std::string bytes = Files::Read(databaseFile());
    bytes.replace(bytes.size() - kPageBytes, kPageBytes, kPageBytes, 'x');
    Files::Write(databaseFile(), bytes);
    EXPECT_THROW(Reopen(), DamagedDatabase);
    EXPECT_TRUE(Files::Read(databaseFile()) == bytes);
}

TEST_F(GameServerTest, AFileThatCannotBeOpenedIsNamed) {
    EXPECT_THAT([&] { Database(folder.path()); },
                testing::ThrowsMessage<GameError>(testing::HasSubstr(folder.path().string())));
}

TEST_F(GameServerTest, TheClockMovesOnlyWhenAllowedOnlyForwardsAndStaysMoved) {
    const auto advance = [&](std::string_view seconds) {
        return Send("/clock/advance", "", fmt::format(R"({{"seconds": {}}})", seconds)).status;
    };
    EXPECT_EQ(advance("60"), 404);
    server->MakeClockMovable();
    for (const char* seconds : {"-1", "1000000000000", "null"}) EXPECT_EQ(advance(seconds), 400) << seconds;
    for (const char* seconds : {"3600", "7200"}) EXPECT_EQ(advance(seconds), 200);
    const auto minutesAhead = [&] {
        return (DateTime::Parse(Data("/v2/utility/time", TokenOf("ann"))["time"].AsString()) - Clock::UtcNow())
            .totalMinutes();
    };
    EXPECT_NEAR(minutesAhead(), 180, 1);
    Reopen();
    server->MakeClockMovable();
    EXPECT_NEAR(minutesAhead(), 180, 1);
}
