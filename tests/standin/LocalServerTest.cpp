#include <gmock/gmock.h>

#include "engine/net/Http.h"
#include "engine/platform/Settings.h"
#include "engine/render/Sprite.h"
#include "online/content/ServerString.h"
#include "publisher_sdk/ServerAddress.h"
#include "support/OnlineTest.h"

using LocalServerTest = OnlineTest;

TEST_F(LocalServerTest, ADamagedDatabaseIsSetAsideAndTheGameGoesOnline) {
    Files::Write(dataFolder() / "server.db", "this is anything but a database");
    LaunchOnline();
    List<Files::Path> aside = Files::InFolder(dataFolder());
    aside.RemoveIf([](const Files::Path& file) { return !file.filename().string().starts_with("server.db.damaged"); });
    ASSERT_EQ(aside.count(), 1);
    EXPECT_EQ(Files::Read(aside[0]), "this is anything but a database");
}

TEST_F(LocalServerTest, APictureNamedByItsPathArrivesAndIsCached) {
    Assets::Provide(
        "server/pictures/probe.svg",
        R"(<svg width="40" height="30" viewBox="0 0 40 30"><rect width="40" height="30" fill="#f00"/></svg>)");
    LaunchOnline();
    const auto fetch = [](const char* url) {
        std::optional<const Sprite*> arrived;
        ServerSprite{.url = url}.GetSprite([&](const Sprite* sprite) { arrived = sprite; });
        RunUntil([&] { return arrived.has_value(); });
        return *arrived;
    };
    const Sprite* picture = fetch("/pictures/probe.png");
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->size(), Vec2(40, 30));
    EXPECT_EQ(fetch("/pictures/probe.png"), picture);
    EXPECT_EQ(RequestsTo("/pictures/probe.png").size(), 1);
    EXPECT_FALSE(fetch("/pictures/missing.png"));
}

TEST_F(LocalServerTest, EveryLinkOpensAPageInBothLanguagesUnlessASettingLeadsElsewhere) {
    Launch();
    for (const char* setting : {"privacy_url", "privacy_url_fr", "terms_url", "terms_url_uk", "ad_partners_url",
                                "ccpa_url", "social_url", "chat_url", "feedback_url", "support_url", "store_url"}) {
        const Future<HttpResponse> page = Http::Get(ServerAddress::Page(setting) + "details?id=1");
        RunUntil([&] { return page.ready(); });
        EXPECT_THAT(page.result().Header("Content-Type"), testing::StartsWith("text/html")) << setting;
        EXPECT_THAT(page.result().body, testing::ContainsRegex("lang=\"en\".*lang=\"ru\"")) << setting;
    }
    Settings::Set("chat_url", "https://chat.example/");
    EXPECT_EQ(ServerAddress::Page("chat_url"), "https://chat.example/");
}
