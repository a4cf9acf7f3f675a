/*
 * Checks how sprites are found by naming rules, how pictures from the web are downloaded and
 * cached, and how a loader hands sprites over. Each download appends its outcome to a shared list,
 * which the tests compare for both number and order. A local port plays the web server and a
 * temporary folder holds the data, so a transfer ends only once a test has served an answer.
 */
#include "ui/sprites/SpriteManager.h"

#include "core/enums/WeaponEnums.h"
#include "engine/platform/Files.h"
#include "engine/platform/Platform.h"
#include "engine/routines/Workers.h"
#include "rewards/model/Reward.h"
#include "support/EngineTest.h"
#include "support/LocalPort.h"
#include "ui/sprites/SpriteResourceLoader.h"

class SpriteManagerTest : public EngineTest {
protected:
    // This body runs after the member initialisers, so the SpriteManager below is built before the
    // data folder is set.
    SpriteManagerTest() { Platform::SetDataFolder(folder.path()); }

    std::string Png() const {
        Bitmap(3, 2, Colors::kWhite).SavePng(folder.path() / "picture.png");
        return Files::Read(folder.path() / "picture.png");
    }
    void Download(const std::string& url) {
        sprites->StartDownloadImage(url, [this](bool success) { results.push_back(success); });
    }
    // Answers with the body, waits for the workers and then runs frames, so that callbacks have
    // arrived when it returns.
    void Serve(std::string_view body) {
        port.Answer(fmt::format("HTTP/1.1 200 OK\r\nContent-Length: {}\r\n\r\n{}", body.size(), body));
        Workers::Settle();
        Engine::RunFrames(3);
    }

    TemporaryFolder folder;
    LocalPort port;
    std::vector<bool> results;
    Ref<SpriteManager> sprites = Build(R"(<Object><SpriteManager>
        <heroSpriteList sprites="random_hero" from="icons/items"/>
    </SpriteManager></Object>)")
                                     ->GetComponent<SpriteManager>();
};

TEST_F(SpriteManagerTest, NamingRulesLeadToTheKitsPictures) {
    Reward reward;
    reward.rewardType = RewardType::Gold;
    EXPECT_EQ(sprites->GetRewardSprite(reward), Sprite::Get("reward_Gold"));
    reward.rewardType = RewardType::Invalid;
    reward.tags = {"Item_001_Token"};
    EXPECT_EQ(sprites->GetRewardSprite(reward), Sprite::Get("reward_Item_001_Token"));
    EXPECT_EQ(sprites->GetWeaponEffectSprite(WeaponEffectType::Freeze, true), Sprite::Get("weapfx_Freeze_hero"));
    EXPECT_EQ(sprites->GetStoreItemBgSprite(ItemRarity::None), Sprite::Get("1Common-Background"));
    for (const ItemRarity rarity : EnumValues<ItemRarity>()) EXPECT_TRUE(sprites->GetRandomBackground(rarity));

    EXPECT_EQ(sprites->GetHeroItemSprite("gold"), Sprite::Get("gold"));
    // A name outside the list's family gets the list's own "random_hero" rather than a sprite that
    // merely shares the name.
    EXPECT_EQ(sprites->GetHeroItemSprite("panel"), Sprite::Get("random_hero")) << "it is of another family";
    EXPECT_EQ(sprites->GetWeaponSprite(""), nullptr);
}

TEST_F(SpriteManagerTest, OnlySafeWebAddressesHaveACacheName) {
    // The query goes first, so its slash and dot don't count. Then "%20" becomes a space and just
    // the last extension is dropped, which keeps ".v2".
    EXPECT_EQ(SpriteManager::GetFileNameFromURL("https://host/art/offer%2012.v2.png?a=/b.c#d"), "offer 12.v2");
    // Some fail only after processing: "...png" without its extension is "..", and "..%2Fsave.png"
    // decodes to a path with a slash.
    for (const char* url : {"", "http", "file:///etc/passwd", "https://host", "https:///a", "https://host/art/",
                            "https://host/...png", "https://host/..%2Fsave.png", "https://host/a%00.png"}) {
        EXPECT_EQ(SpriteManager::GetFileNameFromURL(url), "") << url;
        Download(url);
    }
    // Refusals are reported too, one per request, without any answer from the port.
    Engine::Step();
    EXPECT_THAT(results, testing::AllOf(testing::SizeIs(9), testing::Each(false)));
}

TEST_F(SpriteManagerTest, TwoRequestsShareOneTransferThatLaterRunsFindOnDisk) {
    Download(port.url + "/banner.png");
    Download(port.url + "/banner.png");
    Serve(Png());
    EXPECT_THAT(results, testing::ElementsAre(true, true));
    // A fresh manager finds the file by the name "banner" alone; host and extension differ from
    // those of the download.
    const Sprite* cached = Spawn<SpriteManager>()->GetLocalCachedImage("https://elsewhere/banner.jpg");
    ASSERT_TRUE(cached);
    EXPECT_EQ(cached->size(), Vec2(3, 2));
}

TEST_F(SpriteManagerTest, UndecodablePictureIsNeverServed) {
    const std::string url = port.url + "/banner.png";
    SpriteManager::SaveLocalImage("banner", "damaged");
    EXPECT_FALSE(sprites->IsCachedImageDownloaded(url));
    Download(url);
    // A reply that arrives whole but isn't a picture counts as a failure, and the same address can
    // be requested again.
    Serve("<html>");
    Download(url);
    Serve(Png());
    EXPECT_THAT(results, testing::ElementsAre(false, true));
    EXPECT_EQ(Files::Read(SpriteManager::LocalImagePath() / "banner"), Png());
}

TEST_F(SpriteManagerTest, LoaderKeepsItsFoldersApart) {
    Assets::Provide("art/Sprites/EventCards/test_card.svg", R"(<svg width="8" height="8"/>)");
    Sprite::LoadFile("art/Sprites/EventCards/test_card.svg");
    const Ref<SpriteResourceLoader> loader = Spawn<SpriteResourceLoader>();
    for (const auto type : {SpriteResourceLoader::Type::EventCard, SpriteResourceLoader::Type::Background})
        loader->LoadSpriteAsync("test_card", type, [&](auto&, const Sprite* sprite) { results.push_back(sprite); });
    // Although the sprite is already loaded, the callback waits for the next step. Two requests
    // then yield one call.
    EXPECT_TRUE(results.empty());
    Engine::Step();
    EXPECT_THAT(results, testing::ElementsAre(true));
}
