#include "core/locale/Locale.h"

#include "LocaleSheet.h"
#include "core/events/GlobalCallbacks.h"
#include "core/locale/LocaleTable.h"
#include "core/locale/LocalizedText.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "core/numbers/GVNumber.h"
#include "engine/platform/Device.h"
#include "engine/text/Label.h"
#include "engine/text/WorldLabel.h"
#include "engine/time/TimeSpan.h"
#include "support/EngineTest.h"

using namespace std::string_literals;

class LocaleTest : public EngineTest {
protected:
    ~LocaleTest() override { Device::current() = device; }

    static void UseSheet(std::string_view csv) {
        LocaleSheet sheet;
        sheet.Add("test.csv", csv);
        ASSERT_THAT(sheet.errors(), testing::IsEmpty());
        Assets::Provide("Locale/Locale", sheet.ToResource());
    }

private:
    Device device = Device::current();
};

TEST_F(LocaleTest, TextsTravelFromTheSheetToLookups) {
    const std::string longText(300, 'x');
    UseSheet("key,en_US,ru_RU\r\nwave,\"Wave {0}, \"\"go\"\"\",Волна {0}\r\n\nlines,a\\nb,\"в\nг\"\nlong,-," +
             longText);
    EXPECT_EQ(Locale::GetString("wave"), "wave");
    EXPECT_TRUE(Locale::missingKeys().empty());

    Locale::SetLocale("en_US");
    EXPECT_EQ(Locale::GetString("wave", 3), "Wave 3, \"go\"");
    EXPECT_EQ(Locale::GetString("wave"), "Wave {0}, \"go\"");
    EXPECT_EQ(Locale::GetString("lines"), "a\nb");
    EXPECT_EQ(Locale::GetString(""), "");
    EXPECT_FALSE(Locale::StringExists("asked"));
    EXPECT_EQ(Locale::GetString("unknown"), "unknown");
    EXPECT_THAT(Locale::missingKeys().items(), testing::ElementsAre("unknown"));

    Locale::SetLocale("ru_RU");
    EXPECT_EQ(Locale::GetString("lines"), "в\nг");
    EXPECT_EQ(Locale::GetString("long"), longText);
    EXPECT_EQ(Locale::Get2LetterISOCodeForCurrentLocale(), "RU");
}

TEST_F(LocaleTest, SheetFaultsNameTheirFileAndLine) {
    LocaleSheet sheet;
    sheet.Add("a.csv", "key,en_US,ru_RU\none,\"1\n1\",1\ntwo,2,\nthree,{0} {1:N0},{0}\nfour,a,b,c\nfive,\"a\"b,c\n");
    sheet.Add("b.csv", "key,en_US,ru_RU\none,1,1\nsix,\"open,6\n");
    sheet.Add("c.csv", "key,ru_RU,en_US\n");
    EXPECT_THAT(sheet.errors(),
                testing::ElementsAre("a.csv:4: two has no ru_RU text",
                                     "a.csv:5: three has other placeholders in ru_RU than in en_US",
                                     "a.csv:6: four has too many cells: quote a text with commas",
                                     "a.csv:7: a cell goes on after its closing quote",
                                     "b.csv:2: one is already at a.csv:2", "b.csv:3: a quote is never closed",
                                     "c.csv:1: the languages differ from those of the other sheets"));
}

TEST_F(LocaleTest, ResourceFallsBackByColumnAndRefusesDamage) {
    const std::string resource = "\0\0\2\0\3\0\5fr_FR\5en_US\1x\0\3one\1x\2un\3two\1y\3oui\0"s;
    EXPECT_EQ(*LocaleTable::Read(resource, "fr_FR").Find("x"), "one");
    EXPECT_EQ(*LocaleTable::Read(resource, "en_US").Find("y"), "");
    EXPECT_EQ(*LocaleTable::Read(resource, "ja_JP").Find("y"), "oui");
    for (size_t size = 0; size < resource.size(); ++size)
        EXPECT_THROW(LocaleTable::Read(resource.substr(0, size), "en_US"), GameError) << size;
}

TEST_F(LocaleTest, NextLanguageSkipsASeparatorAndWraps) {
    UseSheet("key,en_US,Separator,ru_RU\n");
    List<std::string> announced;
    GlobalCallbacks::OnLanguageChanged.Register(Spawn<Label>().get(),
                                                [&](const std::string& code) { announced.push_back(code); });
    for (int step = 0; step < 3; ++step) Locale::SetNextLocale();
    Locale::SetLocale("en_US");
    EXPECT_THAT(announced, testing::ElementsAre("en_US", "ru_RU", "en_US"));
}

TEST_F(LocaleTest, ALanguageThatTheGameLacksIsEnglishAndTheNextOneIsNew) {
    Locale::SetLocale("de_DE");
    EXPECT_EQ(Locale::GetCurrentLocale(), "en_US");
    Locale::SetNextLocale();
    EXPECT_EQ(Locale::GetCurrentLocale(), "ru_RU");
}

TEST_F(LocaleTest, DetectsTheDeviceLanguage) {
    const std::array<const char*, 3> cases[] = {
        {"pt", "PT", "pt_BR"}, {"zh", "TW", "zh_TW"}, {"zh", "HK", "zh_CN"}, {"nl", "NL", "en_US"}};
    for (const auto& [language, country, code] : cases) {
        Device::current() = {.language = language, .country = country};
        EXPECT_EQ(Locale::DetectLocale(), code);
    }
}

TEST_F(LocaleTest, BoundLabelFollowsTheLanguageUntilDisabled) {
    Build(
        R"(<Object><LanguageSwapManager normalTileFont="TITLE_FONT" russianTitleFont="RUSSIAN_TITLE_FONT"/></Object>)");
    Locale::SetLocale("en_US");
    const Ref<Label> label =
        Build(R"(<Rect><Label font="TITLE_FONT"/><LocalizedText textId="String_cancel"/><FontSwapper/></Rect>)")
            ->GetComponent<Label>();
    EXPECT_EQ(label->text(), "CANCEL");
    Locale::SetLocale("ru_RU");
    EXPECT_EQ(label->text(), "ОТМЕНА");
    EXPECT_EQ(label->font()->name(), "RUSSIAN_TITLE_FONT");

    label->GetComponent<LocalizedText>()->SetEnabled(false);
    Locale::SetLocale("en_US");
    EXPECT_EQ(label->text(), "ОТМЕНА");
    EXPECT_EQ(label->font()->name(), "TITLE_FONT");
}

TEST_F(LocaleTest, AWorldLabelInTheGameFontFollowsTheLanguage) {
    Build(R"(<Object><LanguageSwapManager normalGameFont="Game_Font" russianGameFont="Russian_Game_Font"/></Object>)");
    Locale::SetLocale("ru_RU");
    const auto label =
        Build(R"(<Object><WorldLabel font="Game_Font"/><ObjectFontSwapper/></Object>)")->GetComponent<WorldLabel>();
    EXPECT_EQ(label->font()->name(), "Russian_Game_Font");
    Locale::SetLocale("en_US");
    EXPECT_EQ(label->font()->name(), "Game_Font");
}

TEST_F(LocaleTest, NumbersAreWrittenShort) {
    Label& label = *Build("<Rect><Label/></Rect>")->GetComponent<Label>();
    const std::pair<GVNumber, const char*> cases[] = {{0, "0.00"},
                                                      {5, "5.00"},
                                                      {123.45, "123.5"},
                                                      {1.995, "2"},
                                                      {1.195, "1.2"},
                                                      {-2.5, "-2.50"},
                                                      {{1.5, 1}, "1.50K"},
                                                      {{999.96, 1}, "1000.0K"},
                                                      {{2, 5}, "2.00AA"},
                                                      {{250, 30}, "250.0ZZ"},
                                                      {{1.5, 31}, "1.50AAA"},
                                                      {{1.5, 57}, "1.50A4"}};
    for (const auto& [number, text] : cases) {
        MetagameTMPExtensions::SetGVNumber(label, number);
        EXPECT_EQ(label.text(), text);
    }
    MetagameTMPExtensions::SetGVNumber(label, 4.5, true);
    EXPECT_EQ(label.text(), "5");
    MetagameTMPExtensions::SetInt(label, 12'345'678'901);
    EXPECT_EQ(label.text(), "12345678901");
    MetagameTMPExtensions::SetTimeShort(label, TimeSpan::FromSeconds(26 * 3600 + 184), true);
    EXPECT_EQ(label.text(), "2:3:4");
}
