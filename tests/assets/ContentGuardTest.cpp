#include <filesystem>

#include "ContentAudit.h"
#include "core/tables/CSVLoader.h"
#include "engine/base/Strings.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Scenes.h"
#include "support/GameTest.h"

namespace {

class ContentGuard : public GameTest {
protected:
    // "tables/HeroesData.csv" is "HeroesData".
    static List<std::string> NamesIn(const std::string& folder, std::string_view extension) {
        List<std::string> names;
        for (const std::string& path : Assets::Find(folder, extension))
            names.push_back(path.substr(folder.size() + 1, path.size() - folder.size() - 1 - extension.size()));
        return names;
    }

    // Those of three letters or more, outside tags and placeholders.
    static List<std::string> LatinWordsOf(std::string_view text) {
        List<std::string> words{""};
        bool isMarkup = false;
        for (const char c : Strings::Replace(text, "\\n", " ")) {
            if (Strings::Contains("<>{}", {&c, 1})) isMarkup = c == '<' || c == '{';
            if (!isMarkup && std::isalpha(static_cast<unsigned char>(c))) {
                words.back() += c;
            } else if (!words.back().empty()) {
                words.emplace_back();
            }
        }
        words.RemoveIf([](const std::string& word) { return word.size() < 3; });
        return words;
    }

    // A template that another one inserts may need what lies around it, and is checked there.
    static List<std::string> WholeTemplates() {
        std::string users;
        for (const char* folder : {"templates", "scenes"}) {
            for (const std::string& path : Assets::Find(folder, ".xml")) users += Assets::Read(path);
        }
        List<std::string> names = NamesIn("templates", ".xml");
        names.RemoveIf([&](const std::string& name) {
            return name == "styles" || Strings::Contains(users, fmt::format("<Use template=\"{}\"", name));
        });
        return names;
    }
};

}  // namespace

// What cannot be loaded is reported to the engine, which fails the test as well.
TEST_F(ContentGuard, NoReferenceLeadsNowhere) {
    Launch();
    ContentAudit audit;
    for (const Sprite* sprite : Sprite::All()) {
        if (!sprite->path().starts_with("tests/")) Errors::Guard(sprite->name(), [&] { sprite->Rasterise(0.01f); });
    }
    for (const std::string& name : NamesIn("tables", ".csv"))
        audit.CheckTable(name, Assets::Read("tables/" + name + ".csv"));
    for (const std::string& name : WholeTemplates()) {
        Errors::Guard(name, [&] { audit.CheckObject(*Templates::Load(name)); });
    }
    for (const std::string& name : NamesIn("scenes", ".xml")) {
        if (name.starts_with("Backgrounds/") && !Scenes::IsLoaded(name)) Scenes::LoadNow(name, SceneMode::Additive);
    }
    for (GameObject* root : Scenes::Roots()) audit.CheckObject(*root);
    for (const std::string& path : Assets::Find("server", ".json")) audit.CheckSource(path, Assets::Read(path));
    const std::filesystem::path sources = Assets::root().parent_path() / "src";
    for (const auto& file : std::filesystem::recursive_directory_iterator(sources)) {
        if (file.is_regular_file())
            audit.CheckSource(file.path().lexically_relative(sources), Files::Read(file.path()));
    }
    audit.CheckBuiltNames();
    audit.CheckOptionalFields();
    EXPECT_TRUE(audit.faults().empty()) << Strings::Join(audit.faults(), "\n");
}

TEST_F(ContentGuard, EachKindOfFaultIsNoticed) {
    Launch();
    ContentAudit audit;
    audit.CheckTable("MissionCurvesData", "Mission_ID,Diff_C\nMiss_Nowhere,Diff_Flat\nMiss_PvE_FTUE,Gold_1\n");
    audit.CheckSource("Code.cpp", R"(Show("String_ok", "String_lost", "String_" + id, "Item_999_Pie");
                                     PlaySound("hush"); Sprite::Get("blank"); GetBone("gill");)");
    Assets::Provide("templates/Faulty.xml", R"(
        <Template><Use template="Heroes/Houston">
          <HeroAnimations win="anim_walk7"/><HeroEvents fire="ATTACK"/>
          <Object name="Sign"><LocalizedText textId="Lost"/><CurrencyToast/></Object>
        </Use></Template>)");
    audit.CheckObject(*Templates::Load("Faulty"));

    const List<std::string> expected{"no mission \"Miss_Nowhere\"",
                                     "no curve \"Diff_Flat\"",
                                     "no text \"String_lost\"",
                                     "no item \"Item_999_Pie\"",
                                     "no sound \"hush\"",
                                     "no picture \"blank\"",
                                     "no bone \"gill\"",
                                     "no animation \"anim_walk7\"",
                                     "no animation event \"ATTACK\"",
                                     "no text \"Lost\"",
                                     "CurrencyToast.text: unset",
                                     "CurrencyToast.icon: unset",
                                     "CurrencyToast.movingPart: unset"};
    for (const std::string& fault : expected) EXPECT_THAT(audit.faults(), testing::Contains(testing::HasSubstr(fault)));
    EXPECT_EQ(audit.faults().count(), expected.count()) << Strings::Join(audit.faults(), "\n");
}

TEST_F(ContentGuard, RussianTextsHoldNoEnglish) {
    const List<std::string> names{"Gravewild", "Coffee", "Facebook", "Apple", "SIM", "VIP", "III", "gdata"};
    for (const std::string& path : Assets::Find("locale", ".csv")) {
        for (const CSVData& row : CSVLoader::FromPlainText(Assets::Read(path))) {
            if (row["key"].ends_with("_pattern")) continue;
            for (const std::string& word : LatinWordsOf(row["ru_RU"]))
                EXPECT_TRUE(names.Contains(word)) << row["key"] << ": " << word;
        }
    }
}
