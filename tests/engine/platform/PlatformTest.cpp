#include <gmock/gmock.h>

#include "engine/platform/Files.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Settings.h"

class PlatformTest : public testing::Test {
protected:
    PlatformTest() { Platform::SetDataFolder(folder); }

    const TemporaryFolder temporary;
    const Files::Path folder = temporary.path();
};

TEST_F(PlatformTest, WritingReplacesAFilePrivatelyAndLeavesNoDraft) {
    const Files::Path path = folder / "saves/slot";
    EXPECT_FALSE(Files::ReadIfExists(path));
    Files::Write(path, "the older and longer content");
    Files::Write(path, "new");
    EXPECT_EQ(Files::Read(path), "new");
    using enum std::filesystem::perms;
    EXPECT_EQ(status(path).permissions(), owner_read | owner_write);

    EXPECT_THROW(Files::Write(folder / "saves", "over a folder"), FileError);
    EXPECT_THROW(Files::ReadIfExists(folder / "saves"), FileError);
    EXPECT_THAT(Files::InFolder(folder), testing::IsEmpty());
    EXPECT_THAT(Files::InFolder(folder / "saves"), testing::ElementsAre(path));
}

TEST_F(PlatformTest, AFolderIsLockedOnceAtATime) {
    {
        const FolderLock first(folder);
        EXPECT_THROW(FolderLock{folder}, GameError);
    }
    EXPECT_NO_THROW(FolderLock{folder});
}

TEST_F(PlatformTest, PreferencesLastAndADamagedFileIsKept) {
    Preferences::SetInt("launches", 3);
    Preferences::SetString("name", "Ada");

    Files::Write(folder / "other/preferences.json", "{\"launches\":");
    Platform::SetDataFolder(folder / "other");
    EXPECT_EQ(Preferences::GetInt("launches", -1), -1);
    EXPECT_EQ(Errors::Take().size(), 1u);
    EXPECT_EQ(Files::Read(folder / "other/preferences.json.damaged"), "{\"launches\":");

    Platform::SetDataFolder(folder);
    EXPECT_EQ(Preferences::GetInt("launches"), 3);
    EXPECT_EQ(Preferences::GetInt("name", -1), -1);
}

TEST_F(PlatformTest, SettingsComeFromTheCommandLineThenTheEnvironmentThenTheFile) {
    Files::Write(folder / "settings.ini", "\xEF\xBB\xBFtest_key = from=file\n# mine\n");
    EXPECT_EQ(Settings::Get("other_key", "default"), "default");
    EXPECT_EQ(Settings::Get("test_key", "default"), "from=file");
    setenv("GRAVEWILD_TEST_KEY", "environment", 1);
    EXPECT_EQ(Settings::Get("test_key"), "environment");
    Settings::SetFromArgument("test_key=argument");
    EXPECT_EQ(Settings::Get("test_key"), "argument");
    unsetenv("GRAVEWILD_TEST_KEY");

    Files::Write(folder / "settings.ini", "\nnonsense");
    Settings::Reset();
    EXPECT_THAT([] { Settings::Get("test_key"); },
                testing::ThrowsMessage<DataError>(testing::HasSubstr("settings.ini:2")));
}

TEST_F(PlatformTest, OnlyWebAddressesAreOpened) {
    List<std::string> opened;
    Platform::InterceptUrls([&](const std::string& url) { opened.push_back(url); });
    for (const char* url : {"file:///etc/passwd", "--help", "https://a.example/\n", "https://a.example/"})
        Platform::OpenUrl(url);
    Platform::InterceptUrls({});
    EXPECT_THAT(opened, testing::ElementsAre("https://a.example/"));
}
