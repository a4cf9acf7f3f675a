#!/usr/bin/env python3
"""Writes the tables of missions, curves, mines and locations, the raids and the towers. It is their source: change it, and run it again."""

import csv
import math
import re
import sys
from pathlib import Path

sys.dont_write_bytecode = True
sys.path.append(str(Path(__file__).resolve().parents[1] / "perks"))

import albers
import raids
import threats
import towers
from places import CITIES, OTHER_PLACES, PLACE_ICONS, require_cities
from server_records import replace_own_records

TABLES = Path(__file__).resolve().parents[2] / "assets" / "tables"

WAVES_PER_STAGE = 5
# A wave takes about five seconds however strong the squad is, so the stages of a long city are shorter.
LONG_CITY_STAGES, WAVES_PER_LONG_CITY_STAGE = 60, 4
# A wave at stage 1 pays this much for each hero, and each stage multiplies that; it buys about 0.8 levels a stage.
FIRST_WAVE_GOLD = 22
GOLD_GROWTH = 1.45
# How long the intended squad takes for a standard wave at the first and last stage, in seconds.
FIRST_WAVE_SECONDS, LAST_WAVE_SECONDS = 4, 9
# The share of such a hero's health that a zombie's hit takes there.
FIRST_HIT, LAST_HIT = 0.02, 0.03
# Health and damage, against those of a standard wave.
WAVE_KINDS = {"Reg": (1, 1), "Bos": (2.5, 2), "Hrd": (3, 1)}
# Might is how many times a starting hero's damage a squad needs, from stars, gear, rules, skills and abilities.
OPENING_MIGHT = [0.8, 3, 100, 25]
FINAL_MIGHT = 700000
# From the eighth city, Raleigh, on squads are whole and have stars and gear, and are asked for more.
FIRST_CONTEST, CONTEST_MIGHT = 7, 3
# Every third of these is a sharp one, shorter than its neighbours, and asks for this many times as much.
SHARP_CITIES = {"Charlotte", "Shreveport", "Jackson", "Dallas", "Pueblo", "Kansas City", "Chicago", "Twin Cities", "Bowman",
                "Colorado Springs", "Phoenix", "San Francisco", "Reno", "Boise", "Medford"}
SHARP_MIGHT, SHARP_LENGTH = 3, 0.8
# Hard mode opens after Shreveport, and even its first cities are meant for the squad that comes from there.
HARD_OPENING_MIGHT, HARD_MIGHT, HARD_EXTRA_STAGES = [500, 700, 1000], 60, 10
# The later ones are for those who have won the story.
FIRST_LATE_HARD, LATE_HARD_MIGHT = 20, (30e6, 900e6)
# These ask for another multiple than their neighbours: walls beside the road, like Augusta, the last cities before
# Seattle, where squads have grown most, the finale, and the places whose zombies would else be too gentle for anybody
# to fall.
CITY_MIGHT = {"Charlotte": 4.5, "Miami": 1.5, "New Orleans": 1.3, "San Antonio": 1.5, "Kansas City": 3, "Spokane": 1.4,
              "Twin Cities": 3.5, "Duluth": 1.6, "Laramie": 1.4, "Bangor": 1.4, "Phoenix": 4, "San Diego": 1.6,
              "Los Angeles": 1.8, "San Francisco": 6.5, "Las Vegas": 1.5, "Reno": 6.5, "Salt Lake City": 2, "Boise": 4.5,
              "Helena": 18, "Portland": 2, "Medford": 3, "Seattle": 100}
# The variable crux_level, and what each wave of a tournament run multiplies.
TOURNAMENT_LEVEL, TOURNAMENT_HEALTH_GROWTH, TOURNAMENT_DAMAGE_GROWTH = 15, 1.25, 1.18
PLATE_SPACING_KM = 170

HERO_DPS, HERO_HEALTH = 10, 100

# The numbers of the wave templates that a city draws from. The first five each bring in one special kind, which leads
# the waves of the city that shows its poster (Battle.xml) and is met in no city before it. Burlington has none.
OPENING_WAVES = {"Burlington": [1, 3, 6], "Boston": [1], "Augusta": [1], "New York": [2, 2, 1],
                 "Philadelphia": [3, 3, 2], "Richmond": [4, 4, 3], "Pittsburgh": [5, 5, 2], "Raleigh": [1, 2, 3, 4, 8]}
POSTER_CITIES = {"Boston", "New York", "Philadelphia", "Richmond", "Pittsburgh"}
POSTER_SPECIAL_PERCENT = 40
# Elsewhere the place decides who lives there, and each city adds one other template as its visitors.
PLACE_WAVES = {"MainStreet": [8, 2, 1], "Highway": [9, 2, 4], "Farm": [7, 7, 3], "Swamp": [3, 6, 1], "Desert": [9, 6, 7],
               "Snow": [5, 5, 6], "Forest": [7, 5, 3]}
WAVE_TEMPLATES = 9

# What the hard cities ask of a squad, in turn. Every hero must carry every tag, so a named hero comes with a tag of
# theirs that says who else may go. The first ones ask only for what the starting heroes and a few summons give.
HARD_ENTRIES = ["", "NO_Support", "Male", "NO_Tank", "1Common", "Female", "H_018_Billings|Male", "DPS", "",
                "H_014_Houston|Regulars", "NO_Leader", "Tank", "Headliners", "NO_Male", "Support", "Gearheads", "",
                "H_017_Charlotte|Female", "2Rare", "Outdoorsmen", "NO_DPS", "H_001_Spokane|Leader", "Sidekick",
                "Eggheads", "Headliners|NO_Female", "3Epic"]
# After the first few, every other early one also asks for stars, and the rest for power, which rises.
HARD_STARS, HARD_POWER, FIRST_WITH_STARS = 2, (800, 1900), 9
# The late ones ask for the power that the story's squad has in the end, and for less where few heroes are let in.
LATE_HARD_POWER, LATE_HARD_POWER_OF_FEW = 9500, 7500
# And for a part of the might where nearly everybody whom they let in is common.
LATE_HARD_MIGHT_OF_FEW = {"1Common": 0.4, "Sidekick": 0.3, "Headliners|NO_Female": 0.2}


def story_id(key):
    return f"Miss_PvE_{key}"


def hero_factor(level):
    """Damage and health at a level, by docs/balance.md, with the doubling at every tenth level spread out."""
    return (level + 0.1) ** 2 * 1.25 ** (level - 1) * 2 ** max(0, (level - 5) / 10)


def level_at(stage, waves):
    """What a hero's share of the gold of the stages before has bought."""
    gold = sum(waves * FIRST_WAVE_GOLD * GOLD_GROWTH ** earlier for earlier in range(stage - 1))
    return 1 + math.log(1 + gold / 166, 1.6)


def exponential(first, last, stages):
    """The factor and base of the curve that has these values at the first and last stage."""
    base = (last / first) ** (1 / (stages - 1))
    return first / base, base


def difficulty_curve(curve_id, stages, waves, heroes, might):
    """Levels start over in every mission, so each curve begins low and asks for the whole might only at its end."""
    first, last = hero_factor(1), hero_factor(level_at(stages, waves))
    squad = heroes * HERO_DPS
    health = exponential(squad * first * might ** 0.5 * FIRST_WAVE_SECONDS, squad * last * might * LAST_WAVE_SECONDS,
                         stages)
    # Stars, trinkets and rules raise a squad's health about as fast as its damage.
    damage = exponential(HERO_HEALTH * first * might ** 0.5 * FIRST_HIT, HERO_HEALTH * last * might * LAST_HIT, stages)
    return curve_row(curve_id, health, damage)


def curve_row(curve_id, health, damage):
    """Each of the two is a factor and a base."""
    row = {"Curve_ID": curve_id}
    for kind, (health_factor, damage_factor) in WAVE_KINDS.items():
        for stat, (factor, base), scale in ("D", damage, damage_factor), ("H", health, health_factor):
            row |= {f"{kind}_{stat}_Mul": f"{factor * scale:.4g}", f"{kind}_{stat}_Base": f"{base:.4f}",
                    f"{kind}_{stat}_Pow": 1}
    return row | {"Offset_Pow": 0}


def gold_curve(heroes):
    return {"Curve_ID": f"Gold_{heroes}", "Base_Increment": 0, "Base_Var": f"{math.sqrt(FIRST_WAVE_GOLD * heroes):.3f}",
            "Multiplier": GOLD_GROWTH, "First_Occurrence": 2, "Frequency": 1}


def horde_templates(tier):
    """Two neighbouring sizes, which grow through the story."""
    smaller = min(3, 1 + tier // 10)
    return f"HT_{smaller:02}|HT_{smaller + 1:02}"


def wave_templates(numbers):
    return "|".join(f"WT_{number:02}" for number in numbers)


def local_waves(background, tier):
    return wave_templates([*PLACE_WAVES[background], 1 + tier % WAVE_TEMPLATES])


def opening_waves(name):
    """The columns by which one of the first cities, and what opens after it, differs from the rest."""
    columns = {"Wave_T": wave_templates(OPENING_WAVES[name])} if name in OPENING_WAVES else {}
    return columns | ({"Special_Z_": POSTER_SPECIAL_PERCENT} if name in POSTER_CITIES else {})


def hard_tags(index):
    return HARD_ENTRIES[index % len(HARD_ENTRIES)]


def hard_entry(index):
    entry = hard_tags(index)
    if index >= FIRST_LATE_HARD:
        lets_most_in = not entry or entry.startswith("NO_") or entry.endswith("Male")
        return {"Entry_Req": entry, "Eli_Power": LATE_HARD_POWER if lets_most_in else LATE_HARD_POWER_OF_FEW}
    if index % 2 and index >= FIRST_WITH_STARS:
        return {"Entry_Req": entry, "Eli_Stars": HARD_STARS}
    first, last = HARD_POWER
    return {"Entry_Req": entry, "Eli_Power": int(round(first * (last / first) ** (index / (FIRST_LATE_HARD - 1)), -2))}


def mission(mission_id, location, locked, background="MainStreet", stages=0, heroes=4, might=1, tier=0, **columns):
    """A row of the mission table. The tier, a place in the story, decides how crowded the waves are."""
    return {
        "Mission_ID": mission_id, "Mission_No": 0, "Type": "Story", "Is_Hard": "FALSE", "SubSet": "Default",
        "Event_Data": "", "Vision_Distance": 2, "View_Until": "", "Location": location, "Locked": locked,
        "No_Heroes": heroes, "Time_Limit": "FALSE", "Repeat": "FALSE", "Background": background, "Entry_Req": "",
        "Eli_Stars": 0, "Eli_Power": 0, "Checkpoints": stages, "Waves": WAVES_PER_STAGE, "Horde_F": 5, "Sp_Obj_No": 2,
        "Avg_Z": min(10, 5 + tier // 4), "Special_Z_": min(25, 2 * tier), "Special_Z_Max": min(3, (tier + 9) // 10),
        "Wave_T": local_waves(background, tier), "Horde_T": horde_templates(tier), "Cooldown_Mult": 100,
        "Start_Time": "", "Expires": "", "Preview": "", "might": might,
    } | columns


def is_sharp(index):
    return CITIES[index].name in SHARP_CITIES


def city_stages(index):
    if index < len(OPENING_MIGHT):
        return 10 + 5 * index
    return 5 * round((27 + (index - 4) * 38 / 47) * (SHARP_LENGTH if is_sharp(index) else 1) / 5)


def city_waves(index):
    return WAVES_PER_LONG_CITY_STAGE if city_stages(index) >= LONG_CITY_STAGES else WAVES_PER_STAGE


def road_might(index):
    """It grows evenly from the last of the opening cities."""
    progress = (index - len(OPENING_MIGHT) + 1) / (len(CITIES) - len(OPENING_MIGHT))
    return OPENING_MIGHT[-1] * (FINAL_MIGHT / OPENING_MIGHT[-1]) ** progress


def city_might(index):
    if index < len(OPENING_MIGHT):
        return OPENING_MIGHT[index]
    return road_might(index) * (CONTEST_MIGHT if index >= FIRST_CONTEST else 1)


def hard_might(index):
    if index < len(HARD_OPENING_MIGHT):
        return HARD_OPENING_MIGHT[index]
    if index < FIRST_LATE_HARD:
        return road_might(index) * HARD_MIGHT
    first, last = LATE_HARD_MIGHT
    might = first * (last / first) ** ((index - FIRST_LATE_HARD) / (len(CITIES) - 1 - FIRST_LATE_HARD))
    return might * LATE_HARD_MIGHT_OF_FEW.get(hard_tags(index), 1)


def contest(index):
    """How many times its neighbours' might a city asks for."""
    name = CITIES[index].name
    return CITY_MIGHT.get(name, SHARP_MIGHT if is_sharp(index) else 1) * threats.might(name)


def city_squad(index):
    return 2 if index < 3 else 3 if index < 7 else 4


def story_missions():
    # One hero fights until the boss of stage 2 brings in the other. Stage 3 ends in a horde.
    yield mission(story_id("FTUE"), "Watertown", "NO", "Highway", stages=3, heroes=2, might=0.5, Avg_Z=3, Sp_Obj_No=1,
                  Horde_F=3, Wave_T="WT_FTUE|WT_01")
    for index, city in enumerate(CITIES):
        yield mission(story_id(city.key), city.name, story_id(city.after), city.background, city_stages(index),
                      city_squad(index), city_might(index) * contest(index), index, Mission_No=index + 1,
                      Vision_Distance=3,
                      Waves=city_waves(index), **opening_waves(city.name), **threats.columns(city.name))
    for index, city in enumerate(CITIES):
        yield mission(f"Miss_PvEHard_{city.key}", city.name, story_id(city.key), city.background,
                      city_stages(index) + HARD_EXTRA_STAGES, 4, hard_might(index), index + 10,
                      Mission_No=index + 1, Is_Hard="TRUE", Waves=city_waves(index), **hard_entry(index))


def tournament_missions():
    """One for each league of CruxData.csv. The first also stands for the tournament on the map."""
    for league, background in enumerate(("Highway", "MainStreet", "Farm", "Desert", "Snow", "Swamp")):
        yield mission(f"Miss_ZiRU_{league + 1:02}", "Detroit", story_id("04_Richmond"), background, 300,
                      tier=12 + 2 * league, Type="Crux", Repeat="TRUE", Vision_Distance=-1 if league else 2)


def tournament_curve(curve_id):
    """It counts waves, not stages, since heroes keep one level. A league begins further along it, by its offset."""
    strength = hero_factor(TOURNAMENT_LEVEL)
    return curve_row(curve_id, health=(4 * HERO_DPS * strength * FIRST_WAVE_SECONDS, TOURNAMENT_HEALTH_GROWTH),
                     damage=(HERO_HEALTH * strength * FIRST_HIT, TOURNAMENT_DAMAGE_GROWTH))


def event_missions():
    hidden = {"Vision_Distance": -1}
    yield mission("Miss_Example_Free", "Laramie", "NO", stages=10, **hidden)
    yield from tournament_missions()
    yield mission("Miss_GuildRaid", "Birmingham", story_id("06_Jacksonville"), Type="Raid_Entry")
    yield mission("Miss_ToB1_M", "Indianapolis", story_id("08_NewOrleans"), Type="ToB_Entry")
    yield mission("Miss_ToD1_M", "Memphis", story_id("12_Pueblo"), Type="ToD_Entry")


def daily_missions():
    """Each comes in three variants. One opens after a city, and asks for the might that its heroes then have."""
    keys = [city.key for city in CITIES]
    opens_after = [keys.index(key) for key in ("03_NewYork", "08_NewOrleans", "15_Chicago")]
    mights = [25, 450, 7000]
    for name, location, background in (("Supplies", "Buffalo", "Highway"), ("Scrapyard", "Columbus", "Desert"),
                                       ("Harvest", "Savannah", "Farm"), ("Rescue", "Nashville", "MainStreet")):
        master = f"Miss_Daily_{name}"
        for variant, index in enumerate(opens_after):
            outgrown = opens_after[variant + 1:]
            yield mission(f"{master}_{variant + 1}" if variant else master, location, story_id(CITIES[index].key),
                          background, 15 + 10 * variant, 3, mights[variant], index, Type="Event", Repeat="TRUE",
                          Time_Limit="TRUE", Event_Data=master if variant else "",
                          View_Until=story_id(CITIES[outgrown[0]].key) if outgrown else "",
                          **opening_waves(CITIES[index].name))


def raid_missions():
    for node in raids.nodes_of_kind("MS"):
        raid = node.raid
        # A squad has few heroes to choose from.
        heroes, share = (raid.heroes - 1, 0.25) if node.squad else (raid.heroes, 1)
        yield mission(node.id, "Birmingham", "NO", raid.backgrounds[node.index % len(raid.backgrounds)], node.stages, heroes,
                      raid.might * share * (0.3 + 0.7 * node.height), raid.city, Type="Raid", Vision_Distance=-1,
                      Entry_Req=node.squad)


def supply_runs():
    for node in raids.nodes_of_kind("B"):
        yield {
            "Mission_ID": node.id, "Vision_Distance": -1, "Type": "Raid", "Location": "", "Locked": "NO",
            # It stays collected until its raid is over.
            "Time_To_Refill": 2 * raids.HOURS, "Time_To_Loot": node.hours, "No_Heroes": 2,
            "Entry_Req": "", "Eli_Stars": 0, "Eli_Power": 0, "Ch_Power_Req": node.raid.power // 4,
            "Ch_Increase_Per_Unit": 30, "Reward2_ChanceDef": 20,
            "Reward2_Type": "Currency", "Reward2": raids.SILVER, "Reward2_No": round(10 * node.raid.worth * node.hours),
            # An hour pays somewhat less than a battle on the first row.
            "Reward1_Type": "Currency", "Reward1": raids.CASH, "Reward1_No": 4 * node.raid.stages[0] * node.hours,
        }


def mine(mine_id, location, locked, hours, heroes, stars, power, first, second, **columns):
    """A row of the mine table. Each hero of that power raises the chance of the second reward."""
    return {
        "Mission_ID": mine_id, "Vision_Distance": 2, "Type": "Story", "Location": location, "Locked": locked,
        "Time_To_Refill": 24, "Time_To_Loot": hours, "No_Heroes": heroes, "Entry_Req": "", "Eli_Stars": stars,
        "Eli_Power": 0, "Ch_Power_Req": power, "Ch_Increase_Per_Unit": 60 // heroes, "Reward2_ChanceDef": 20,
        "Reward2_Type": second[0], "Reward2": second[1], "Reward2_No": second[2],
        "Reward1_Type": first[0], "Reward1": first[1], "Reward1_No": first[2],
    } | columns


def mines():
    # The power is what each of the best four has, or nearly, when the mine opens.
    # A nugget is an hour of the generator's work.
    tokens, sugar = ("Token", "Item_001_Token"), ("Sugarlof", "Item_004_Sugarlof")
    nuggets = ("Nugget", "Item_037_Nugget2")
    rough, plain, fine = (("BluePrint", f"Item_00{4 + tier}_BluePrint_{tier}") for tier in (1, 2, 3))
    sim, key = ("SimCard", "Item_012_Sim"), ("Key", "Item_013_Key")
    scraps = [("Scrap", item) for item in ("Item_003_Scraps1", "Item_010_Scraps2", "Item_011_Scraps3")]
    for number, (location, after, hours, heroes, stars, first, second) in enumerate([
        ("Oneonta", "01_Burlington", 1, 1, 0, (*tokens, 60), (*sugar, 10)),
        ("Beckley", "04_Richmond", 2, 1, 0, (*scraps[0], 40), (*key, 1)),
        ("Tallahassee", "06_Jacksonville", 4, 2, 0, (*scraps[1], 60), (*sugar, 20)),
        ("Hot Springs", "08_NewOrleans", 4, 2, 0, (*scraps[2], 60), (*sim, 1)),
        ("Midland", "10_Dallas", 6, 2, 0, (*nuggets, 10), (*key, 2)),
        ("Santa Fe", "12_Pueblo", 6, 3, 0, (*rough, 8), (*nuggets, 12)),
        ("Marquette", "15_Chicago", 8, 3, 0, (*sugar, 40), (*plain, 6)),
        ("Deadwood", "19_SiouxFalls", 8, 3, 0, (*nuggets, 20), (*key, 3)),
        ("Tonopah", "25_LasVegas", 12, 4, 2, (*tokens, 1200), (*fine, 8)),
    ], start=1):
        yield mine(f"Miss_Mine_{number:02}", location, story_id(after), hours, heroes, stars, 180 * number, first, second)


def spread_out(points):
    """Nudges apart the places whose plates would cover each other. The points are complex numbers, in kilometres."""
    for _ in range(200):
        for a in points:
            for b in points:
                gap = points[b] - points[a]
                if a < b and abs(gap) < PLATE_SPACING_KM:
                    push = gap / abs(gap) * (PLATE_SPACING_KM - abs(gap)) / 4
                    points[a] -= push
                    points[b] += push


def locations():
    icons = {city.name: f"city_{city.background}" for city in CITIES}
    icons |= PLACE_ICONS
    points = {}
    for name, degrees in ({city.name: (city.latitude, city.longitude) for city in CITIES} | OTHER_PLACES).items():
        x, y = albers.project(*degrees)
        points[name] = complex(x * albers.WIDTH_KM, y * albers.HEIGHT_KM)
    spread_out(points)
    for name, point in points.items():
        yield {"Name": name, "Icon": icons.get(name, "city_MainStreet"), "PosX": f"{point.real / albers.WIDTH_KM:.4f}",
               "PosY": f"{point.imag / albers.HEIGHT_KM:.4f}"}


def pigeon_prizes():
    """They are written by hand, but for the numbers of the missions from which on they are offered."""
    numbers = {story_id(city.key): number for number, city in enumerate(CITIES, start=1)}
    with open(TABLES / "PigeonAdRewardsData.csv", encoding="utf-8", newline="") as file:
        return [row | {"Mission_No": numbers[row["MissionID"]]} for row in csv.DictReader(file)]


def write(table, rows, folder=TABLES):
    rows = list(rows)
    with open(folder / f"{table}.csv", "w", encoding="utf-8", newline="") as file:
        writer = csv.DictWriter(file, rows[0].keys(), lineterminator="\n")
        writer.writeheader()
        writer.writerows(rows)


def main():
    for table, cities in (("CITY_THREATS", threats.CITY_THREATS), ("CITY_MIGHT", CITY_MIGHT),
                          ("SHARP_CITIES", SHARP_CITIES), ("OPENING_WAVES", OPENING_WAVES),
                          ("POSTER_CITIES", POSTER_CITIES)):
        require_cities(table, cities)
    missions = [*story_missions(), *event_missions(), *daily_missions(), *raid_missions(),
                *towers.missions(mission, story_id)]
    difficulties, assignments = [], []
    for row in missions:
        mission_id, stages, heroes, might = row["Mission_ID"], row["Checkpoints"], row["No_Heroes"], row.pop("might")
        if not stages:
            continue
        curve_id = mission_id.replace("Miss_", "Diff_")
        difficulties.append(tournament_curve(curve_id) if row["Type"] == "Crux" else
                            difficulty_curve(curve_id, stages, row["Waves"], heroes, might))
        for kind, curve in ("DIFF", curve_id), ("GOLD", gold_curve(heroes)["Curve_ID"]):
            assignments.append({"Mission_ID": mission_id, "Applyto": kind, "Diff_C": curve, "FromStage": 1,
                                "ToStage": stages})
    write("MissionsData", missions)
    write("MissionCurvesData", assignments)
    write("DifficultyCurvesData", difficulties)
    write("GoldCurvesData", map(gold_curve, range(1, 5)))
    write("MiningMissionsData", [*mines(), *supply_runs(), *towers.barriers(mine, story_id)])
    write("LocationsData", locations())
    write("PigeonAdRewardsData", pigeon_prizes())
    raids.write_content()
    write("ToBNodesData", towers.node_rows())
    write("ToBConnectionsData", towers.connection_rows())
    write("tower_rooms", towers.name_rows(), TABLES.parent / "locale")
    replace_own_records("schedule.json", "item_id", re.compile(r"To[BD]\d"), list(towers.schedule_rules()), grouped=False)


if __name__ == "__main__":
    main()
