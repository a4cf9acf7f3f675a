#include "engine/base/Strings.h"
#include "engine/codec/Crypto.h"
#include "engine/codec/Encoding.h"
#include "engine/codec/Json.h"
#include "engine/platform/Device.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/Scenes.h"
#include "engine/text/Label.h"
#include "engine/time/Clock.h"
#include "publisher_sdk/AdjustTracker.h"
#include "publisher_sdk/ConsentHelper.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "standin/server/ServerWorld.h"
#include "standin/server/licensor/CollectorService.h"
#include "support/StoreTest.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/licensor/ConsentManager.h"
#include "telemetry/licensor/CoppaGdprCompliance.h"
#include "telemetry/licensor/DataCollection.h"
#include "telemetry/licensor/EventStore.h"
#include "telemetry/licensor/IapVerification.h"
#include "telemetry/licensor/LicensorSettings.h"
#include "telemetry/licensor/VeltraTracker.h"
#include "telemetry/licensor/screens/AdConsentPopup.h"

using testing::ElementsAre;
using testing::HasSubstr;
using Veltra::DataCollection;

class Licensor : public StoreTest {
protected:
    static constexpr char kQueueKey[] = "VELRX_PII_EVENT_STORE";
    static constexpr char kSubjectsPath[] = "/api/consentmanager/v1/datasubjects/dataelements";

    static void AwaitNextPass() { RunFor(30.5); }

    List<Value> Rows(const char* query) {
        List<Value> rows;
        server().WithWorld([&](ServerWorld& world, DateTime) { rows = world.database.Run(query); });
        return rows;
    }
    List<Value> Collected(std::string_view name = "") {
        List<Value> events;
        for (const Value& row : Rows("SELECT event FROM collected_events ORDER BY number")) {
            const Value event = Json::Parse(row["event"].AsString());
            if (name.empty() || event["eventName"] == name) events.push_back(event);
        }
        return events;
    }

    // The payloads that wait, as text.
    static List<std::string> Queued(const char* key = kQueueKey) {
        List<std::string> payloads;
        for (const std::string& envelope : Strings::Split(Preferences::GetString(key), "|?")) {
            if (envelope.empty()) continue;
            const auto halves = Strings::Split(Json::Parse(envelope)["data"].AsString(), ":");
            payloads.push_back(Crypto::AesDecryptCbc(Base64::Decode(halves[1]), LicensorSettings::payloadKey(),
                                                     Base64::Decode(halves[0])));
        }
        return payloads;
    }
    static List<std::string> QueuedNames() {
        List<std::string> names;
        for (const std::string& payload : Queued()) names.push_back(Json::Parse(payload)["eventName"].AsString());
        return names;
    }

    static void ReportPurchase() {
        QuillstoneSDK::Analytics().TrackCustom(
            "iap_purchase",
            Value::Map({{"iap_sku", "hc_pack1"}, {"iap_price_raw", 1.99f}, {"iap_currency_code", "USD"}}));
    }
    static HttpResponse Send(HttpRequest request) {
        const Future<HttpResponse> reply = Http::Send(std::move(request));
        RunUntil([&] { return reply.ready(); });
        return reply.result();
    }
    static std::string ServicesLog() { return Files::Read(LocalRecord::file()); }
};

TEST_F(Licensor, ASessionReachesTheCollectorAndTheConsentServiceOnce) {
    LaunchOnline();
    for (int twice = 0; twice < 2; ++twice) AnalyticsManager::instance()->SendFTUETaskStep(4, "Kill");
    QuillstoneSDK::Analytics().TrackMilestone("Mission", "start", "4", 7);
    QuillstoneSDK::Analytics().TrackAuthConnect(Quillstone::AuthProvider::Apple, "somebody");
    SignIn(LoginType::Facebook, "зоя \"z\"");
    RunFor(2);
    AwaitStore();
    Buy(*store().sugarloafShopDic.Find("hc_pack1"));
    EXPECT_THAT(QueuedNames(), ElementsAre("sessionStart", "attribution", "ftue", "facebookConnected", "purchase"));
    AwaitNextPass();
    AwaitNextPass();

    EXPECT_EQ(RequestsTo("/prod/userdb").count(), 5);
    EXPECT_EQ(Preferences::GetString(kQueueKey), "");
    ASSERT_EQ(Collected().count(), 5);
    EXPECT_EQ(Collected("sessionStart")[0]["userID"], OnlineManager::PlayerId());
    EXPECT_EQ(Collected("attribution")[0]["installAttribution"], "Organic");
    EXPECT_EQ(Collected("ftue")[0]["ftueStep"], "4");
    EXPECT_EQ(Collected("purchase")[0]["productPrice"], "1.99");
    const Value person = Collected("facebookConnected")[0];
    EXPECT_EQ(person["firstName"], "зоя \"z\"");

    const List<Value> subjects = Rows("SELECT * FROM data_subjects");
    ASSERT_EQ(subjects.count(), 1);
    EXPECT_EQ(subjects[0]["id"], person["email"]);
    EXPECT_EQ(subjects[0]["elements"],
              R"([{"name":"FirstName","value":"зоя \"z\""},{"name":"LastName","value":"Stand-in"}])");
    EXPECT_EQ(Json::Parse(subjects[0]["purposes"].AsString()).count(), 2);

    for (const std::string& secret : {person["email"].AsString(), std::string("зоя"), std::string("somebody"),
                                      LicensorSettings::payloadKey(), LicensorSettings::consentApiKey()})
        EXPECT_THAT(ServicesLog(), testing::Not(HasSubstr(secret)));
}

TEST_F(Licensor, EnvelopesOutlastAnOutageAndRestartsReportNothingTwice) {
    serverDown = true;
    Launch();
    AwaitNextPass();
    EXPECT_THAT(QueuedNames(), ElementsAre("sessionStart", "attribution"));
    EXPECT_THAT(ServicesLog(), HasSubstr("[Veltra Data]\\nRequest error: "));

    serverDown = false;
    Relaunch();
    for (int restarts = 0; restarts < 3; ++restarts) Restart();
    AwaitNextPass();
    WatchServer();
    AnswerNext("/prod/userdb", {{.status = 500}, {.status = 500}, {.status = 500}, {.status = 500}});
    ReportPurchase();
    RunFor(60);
    EXPECT_EQ(RequestsTo("/prod/userdb").count(), 2) << "one loop posts once in 30 s";
    AnswerNext("/prod/userdb", {});
    AwaitNextPass();
    EXPECT_EQ(Collected("sessionStart").count(), 5);
    EXPECT_EQ(Collected("attribution").count(), 1);
    EXPECT_EQ(Collected("purchase").count(), 1);
}

TEST_F(Licensor, EventsWaitForTheConsentAndThePayloadIsFlatAscii) {
    Platform::SetDataFolder(dataFolder());
    Clock::Fix(DateTime::FromUnixSeconds(1'900'000'000), TimeSpan::FromMinutes(-210));
    Device::current() = {.model = "Pixel", .operatingSystem = "Android OS 9 / API-28 (x)", .country = ""};
    Quillstone::AdjustTracker::Result().Complete({"Acme", "Spring"});
    VeltraTracker().Initialize("p1");
    ReportPurchase();
    DataCollection::TrackFtueProgress(3);
    EXPECT_TRUE(Queued().empty());
    EXPECT_FALSE(Preferences::HasKey("VELTRADATA_FTUE3"));

    Quillstone::ConsentHelper::Data.Set(true);
    DataCollection::TrackMarketingOptIn(true, "", "Zoë😀", std::nullopt);
    EXPECT_THAT(QueuedNames(), ElementsAre("sessionStart", "attribution", "purchase", "userInfo"));
    EXPECT_THAT(Queued()[1], HasSubstr(R"("installAttribution":"Acme.Spring")"));
    const std::string payload = Queued()[3];
    EXPECT_THAT(payload, testing::ContainsRegex(R"(^\{"eventUUID":"[0-9a-f]{32}","timestamp")"));
    EXPECT_THAT(payload, HasSubstr(R"("timestamp":"1900000000","userID":"p1","appName":"Gravewild",)"
                                   R"("appVersion":"3.6.0","eventName":"userInfo","country":null,)"
                                   R"("timezoneOffset":"-3","deviceModel":"Pixel","deviceOS":"ANDROID",)"
                                   R"("deviceOSVersion":"9","android_deviceid":")"));
    EXPECT_THAT(payload, testing::EndsWith(R"("optInMarketing":"True","firstName":"Zo\u00eb\ud83d\ude00"})"));
    EXPECT_THAT(Preferences::GetString(kQueueKey),
                testing::StartsWith(R"({"sdk":"4.7","app":"Gravewild","version":"3.6.0","data":")"));
}

TEST_F(Licensor, AMinorIsNotReportedAndAWrongKeySpoilsNothing) {
    using Veltra::CoppaGdprCompliance::IsMinor;
    EXPECT_TRUE(IsMinor(15, "DE") && IsMinor(15, "US") && IsMinor(15, std::nullopt) && IsMinor(12, "GB"));
    EXPECT_FALSE(IsMinor(15, "FR") || IsMinor(16, "US") || IsMinor(13, "GB"));

    LaunchOnline();
    DataCollection::TrackUserAge(15);
    DataCollection::TrackFacebookConnected("kid@stand-in.invalid", "Kid", "Doe");
    Settings::Set("licensor_key", "short");
    ReportPurchase();
    Settings::Set("licensor_key", "stand-in-key-016");
    RunFor(1);
    EXPECT_THAT(QueuedNames(), ElementsAre("sessionStart", "attribution", "userInfo"));
    EXPECT_TRUE(RequestsTo(kSubjectsPath).empty());
    EXPECT_THAT(ServicesLog(), HasSubstr("licensor_key must have 16 characters"));
}

TEST_F(Licensor, PurposesFollowOnlyACreatedSubject) {
    LaunchOnline();
    AnswerNext(kSubjectsPath, {{.status = 500}});
    ConsentManager::CreateDataSubject("a@b.invalid", "A", "B");
    RunFor(1);
    ConsentManager::CreateDataSubject("c@d.invalid", "", std::nullopt);
    RunFor(1);
    ConsentManager::SetPrefCenterDefaults("stranger");
    ConsentManager::GetDataSubject("c@d.invalid");
    RunFor(1);

    const List<Value> subjects = Rows("SELECT * FROM data_subjects");
    ASSERT_EQ(subjects.count(), 1);
    EXPECT_EQ(subjects[0]["elements"], R"([{"name":"FirstName","value":""},{"name":"LastName","value":"Unknown"}])");
    const std::string centre = "/api/consentmanager/v1/preferencecenters/" + LicensorSettings::preferenceCentreId();
    const List<ApiRequest> puts = RequestsTo(centre + "/datasubjects/preferences");
    ASSERT_EQ(puts.count(), 2);
    EXPECT_EQ(puts[0].Header("identifier"), "c@d.invalid");
    EXPECT_EQ(RequestsTo("/api/consentmanager/v1/datasubjects/profiles")[0].query.At("properties"), "linkTokens");

    HttpRequest put = Veltra::JsonRequest(HttpMethod::Put, server().url() + puts[1].path, Json::Write(puts[1].body));
    put.headers.Add("identifier", "stranger");
    EXPECT_EQ(Send(put).status, 401);
    put.headers.Add("APIKey", LicensorSettings::consentApiKey());
    EXPECT_EQ(Send(put).status, 404);
}

TEST_F(Licensor, TheCollectorRefusesWhatItCannotReadAndKeepsTheNewest) {
    Settings::Set("test_device", "true");
    LaunchOnline();
    const auto post = [&](const std::string& plain, const std::string& key) {
        const std::string iv(16, 'i');
        const std::string data = Base64::Encode(iv) + ":" + Base64::Encode(Crypto::AesEncryptCbc(plain, key, iv));
        return Send(Veltra::JsonRequest(HttpMethod::Post, server().url() + "/prod/cryptoverify",
                                        Json::Write(Value::Map({{"data", data}}))))
            .status;
    };
    const std::string key = LicensorSettings::payloadKey();
    EXPECT_EQ(post(R"({"eventUUID":"a"})", "another-key-0016"), 400);
    EXPECT_EQ(post("[]", key), 400);
    EXPECT_EQ(post(R"({"eventUUID":"a"})", key), 200);
    EXPECT_EQ(post(R"({"eventUUID":"a"})", key), 200);
    EXPECT_EQ(Collected().count(), 1);

    Rows(
        "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 1100) "
        "INSERT INTO collected_events (uuid, path, event) SELECT i, '', '{}' FROM n");
    AwaitNextPass();
    EXPECT_EQ(Collected().count(), CollectorService::kMostEvents);
    EXPECT_EQ(RequestsTo("/prod/userdb-test").count(), 2);
    EXPECT_EQ(Collected("sessionStart").count(), 1);
    EXPECT_THAT(ServicesLog(), HasSubstr("Payload JSON: "));
}

TEST_F(Licensor, ASweepstakesEntryIsTriedAgainOnlyByTheNextInit) {
    LaunchOnline();
    const auto sender = DataCollection::instance->gameObject().AddComponent<Veltra::SweepsEntrySender>();
    DataCollection::Init("p1", "Gravewild", "3.6.0", Veltra::STAGE::PROD);
    DataCollection::TrackSweepstakesEntry("a@b.invalid", "spring", 2, "A", "");
    EXPECT_THAT(Queued("VELRX_SWEEPS"),
                ElementsAre(testing::EndsWith(
                    R"("sweepsEventID":"spring","email":"a@b.invalid","quantity":"2","firstName":"A"})")));

    AnswerNext("/prod/sweepstakes", {{.status = 503}});
    sender->Init(false);
    AwaitNextPass();
    EXPECT_EQ(RequestsTo("/prod/sweepstakes").count(), 1);
    AnswerNext("/prod/sweepstakes-test", {{.body = "{}"}});
    sender->Init(true);
    RunFor(1);
    EXPECT_TRUE(Queued("VELRX_SWEEPS").empty());
}

TEST_F(Licensor, AReceiptIsValidOnlyWithASignedAnswer) {
    Settings::Set("licensor_salt", "salt");
    LaunchOnline();
    const auto md5 = [](const std::string& text) { return Hex::Encode(Crypto::Md5(text)); };
    const auto reply = [&](int result, const std::string& time, const std::string& signedText, int state) {
        return Json::Write(Value::Map({{"result", result},
                                       {"transactionId", "T1"},
                                       {"time", time},
                                       {"signature", md5(signedText)},
                                       {"purchaseState", state}}));
    };
    const std::pair<std::string, bool> cases[] = {
        {reply(1, "12345", "T1packsalt12345", 0), true},  {reply(0, "12345", "T1packsalt12345", 0), false},
        {reply(1, "12345", "T1packsalt12345", 1), false}, {reply(1, "12345", "T1othersalt12345", 0), false},
        {reply(1, "1234", "T1packsalt1234", 0), false},   {"<html>", false}};
    for (const auto& [body, valid] : cases) {
        AnswerNext("/prod/iapverify", {{.body = body}});
        std::optional<bool> verdict;
        Veltra::IapVerification::Verify("pack", "receipt", [&](bool answer) { verdict = answer; });
        RunUntil([&] { return verdict.has_value(); });
        EXPECT_EQ(*verdict, valid) << body;
    }
    const Value sent = RequestsTo("/prod/iapverify")[0].body;
    EXPECT_EQ(sent["signature"], md5("receiptsalt" + sent["time"].AsString()));
    EXPECT_EQ(sent["packageName"], "org.gravewild.game");
    EXPECT_EQ(Veltra::IapVerification::GetAndroidPurchaseToken(R"({"json": "{\"purchaseToken\": \"t\"}"})"), "t");
    EXPECT_EQ(Veltra::IapVerification::GetAndroidPurchaseToken("{}"), std::nullopt);
}

TEST_F(Licensor, TheAdConsentIsAskedOnceInEuropeWithTheNewestTexts) {
    using Veltra::AdConsentPopup;
    Device::current().country = "DE";
    LaunchOnline();
    const std::string texts = R"({"lastUpdated": "7", "texts": [{"language": "FRENCH", "header": "Pub"},
        {"language": "ENGLISH", "header": "Newer"}, {"language": "DEFAULT", "header": "Other"}]})";
    AnswerNext("/prod/getconsenttranslations", {{.body = Json::Write(Value::Map({{"body", texts}}))}});
    const Ref<GameObject> popup = Instantiate(Templates::Load("Prompts/AdConsent"));
    RunFor(1);
    EXPECT_EQ(RequestsTo("/prod/getconsenttranslations")[0].query.At("lang"), "ENGLISH");

    int closed = 0;
    AdConsentPopup::Show([&] { ++closed; });
    RunFor(0.5);
    EXPECT_EQ(popup->Find("Window/Panel/Ribbon/Title")->GetComponent<Label>()->text(), "Newer");
    EXPECT_EQ(closed, 0);
    TapOn(*popup->Find("Window/Panel/Buttons/OptOut"));
    EXPECT_FALSE(popup);
    AdConsentPopup::Show([&] { ++closed; });
    EXPECT_EQ(closed, 2);
    EXPECT_FALSE(AdConsentPopup::HasGrantedConsent());
}

TEST_F(Licensor, ElsewhereTheAdConsentIsTakenAsGiven) {
    LaunchOnline();
    bool closed = false;
    Veltra::AdConsentPopup::Show([&] { closed = true; });
    EXPECT_TRUE(closed && Veltra::AdConsentPopup::HasGrantedConsent());
}
