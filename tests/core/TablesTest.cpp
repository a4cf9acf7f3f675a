/*
 * Tests the way of table data from CSV text to typed rows, and from a sheet through the baker to
 * its compact form and back. Substitute feeds text to a typed table as though it were the shipped
 * file, while Assets::Provide places raw files for the loaders to find. Baker and writer tests
 * work in a temporary folder and read back what was written. Many expectations pin down which
 * rows, cells and columns are dropped, and where a fault is reported.
 */
#include "core/tables/Tables.h"

#include "core/tables/CSVBaker.h"
#include "core/tables/CSVWriter.h"
#include "core/tables/IdentifierDictionary.h"
#include "engine/platform/Files.h"
#include "support/EngineTest.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

class TablesTest : public EngineTest {
protected:
    // Runs the loading routine to its end within two frames. The callback writes to a local by
    // reference, so it must have run before the return; if it hasn't, value() throws. A sheet that
    // loads empty still fills the optional, so the two outcomes stay distinct.
    static CSVSheet LoadSheet(std::string path) {
        std::optional<CSVSheet> loaded;
        Spawn<Host>()->StartRoutine(CSVLoader::LoadMultipleAsync(path, [&](const CSVSheet& rows) { loaded = rows; }));
        Engine::RunFrames(2);
        return loaded.value();
    }

    // Has no behaviour of its own; a routine needs a component to run on.
    struct Host : Component {};
};

TEST_F(TablesTest, EveryShippedTableLoads) {
    Tables::LoadAll();
    EXPECT_EQ(TutorialStateData::Get().list.count(), 11);
}

TEST_F(TablesTest, RowsAreTypedAndASubstituteLastsUntilTheReset) {
    // Two of the rows survive. The second has no ID, B refuses its import and the blank line holds
    // nothing, but C is kept although its Import cell is missing, and its other fields take their
    // defaults. Line endings are mixed on purpose.
    HeroesData::Substitute(
        "ID,Import,class,*note,baseDamage,tags\r\n"
        "A,Yes,Tank,x,2.5,\"one, two\"\r\n"
        ",Yes,Tank\n"
        "B,false,DPS\n"
        "\n"
        "C\n");
    const auto& heroes = HeroesData::Get().list;
    ASSERT_EQ(heroes.count(), 2);
    EXPECT_EQ(std::tie(heroes[0].heroClass, heroes[0].baseDamage, heroes[0].tags),
              std::tuple(HeroClass::Tank, 2.5f, "one, two"));
    EXPECT_EQ(std::tie(heroes[1].ID, heroes[1].baseDamage), std::tuple("C", 0.f));
    // The list is fetched anew after the reset, because the reference above belongs to the
    // substituted rows.
    Engine::Reset();
    EXPECT_THAT(HeroesData::Get().list[0].ID, testing::StartsWith("H_"));
}

TEST_F(TablesTest, GroupsKeepSheetOrderAndColumnsEndOnTheirOwn) {
    // B's rows aren't adjacent, yet they form one group, placed where B first appears.
    BreadcrumbsData::Substitute("Mission_ID,Stage\nB,1\nA,2\nB,3");
    const auto& groups = BreadcrumbsData::Get().list;
    ASSERT_EQ(groups.count(), 2);
    EXPECT_EQ(groups[0].Mission_ID, "B");
    EXPECT_EQ(groups[0].list[1].Stage, 3);
    EXPECT_EQ(groups[1].list.count(), 1);

    // Here each column is a list of its own. NULL ends HeroRarity after one entry while Cost runs
    // on to the third row, and an empty cell before the end is kept as an empty text. 5000000000
    // needs more than 32 bits.
    GuideData::Substitute("HeroRarity,Cost,_7DayRewardID\n1Common,5000000000,\nNULL,2,x\n,3,NULL\n");
    EXPECT_THAT(GuideData::Get().HeroRarity, ElementsAre("1Common"));
    EXPECT_THAT(GuideData::Get().Cost, ElementsAre(5000000000, 2, 3));
    EXPECT_THAT(GuideData::Get()._7DayRewardID, ElementsAre("", "x"));
}

TEST_F(TablesTest, FaultsNameFileLineAndColumn) {
    const std::pair<std::string, std::string> cases[] = {{"Key,Value\n\"a\nb\",1\nc,many", "4: column \"Value\""},
                                                         {"Key,Worth", "1: column \"Worth\": it is unknown"},
                                                         {"Key,Value\na,1,2", "2: 3 cells under 2 headers"},
                                                         {"Key,Value\n\"a,1\nb,2", "2: a quote is never closed"},
                                                         {"Key,Value\na,1\na,2", "3: the key \"a\" is repeated"},
                                                         {"", "1: the header is missing"}};
    for (const auto& fault : cases) {
        EXPECT_THAT([&] { GameVariablesData::Substitute(fault.first); },
                    ThrowsMessage<DataError>(HasSubstr("assets/tables/GameVariablesData.csv:" + fault.second)));
    }
    Assets::Provide("tables/Short.csv", "Key\n");
    VariableEntry row;
    EXPECT_THAT([&] { TableReader::FromAssets("Short").ReadRows({FieldOf(row)}, [] {}); },
                ThrowsMessage<DataError>(HasSubstr("\"Value\": it is missing")));
}

TEST_F(TablesTest, PlainSheetsKeepWhatIsQuoted) {
    // Commas and line breaks inside quotes belong to the cell. Quote marks are trimmed from both
    // ends, but the doubled pair in the middle stays doubled. The last row is dropped for its
    // empty first cell.
    const CSVSheet rows = CSVLoader::FromPlainText("a,b,c\r\n\"x,\ny\",\"\"\"q\"\"r\"\"\"\n,skipped\n");
    ASSERT_EQ(rows.count(), 1);
    EXPECT_EQ(rows[0]["a"], "x,\ny");
    EXPECT_EQ(rows[0]["b"], "q\"\"r");
    EXPECT_EQ(rows[0].GetData("c"), std::nullopt);
    EXPECT_TRUE(CSVLoader::FromPlainText("a,b").empty());
}

TEST_F(TablesTest, ABakedSheetLoadsInPlaceOfThePlainOne) {
    const TemporaryFolder folder;
    CSVBaker(folder.path())
        .ParseWebRequestResponse({"Data/Baked", "id,*note,v\n1,x,7\n2,y,7\n3,y,7\n4,,\n5,,7\nNULL\n6,,1"});
    const std::string compact = Files::Read(folder.path() / "Resources/Data/BakedBinary.bytes");
    // The starred column is left out, and ≈ stands for the same value as in the row above. Row 5
    // writes its 7 in full because row 4 is empty there. NULL ends the sheet, so row 6 is missing.
    EXPECT_EQ(compact, "id║v█1║7║█2║≈║█3║≈║█4║║█5║7║█");
    EXPECT_THAT(Files::Read(folder.path() / "Editor Default Resources/Data/Baked.txt"),
                HasSubstr("id: 4\n\tv:NULL\n" + std::string(68, '-') + "\n"));

    // With no asset in place the load yields an empty sheet and leaves nothing cached, which lets
    // the same name load properly further down.
    EXPECT_TRUE(LoadSheet("Data/Baked").empty());
    EXPECT_EQ(CSVLoader::GetCsvSheet("Data/Baked"), nullptr);
    Assets::Provide("tables/BakedData.csv", "id\nplain");
    Assets::Provide("tables/BakedDataBinary.bytes", compact);
    // The third row was stored as ≈ after another ≈, so this 7 has been carried down from row 1.
    // It also shows that the baked file won over the plain one.
    EXPECT_EQ(LoadSheet("Data/Baked")[2]["v"], "7");
    EXPECT_EQ(CSVLoader::GetCsvSheet("Data/Baked")->count(), 5);
}

TEST_F(TablesTest, HeroesAreMergedWithTheirSkills) {
    const TemporaryFolder folder;
    CSVBaker baker(folder.path());
    // Both sheets must go through the same baker, since the merged file combines them. Hero B is
    // dropped by its Import cell, and its skill row goes with it.
    baker.ParseWebRequestResponse({"Data/Heroes", "ID,Import,stars\nA,Yes,1\nB,No,1"});
    baker.ParseWebRequestResponse({"Data/SkillTree", "hero_id,skill_index,value_initial\nA,3,5\nB,3,6\nA,x,5"});
    const CSVSheet merged = CSVLoader::FromString(Files::Read(folder.path() / "Resources/Data/Heroes2Binary.bytes"));
    ASSERT_EQ(merged.count(), 1);
    // These are texts, so + joins 1, 5 and 5. The skill index x isn't a number and ends up as
    // index 0.
    EXPECT_EQ(merged[0]["stars"] + merged[0]["3_v1"] + merged[0]["0_v1"], "155");

    EXPECT_EQ(LoadSheet("Data/Heroes2").count(), HeroesData::Get().list.count());
}

TEST_F(TablesTest, KeyValueAndLocalisationSheets) {
    const TemporaryFolder folder;
    // A repeated key keeps its last value, and the blank line is skipped.
    CSVBaker(folder.path()).ParseKeyValuePair({"Pairs", "a,1\n\nb,\"2\"\na,3"});
    EXPECT_EQ(CSVLoader::LoadKVPFromBinary(Files::Read(folder.path() / "Resources/PairsBinary.bytes")),
              (CSVLoader::KeyValuePairs{{"a", "3"}, {"b", "2"}}));
    Assets::Provide("tables/WordsData.csv", "key,en,ru\nhi,a\\nb,c\n");
    EXPECT_EQ(CSVLoader::LoadLocalizationFile("Data/Words").At("en").At("hi"), "a\nb");

    IdentifierDictionary ids({"a"});
    // Registering "a" again takes no new index, so "b" gets 1.
    for (const char* id : {"a", "b"}) ids.Register(id);
    EXPECT_EQ(ids.FromString("b"), 1);
    EXPECT_THROW(ids.FromString("c"), GameError);
}

TEST_F(TablesTest, TheWriterPutsCellsUnderTheirHeaders) {
    const TemporaryFolder folder;
    CSVWriter writer(folder.path() / "out.csv");
    // The second "a" adds no column. In the row below, b has no value and becomes an empty cell,
    // while d has no header and is dropped.
    for (const char* header : {"a", "b", "a", "c"}) writer.WriteField(header);
    writer.FinishLine();
    writer.WriteLineWithDictionary({{"c", "3"}, {"a", "1"}, {"d", "4"}});
    writer.Flush();
    EXPECT_EQ(Files::Read(folder.path() / "out.csv"), "a,b,c\r\n1,,3\r\n");
}
