#include <gmock/gmock.h>

#include "engine/base/Assets.h"
#include "engine/base/Random.h"
#include "engine/base/Xml.h"

namespace {

ENUM(Flavour, Plain, Salty = 5, Sweet);

struct Snack {
    FIELDS(flavour, weight_, Keyed("Best.Before", days))

    Flavour flavour = Flavour::Plain;
    float weight_ = 1;
    List<int> days;
};

struct Picnic : Snack {
    DERIVED_FIELDS(Snack, place, snacks, cloth)

    Vec3 place;
    OrderedMap<std::string, Snack> snacks;
    std::optional<Color> cloth;
};

TEST(Math, ConversionsRoundHalfToEvenAndSaturate) {
    EXPECT_EQ(Math::RoundToInt(2.5), 2);
    EXPECT_EQ(Math::RoundToInt(3.5), 4);
    EXPECT_EQ(Math::TruncateToInt(-1e30), INT32_MIN);
    EXPECT_EQ(Math::TruncateToLong(9223372036854775808.0), INT64_MAX);
    EXPECT_EQ(Math::TruncateToLong(NAN), 0);
    EXPECT_LT(glm::distance(Math::EulerAngles(Math::Euler({20, 130, 275})), Vec3(20, 130, 275)), 0.01f);
}

TEST(Containers, KeepInsertionOrderAndThrowOnMisses) {
    OrderedMap<std::string, int> original{{"z", 1}, {"a", 2}, {"m", 3}};
    auto copy = original;
    original.clear();
    copy.Remove("z");
    copy["z"] = 4;
    EXPECT_THAT(copy.Keys(), testing::ElementsAre("a", "m", "z"));
    EXPECT_THROW(copy.At("q"), GameError);
    EXPECT_THROW(copy.Values()[3], GameError);
    EXPECT_THROW(List<int>().back(), GameError);
}

TEST(Random, ARestoredStateRepeatsItsDraws) {
    const Random::State saved = Random::state();
    const int first = Random::Range(INT32_MIN, INT32_MAX);
    Random::state() = saved;
    EXPECT_EQ(Random::Range(INT32_MIN, INT32_MAX), first);
    OrderedSet<int> seen;
    for (int i = 0; i < 200; ++i) seen.Add(Random::Range(-1, 2));
    EXPECT_THAT(seen.items(), testing::UnorderedElementsAre(-1, 0, 1));
}

TEST(Xml, FillsNestedFields) {
    Picnic picnic;
    ReadXml(XmlElement::Parse(R"(<Picnic flavour="Sweet" place="1 2" cloth="#f00">
        <snacks><item key="nuts" weight="2.5" Best.Before="3, 4"/></snacks></Picnic>)",
                              "picnic.xml"),
            picnic);
    EXPECT_EQ(static_cast<int>(picnic.flavour), 6);
    EXPECT_EQ(picnic.place, Vec3(1, 2, 0));
    EXPECT_EQ(picnic.cloth, Colors::kRed);
    EXPECT_EQ(picnic.snacks.At("nuts").weight_, 2.5f);
    EXPECT_THAT(picnic.snacks.At("nuts").days, testing::ElementsAre(3, 4));
}

TEST(Xml, FaultsNameFileAndLine) {
    for (const char* text : {"\n<Snack wieght='1'/>", "\n<Snack flavour='Sour'/>", "<Snack>\n</Snak>"}) {
        Snack snack;
        EXPECT_THAT([&] { ReadXml(XmlElement::Parse(text, "snack.xml"), snack); },
                    testing::ThrowsMessage<DataError>(testing::StartsWith("snack.xml:2:")));
    }
}

TEST(Assets, PathsCannotLeaveTheFolder) {
    EXPECT_FALSE(Assets::Exists("../CMakeLists.txt"));
    EXPECT_FALSE(Assets::Exists("/etc/passwd"));
}

}  // namespace
