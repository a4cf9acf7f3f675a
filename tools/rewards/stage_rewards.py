#!/usr/bin/env python3
"""Writes assets/tables/BreadcrumbsData.csv. Run it after changing the missions, heroes, weapons or trinkets.

The story hands out all gear but one weapon by name, from common to epic, and unlocks most of its cast. Hard
cities pay more, and shards of the story's cast in turn. Nothing here is a chest, since those need the server.
"""
import csv
import itertools
import sys
from pathlib import Path

sys.dont_write_bytecode = True
sys.path += [str(Path(__file__).resolve().parents[1] / folder) for folder in ("heroes", "missions", "perks")]

from hero import STORY_CAST, roster
from places import require_cities

TABLES = Path(__file__).resolve().parents[2] / "assets" / "tables"

# Whose shards the late cities without a recruit pay instead. These four grow into a squad that can end the story.
VETERANS = {"131_Kansas": "Catalina", "17_TwinCities": "Princeton", "19_SiouxFalls": "Harvard",
            "21_ColoradoS": "Catalina", "22_Bangor": "Princeton", "23_SanDiego": "Harvard",
            "241_SanFrancisco": "Edison", "25_LasVegas": "Edison", "251_Reno": "Catalina", "261_Billings": "Princeton",
            "27_Boise": "Edison", "28_Portland": "Harvard", "281_Medford": "Edison"}
# A hard city that asks for this much power is for those who have won the story, and pays more than its last cities.
POWER_AFTER_THE_STORY = 5000
SHARDS_TO_UNLOCK = {"1Common": 10, "2Rare": 20, "3Epic": 40}
# A reward of just this weapon is shown as the early bird gift, so it comes from crates only.
GIFT_WEAPON, IN_PLACE_OF_GIFT = "W_S_HVM_L_09", "W_S_DCY_L_13"
FIRST_TRINKET_CITY = 3

SCRAPS = ["Item_010_Scraps2", "Item_003_Scraps1", "Item_011_Scraps3"]
BLUEPRINTS = ["Item_005_BluePrint_1", "Item_006_BluePrint_2", "Item_007_BluePrint_3", "Item_008_BluePrint_4",
              "Item_009_BluePrint_5"]
# The tiers as gear asks for them: every piece begins with the lowest, and few come to the highest.
NEEDED_TIERS = [1, 0, 2, 1, 0, 3, 1, 2, 0, 1, 2, 0, 1, 4]

# What a stage pays in the first ten cities, in the next ten and so on.
SUGARLOAFS = [10, 15, 35, 40, 50, 60]

# The first-time flow walks the player through exactly these.
FIRST_MISSION = {1: ("Scrap", SCRAPS[0], 30), 2: ("Weapon", "W_S_STG_C_01", 1), 3: ("SimCard", "Item_012_Sim", 1)}


def read(table):
    with open(TABLES / f"{table}.csv", encoding="utf-8", newline="") as file:
        return list(csv.DictReader(file))


def gold(stages): return ("Gold", "", stages)
def tokens(amount): return ("Token", "Item_001_Token", amount)
def sugarloafs(amount): return ("Sugarlof", "Item_004_Sugarlof", amount)
def sims(amount): return ("SimCard", "Item_012_Sim", amount)
def keys(amount): return ("Key", "Item_013_Key", amount)
def tinfoil(amount): return ("TinFoil", "Item_014_TinFoil", amount)
def currency(item, amount): return ("Currency", item, amount)
def nuggets(amount): return ("Nugget", "Item_037_Nugget2", amount)
def scrap(kind, amount): return ("Scrap", SCRAPS[kind % len(SCRAPS)], amount)
def blueprint(tier, amount): return ("BluePrint", BLUEPRINTS[min(tier, len(BLUEPRINTS) - 1)], amount)
def shards(hero, share): return ("Hero", hero["ID"], round(SHARDS_TO_UNLOCK[hero["rarity"]] * share))


def ladder(rows, id_column, kind_column):
    """The ids from common to epic, with the kinds evenly mixed within a rarity."""
    def place(row):
        alike = [r for r in rows if (r["rarity"], r[kind_column]) == (row["rarity"], row[kind_column])]
        return row["rarity"], (alike.index(row) + 0.5) / len(alike)
    return [row[id_column] for row in sorted(rows, key=place)]


def share_of(items, index, count):
    """The items that fall to one of `count` cities."""
    return items[-(-index * len(items) // count):-(-(index + 1) * len(items) // count)] if index >= 0 else []


def supplies(level):
    """The small rewards between the prizes, without end."""
    tiers = itertools.islice(itertools.cycle(NEEDED_TIERS), 5 * level, None)
    plans = (blueprint(tier % (1 + level // 6), 2 + level // 10) for tier in tiers)
    for turn in itertools.count(level):
        yield gold(3)
        yield scrap(turn, 30 + 10 * level)
        yield tokens(20 + 10 * level)
        yield next(plans)
        yield sugarloafs(SUGARLOAFS[min(level // 10, len(SUGARLOAFS) - 1)])
        # The first cities' gear and rules get on without.
        yield (tinfoil(20 + 8 * level), next(plans), nuggets(8 + 2 * level // 3))[turn % 3 if level > 7 else 0]


def spread(last_stage, prizes, fillers, final):
    """Rewards by stage: often at first and then every fourth stage, with the prizes at even distances among them."""
    stages = [s for s in range(2, last_stage) if s in (2, 6) or s % 4 == 0]
    assert len(prizes) <= len(stages)
    prize_at = {stages[(2 * i + 1) * len(stages) // (2 * len(prizes))]: prize for i, prize in enumerate(prizes)}
    return {stage: prize_at.get(stage) or next(fillers) for stage in stages} | {last_stage: final}


def recruits():
    """Whom finishing a story city unlocks. The summon tutorials give Charlotte and Topeka."""
    by_city = {}
    for hero in roster():
        if hero.recruited_in and by_city.setdefault(hero.recruited_in, hero.stem) != hero.stem:
            sys.exit(f"{hero.stem}.py: {hero.recruited_in} unlocks {by_city[hero.recruited_in]} already")
    return by_city


class Designer:
    def __init__(self):
        self.recruits = recruits()
        require_cities("recruited_in", self.recruits, "key")
        require_cities("VETERANS", VETERANS, "key")
        self.missions = read("MissionsData")
        self.heroes = read("HeroesData")
        self.weapons = ladder(read("WeaponsData"), "weaponId", "weaponClass")
        self.weapons.remove(FIRST_MISSION[2][1])
        self.weapons.remove(IN_PLACE_OF_GIFT)
        self.weapons[self.weapons.index(GIFT_WEAPON)] = IN_PLACE_OF_GIFT
        self.trinkets = ladder(read("TrinketsData"), "trinketID", "type")
        self.cities = max(int(mission["Mission_No"]) for mission in self.missions)

    def hero(self, name):
        return next(hero for hero in self.heroes if hero["ID"].split("_", 2)[2] == name)

    def story(self, city, number, last_stage):
        prizes = [("Weapon", id, 1) for id in share_of(self.weapons, number - 1, self.cities)]
        prizes += [("Trinket", id, 1) for id in share_of(self.trinkets, number - FIRST_TRINKET_CITY,
                                                         self.cities - FIRST_TRINKET_CITY + 1)]
        if number > 1:
            prizes.append(sims(1 + number // 15) if number % 2 == 0 else keys(1 + number // 15))
        final = sugarloafs(50 + 5 * number)
        if city in self.recruits:
            final = shards(self.hero(self.recruits[city]), 1)
        elif city in VETERANS:
            final = shards(self.hero(VETERANS[city]), 1.25)
        return spread(last_stage, prizes, supplies(number), final)

    def hard(self, number, last_stage, power):
        is_late = power >= POWER_AFTER_THE_STORY
        rarity = "3Epic" if is_late else "2Rare"
        pulls = 2 + number // 15
        prizes = [keys(pulls), ("Weapon" if number % 3 else "Trinket", rarity, 1), sims(pulls)]
        final = shards(self.heroes[number % len(STORY_CAST)], 1 + number / self.cities)
        return spread(last_stage, prizes, supplies(self.cities + number // 2 if is_late else number + 10), final)

    def side(self, mission_id, last_stage):
        """Daily missions and the rest: each pays in its own kind, and more the longer it is."""
        size = last_stage // 10
        if "Scrapyard" in mission_id:
            fillers, final = [scrap(kind, 60 * size) for kind in range(3)] + [tinfoil(60 * size)], keys(size)
        elif "Harvest" in mission_id:
            fillers, final = [tokens(60 * size), gold(3)], sugarloafs(25 * size)
        elif "Rescue" in mission_id:
            hero = self.hero("Arlington" if size >= 3 else "Houston" if size == 2 else "Billings")
            fillers, final = [gold(3), tokens(30 * size), shards(hero, 0.1)], sims(size)
        else:
            fillers = [blueprint(size - 1, 2 + size), tinfoil(60 * size), blueprint(size, 1 + size), nuggets(4 * size)]
            final = sugarloafs(20 * size)
        return spread(last_stage, [], itertools.cycle(fillers), final)

    def rewards(self, mission):
        mission_id, number, last_stage = mission["Mission_ID"], int(mission["Mission_No"]), int(mission["Checkpoints"])
        if mission_id == "Miss_PvE_FTUE":
            assert last_stage == max(FIRST_MISSION)
            return FIRST_MISSION
        if last_stage == 0:
            return {}
        if mission["Type"] == "Crux":
            return {last_stage: sugarloafs(500)}
        if mission["Type"] == "Raid":
            fillers = [gold(3), currency("Item_Guilds_001_SilverNugget", last_stage // 5), gold(3), tokens(2 * last_stage)]
            return spread(last_stage, [], itertools.cycle(fillers), currency("Item_Guilds_003_RaidCash", 5 * last_stage))
        if mission["Type"] in ("ToB", "ToD"):
            return spread(last_stage, [], supplies(last_stage // 2), currency("Item_030_PeaceToken", 5 + last_stage))
        if number == 0:
            return self.side(mission_id, last_stage)
        if mission["Is_Hard"] == "TRUE":
            return self.hard(number, last_stage, int(mission["Eli_Power"]))
        return self.story(mission_id.removeprefix("Miss_PvE_"), number, last_stage)


def main():
    designer = Designer()
    with open(TABLES / "BreadcrumbsData.csv", "w", encoding="utf-8", newline="") as file:
        table = csv.writer(file, lineterminator="\n")
        table.writerow(["Mission_ID", "Stage", "Reward_Type", "Reward_Tag1", "Value"])
        for mission in designer.missions:
            for stage, reward in designer.rewards(mission).items():
                table.writerow([mission["Mission_ID"], stage, *reward])


if __name__ == "__main__":
    main()
