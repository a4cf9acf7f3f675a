#include "engine/codec/Crypto.h"
#include "online/hosted/HostedRecords.h"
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
