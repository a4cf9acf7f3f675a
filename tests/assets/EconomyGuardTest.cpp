#include "core/tables/CSVLoader.h"
#include "engine/base/Assets.h"
#include "engine/codec/Records.h"
#include "heroes/wallet/ItemIds.h"
#include "online/content/ContentRecords.h"
#include "rewards/chests/ChestsPayload.h"
#include "support/EngineTest.h"

namespace {

class EconomyGuard : public EngineTest {
protected:
    using Ids = OrderedSet<std::string>;

    static auto RowsOf(std::string_view table) {
        return CSVLoader::FromPlainText(Assets::Read(fmt::format("tables/{}.csv", table)));
    }

    static void AddColumns(Ids& ids, std::string_view table, std::initializer_list<const char*> columns) {
        for (const CSVData& row : RowsOf(table)) {
            for (const char* column : columns) ids.Add(std::string(row[column]));
        }
    }

    // The texts under these keys, however deep. What a task names is no prize and no price.
    static void AddFields(Ids& ids, const Value& value, const List<std::string>& keys) {
        if (value.IsArray()) {
            for (const Value& item : value.items()) AddFields(ids, item, keys);
        }
        if (!value.IsMap()) return;
        for (const auto& [key, field] : value.entries()) {
            if (field.IsString() && keys.Contains(key.ToString())) ids.Add(field.AsString());
            if (key.ToString() != "tasks") AddFields(ids, field, keys);
        }
    }

    static Value Document(std::string_view name) {
        return Json::Parse(Assets::Read(fmt::format("server/{}.json", name)));
    }

    static void AddPrizes(Ids& ids, std::initializer_list<const char*> documents) {
        for (const char* name : documents) AddFields(ids, Document(name), {"tag", "tag1", "reward_tag1", "item_tag1"});
    }

    static Ids Earned() {
        // The tournament's battle drops the first two, and a hero's surplus shards turn into the third.
        Ids ids{"Item_022_CruX1_Knuckle", "Item_023_CruX2_Gbullet", ItemIds::kDogTag};
        AddColumns(ids, "BreadcrumbsData", {"Reward_Tag1"});
        AddColumns(ids, "ToBNodesData", {"Reward_Tag1"});
        AddColumns(ids, "MiningMissionsData", {"Reward1", "Reward2"});
        AddColumns(ids, "PigeonAdRewardsData", {"Tag"});
        AddColumns(ids, "GuideData", {"_7DayRewardID", "_7DayRewardID_V2", "Cinema_RewardTag"});
        AddPrizes(ids, {"news", "tournament", "content/events", "content/guild_contests", "content/guild_donations",
                        "content/markets", "content/raid_rewards", "content/wheels"});
        AddFields(ids, Document("content/pigeons"), {"currency", "ad_currency"});
        return ids;
    }

    static Ids Spent() {
        // On rules, and on a run of the tournament.
        Ids ids{ItemIds::kNugget, ItemIds::kSilverNugget, ItemIds::kGoldNugget, ItemIds::kCruxTicket};
        AddColumns(ids, "WeaponsUpgradeData", {"Base_Scrap_Type", "Mat_Type1", "Mat_Type2", "Mat_Type3"});
        AddColumns(ids, "CruxUpgradesData", {"Currency"});
        AddFields(ids, Document("content/markets"), {"cost_currency"});
        AddFields(ids, Document("content/wheels"), {"pull_currency"});
        AddFields(ids, Document("content/summons"), {"currency1", "currency2"});
        return ids;
    }

    // As "Weapon 2Rare": what the summons with a free pull draw, with no further condition.
    static Ids DrawnForFree() {
        Ids freeChests, draws;
        for (const auto& summon : FromValue<List<GvOnline::SummonModel>>(Document("content/summons")["data"])) {
            if (summon.free_refresh_days > 0) freeChests.Add(summon.summon_1);
        }
        for (const ContentChest& chest : FromValue<List<ContentChest>>(Document("content/chests")["data"])) {
            if (!freeChests.Contains(chest.id)) continue;
            for (const ChestSlot& slot : chest.slots) {
                for (const ChestSlotItem& item : slot.content) {
                    if (item.weight > 0 && item.tags.count() == 1) draws.Add(item.type + " " + item.tags.At("tag1"));
                }
            }
        }
        return draws;
    }

    // A hero's shards, and gear, cost the same for each of their rarity.
    static std::string KindOf(const std::string& type, const std::string& tag) {
        static const OrderedMap<std::string, std::string> rarities = [] {
            OrderedMap<std::string, std::string> byId;
            for (const auto& [table, idColumn] : {std::pair("HeroesData", "ID"), std::pair("WeaponsData", "weaponId"),
                                                  std::pair("TrinketsData", "trinketID")}) {
                for (const CSVData& row : RowsOf(table)) byId[row[idColumn]] = row["rarity"];
            }
            return byId;
        }();
        const std::string* rarity = rarities.Find(tag);
        const std::string kind = rarity ? *rarity : tag;
        return type == "Hero" ? "Shard " + kind : kind;
    }

    // Sugarloaves for one of each kind, where it is cheapest. A market's own currency is worth the tokens that it buys.
    static OrderedMap<std::string, double> MarketPrices() {
        const auto markets = FromValue<List<GvOnline::MarketModel>>(Document("content/markets")["data"]);
        OrderedMap<std::string, double> currencies{{ItemIds::kSugarloaf, 1}}, prices{{ItemIds::kSugarloaf, 1}};
        const auto visitSlots = [&](const auto& visit) {
            for (const auto& market : markets) {
                for (const auto& slot : market.slots) {
                    if (slot.cost_value > 0) visit(slot, static_cast<double>(slot.cost_value) / slot.value);
                }
            }
        };
        visitSlots([&](const auto& slot, double price) {
            if (slot.tag1 == ItemIds::kToken && slot.cost_currency == ItemIds::kSugarloaf)
                currencies[ItemIds::kToken] = price;
        });
        visitSlots([&](const auto& slot, double price) {
            if (slot.tag1 == ItemIds::kToken) currencies.Add(slot.cost_currency, currencies[ItemIds::kToken] / price);
        });
        visitSlots([&](const auto& slot, double price) {
            if (!currencies.Contains(slot.cost_currency)) return;
            const double sugarloafs = price * currencies[slot.cost_currency];
            const std::string kind = KindOf(slot.reward_type, slot.tag1);
            prices[kind] = prices.Contains(kind) ? std::min(prices[kind], sugarloafs) : sugarloafs;
        });
        // What a chest is sure to hold costs no more than the chest.
        for (const ContentChest& chest : FromValue<List<ContentChest>>(Document("content/chests")["data"])) {
            if (!prices.Contains(chest.id)) continue;
            for (const ChestSlot& slot : chest.slots) {
                const ChestSlotItem& first = slot.content.front();
                const std::string kind = KindOf(first.type, first.tags.At("tag1"));
                const bool isSure = std::ranges::all_of(slot.content, [&](const ChestSlotItem& item) {
                    return KindOf(item.type, item.tags.At("tag1")) == kind && item.value >= first.value;
                });
                if (isSure && prices.Contains(kind))
                    prices[kind] = std::min(prices[kind], prices[chest.id] / first.value);
            }
        }
        return prices;
    }

    // What the money buys without the first purchase's bonus, at the rate of the dearest pack within it.
    static double SugarloafsFor(double money) {
        const Value store = Document("store");
        double rate = 0;
        for (const CSVData& pack : RowsOf("IAPData")) {
            const double price = store[pack["HC_ID"]]["price"].AsDouble();
            if (rate == 0 || price <= money) rate = std::stod(std::string(pack["Amount"])) / price;
        }
        return money * rate;
    }
};

}  // namespace

// The wallet also knows items that no content gives or asks for.
TEST_F(EconomyGuard, WhatIsGivenCanBeSpentAndWhatIsAskedForCanBeEarned) {
    const Ids earned = Earned(), spent = Spent();
    Ids sold;
    AddPrizes(sold, {"content/bundles", "content/chests"});
    AddColumns(sold, "GuideData", {"BattlePass_RTag"});
    for (const std::string_view item : ItemIds::kFixed) {
        const std::string id(item);
        EXPECT_TRUE(spent.Contains(id) || !(earned.Contains(id) || sold.Contains(id))) << id << " has no use";
        EXPECT_TRUE(earned.Contains(id) || !spent.Contains(id)) << id << " has no free source";
    }
}

TEST_F(EconomyGuard, EveryHeroWeaponAndTrinketComesForFree) {
    const Ids earned = Earned(), drawn = DrawnForFree();
    for (const auto& [type, table, idColumn] :
         {std::tuple("Hero", "HeroesData", "ID"), std::tuple("Weapon", "WeaponsData", "weaponId"),
          std::tuple("Trinket", "TrinketsData", "trinketID")}) {
        for (const CSVData& row : RowsOf(table)) {
            const bool drops = row["CanDrop"] == "TRUE" && drawn.Contains(fmt::format("{} {}", type, row["rarity"]));
            EXPECT_TRUE(drops || earned.Contains(std::string(row[idColumn]))) << row[idColumn];
        }
    }
}

TEST_F(EconomyGuard, OnlyWhatTheRaidsSellWearsTheirRibbon) {
    Ids sold;
    for (const auto& market : FromValue<List<GvOnline::MarketModel>>(Document("content/markets")["data"])) {
        if (market.type != "Raid") continue;
        for (const auto& slot : market.slots) sold.Add(slot.tag1);
    }
    for (const auto& [table, idColumn] : {std::pair("HeroesData", "ID"), std::pair("WeaponsData", "weaponId"),
                                          std::pair("TrinketsData", "trinketID")}) {
        for (const CSVData& row : RowsOf(table)) {
            const std::string id(row[idColumn]);
            EXPECT_TRUE(row["Ribbon"] != "Raid" || sold.Contains(id)) << id;
        }
    }
}

TEST_F(EconomyGuard, AnOfferIsWorthAsMuchMoreThanItsPriceAsItClaims) {
    const auto prices = MarketPrices();
    const Value store = Document("store");
    const auto expectClaim = [&](const auto& offer, double sugarloafs) {
        const double paid = SugarloafsFor(store[offer.iap_id]["price"].AsDouble());
        const double extraPercent = (sugarloafs / paid - 1) * 100;
        EXPECT_GE(extraPercent, offer.pretty_extra_value - 0.5) << offer.id;
        EXPECT_LE(extraPercent, offer.pretty_extra_value + 20) << offer.id;
    };
    for (const auto& bundle : FromValue<List<GvOnline::Bundle>>(Document("content/bundles")["data"])) {
        double worth = 0;
        for (const auto& item : bundle.content) worth += prices.At(KindOf(item.item_type, item.item_tag1)) * item.value;
        expectClaim(bundle, worth);
    }
    OrderedMap<std::string, double> chests;
    for (const ContentChest& chest : FromValue<List<ContentChest>>(Document("content/chests")["data"])) {
        for (const ChestSlot& slot : chest.slots) {
            const ChestSlotItem& item = slot.content.front();
            chests[chest.id] += prices.ValueOr(KindOf(item.type, item.tags.At("tag1"))) * item.value;
        }
    }
    for (const auto& deal : FromValue<List<GvOnline::DealOnlineModel>>(Document("content/deals")["data"]))
        expectClaim(deal, chests.At(deal.id));
}
