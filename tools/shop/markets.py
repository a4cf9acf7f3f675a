#!/usr/bin/env python3
"""Writes assets/server/content/markets.json, and the markets' rules in assets/server/schedule.json.

A market has several pages, which take turns. The heroes of HeroesData.csv are dealt over the pages, and tools/heroes/generate.py
runs this, so a new hero is on sale at once.
"""

import csv
import json
import math
import re
import sys
from pathlib import Path
from typing import Callable, NamedTuple

sys.dont_write_bytecode = True
sys.path.append(str(Path(__file__).resolve().parents[1] / "perks"))

from server_records import replace_own_records
from sheets import ASSETS

OWN_ID = re.compile(r"Market_")
# Pages turn at the daily reset.
RESET_HOUR = 10

FREE, AD = "FREE", "AD"
TOKEN, SUGAR, DOG_TAG, PEACE = "Item_001_Token", "Item_004_Sugarlof", "Item_021_DogTag", "Item_030_PeaceToken"
SIM, KEY, TINFOIL, TICKET = "Item_012_Sim", "Item_013_Key", "Item_014_TinFoil", "Item_024_CruX3_Ticket"
NUGGET, SHINY = "Item_037_Nugget2", "Item_034_Shinies"
RAID_CASH, SILVER, GOLD = "Item_Guilds_003_RaidCash", "Item_Guilds_001_SilverNugget", "Item_Guilds_002_GoldNugget"
SCRAPS = ["Item_003_Scraps1", "Item_010_Scraps2", "Item_011_Scraps3"]
BLUEPRINTS = [f"Item_00{4 + tier}_BluePrint_{tier}" for tier in range(1, 6)]
REWARD_TYPES = {TOKEN: "Token", SUGAR: "Sugarlof", DOG_TAG: "DogTag", PEACE: "Currency", SIM: "SimCard", KEY: "Key",
                TINFOIL: "TinFoil", TICKET: "CruX", NUGGET: "Nugget", SILVER: "Currency", GOLD: "Currency",
                **dict.fromkeys(SCRAPS, "Scrap"), **dict.fromkeys(BLUEPRINTS, "BluePrint")}

CHESTS = ["Chest_Common", "Chest_Rare", "Chest_Epic"]
REWARD_TYPES |= dict.fromkeys(CHESTS, "Chest")

COMMON, RARE, EPIC = "1Common", "2Rare", "3Epic"
SHARDS = 5
# Only the raids' market has these, and on every page.
RAID_PRIZES = {"H_093_Arlington", "H_112_BKS_Shreve", "H_123_BKS_Spokane"}

with open(ASSETS / "tables" / "HeroesData.csv", encoding="utf-8") as table:
    HEROES = [row for row in csv.DictReader(table) if row["Import"] == "TRUE"]


def summoned(rarity):
    return [hero for hero in HEROES if hero["CanDrop"] == "TRUE" and hero["rarity"] == rarity]


# No summon gives these, so the markets are where a player can count on them.
EXCLUSIVE = [hero for hero in HEROES if hero["CanDrop"] != "TRUE" and hero["ID"] not in RAID_PRIZES]


class Page(NamedTuple):
    number: int
    of: int

    def pick(self, choices, shift=0):
        return choices[(self.number + shift) % len(choices)]

    def some(self, heroes, count):
        return [heroes[(self.number * count + i) % len(heroes)] for i in range(min(count, len(heroes)))]

    def share(self, heroes, at_least):
        """So many that each comes up on one of the pages."""
        return self.some(heroes, max(at_least, math.ceil(len(heroes) / self.of)))


def slot(tag, value, currency, price=0, limit=1, kind=None):
    return {"reward_type": kind or REWARD_TYPES[tag], "tag1": tag, "value": value, "purchase_limit": limit,
            "cost_currency": currency, "cost_value": price}


def shards(heroes, currency, prices, limit):
    return [slot(hero["ID"], SHARDS, currency, prices[hero["rarity"]], limit, "Hero") for hero in heroes]


def regular(page):
    gift = page.pick([(TOKEN, 60), (SCRAPS[0], 100), (TINFOIL, 75), (SUGAR, 10), (SCRAPS[1], 100), (BLUEPRINTS[0], 2),
                      (SCRAPS[2], 100)])
    # The limits let a player who saves up bring one hero on by a star or two in a day.
    return [slot(*gift, FREE),
            slot(*page.pick([(TOKEN, 100), (SUGAR, 15), (BLUEPRINTS[1], 2)], 1), AD, limit=2),
            slot(page.pick([SIM, KEY]), 1, SUGAR, page.pick([70, 40])),
            *shards(page.share(summoned(COMMON), 2), TOKEN, {COMMON: 80}, 12),
            *shards(page.share(summoned(RARE), 1), TOKEN, {RARE: 240}, 12),
            *shards(page.some(summoned(EPIC), 1), TOKEN, {EPIC: 900}, 12),
            slot(page.pick(SCRAPS), 100, TOKEN, 60, 10),
            slot(page.pick(BLUEPRINTS[:3]), 2, TOKEN, page.pick([50, 100, 200]), 5),
            slot(TINFOIL, 100, TOKEN, 80, 10),
            slot(RARE, 1, SUGAR, 150, kind=page.pick(["Weapon", "Trinket"])),
            slot(page.pick(CHESTS), 1, SUGAR, page.pick([60, 220, 900]), 2),
            slot(page.pick(BLUEPRINTS[3:]), 1, SUGAR, page.pick([40, 80]), 2),
            slot(TOKEN, 250, SUGAR, 50, 5)]


def pity(page):
    prices = {COMMON: 30, RARE: 75, EPIC: 300}
    return [slot(DOG_TAG, 15, FREE),
            slot(DOG_TAG, 10, AD, limit=2),
            slot(TICKET, 1, DOG_TAG, 40, 5),
            *shards(page.share(EXCLUSIVE, 2), DOG_TAG, prices, 8),
            *shards(page.share(summoned(EPIC), 3), DOG_TAG, prices, 4),
            *shards(page.some(summoned(RARE), 3), DOG_TAG, prices, 4),
            slot(SIM, 1, DOG_TAG, 120, 3),
            slot(page.pick(BLUEPRINTS[2:]), 2, DOG_TAG, page.pick([60, 120, 240]), 3),
            slot(EPIC, 1, DOG_TAG, 1500, kind=page.pick(["Weapon", "Trinket"]))]


def peace(page):
    prices = {COMMON: 25, RARE: 50, EPIC: 150}
    return [*shards(page.share(EXCLUSIVE, 3), PEACE, prices, 8),
            *shards(page.some(summoned(EPIC), 3), PEACE, prices, 4),
            slot(EPIC, 1, PEACE, 900, kind=page.pick(["Trinket", "Weapon"])),
            slot(SIM, 1, PEACE, 80, 5),
            slot(KEY, 1, PEACE, 50, 5),
            slot(BLUEPRINTS[3], 2, PEACE, 70, 4),
            slot(BLUEPRINTS[4], 2, PEACE, 140, 4),
            slot(NUGGET, 25, PEACE, 100, 3),
            slot(TICKET, 1, PEACE, 30, 5),
            slot(page.pick(SCRAPS), 500, PEACE, 50, 5),
            slot(TOKEN, 200, PEACE, 30, 10)]


def bird(page):
    return [*shards(page.some(summoned(RARE), 3), SHINY, {RARE: 60}, 2),
            slot(page.pick([SIM, KEY]), 1, SHINY, page.pick([100, 60]), 2),
            slot(SUGAR, 20, SHINY, 40, 3),
            slot(TOKEN, 100, SHINY, 25, 5),
            slot(NUGGET, 5, SHINY, 30, 3),
            slot(page.pick(BLUEPRINTS[1:4]), 2, SHINY, page.pick([25, 45, 80]), 2),
            slot(page.pick(SCRAPS), 200, SHINY, 25, 4)]


def raid(page):
    prices = {COMMON: 60, RARE: 150, EPIC: 450}
    return [*shards([hero for hero in HEROES if hero["ID"] in RAID_PRIZES], RAID_CASH, {RARE: 130, EPIC: 400}, 8),
            slot(SILVER, 50, RAID_CASH, 150, 5),
            slot(GOLD, 10, RAID_CASH, 250, 3),
            *shards(page.some(summoned(EPIC), 2), RAID_CASH, prices, 4),
            *shards(page.some(summoned(RARE), 2), RAID_CASH, prices, 4),
            slot(page.pick([KEY, SIM]), 1, RAID_CASH, page.pick([150, 240]), 3),
            slot(page.pick(BLUEPRINTS[2:]), 2, RAID_CASH, page.pick([120, 240, 480]), 3),
            slot(TOKEN, 200, RAID_CASH, 100, 10),
            slot(EPIC, 1, RAID_CASH, 3000, kind=page.pick(["Weapon", "Trinket"]))]


class Market(NamedTuple):
    type: str
    icon: str
    currencies: list
    after_mission: str
    days: int
    pages: int
    slots: Callable


# In the order of their tabs.
MARKETS = [
    Market("Regular", "market_regular_ic", [TOKEN, SUGAR], "Miss_PvE_01_Burlington", 1, 14, regular),
    Market("Pity", DOG_TAG, [DOG_TAG], "Miss_PvE_04_Richmond", 7, 6, pity),
    Market("Peace", PEACE, [PEACE], "Miss_PvE_08_NewOrleans", 14, 4, peace),
    Market("Bird", SHINY, [SHINY], "Miss_PvE_03_NewYork", 7, 6, bird),
    Market("Raid", RAID_CASH, [RAID_CASH], "Miss_PvE_06_Jacksonville", 7, 6, raid),
]


def page_id(market, number):
    return f"Market_{market.type}_{number + 1}"


def record(market, number):
    key = f"String_market_{market.type.lower()}"
    head = {"id": page_id(market, number), "type": market.type, "ui_priority": MARKETS.index(market) + 1,
            "icon": market.icon, "title": {"bundled_id": key}, "header": {"bundled_id": f"{key}_tab"},
            **{f"currency{i}": currency for i, currency in enumerate(market.currencies, 1)},
            "required_mission_to_unlock": market.after_mission}
    slots = [json.dumps({"slot": i, **each}) for i, each in enumerate(market.slots(Page(number, market.pages)), 1)]
    return f'  {json.dumps(head)[:-1]}, "slots": [\n    ' + ",\n    ".join(slots) + "]}"


def rule(market, number):
    hours = market.days * 24
    return {"item_id": page_id(market, number), "type": "Market", "everyHours": hours * market.pages, "hours": hours,
            "offsetHours": RESET_HOUR + hours * number}


def main():
    pages = [(market, number) for market in MARKETS for number in range(market.pages)]
    records = ",\n".join(record(*page) for page in pages)
    (ASSETS / "server" / "content" / "markets.json").write_text('{"data": [\n' + records + "\n]}\n", encoding="utf-8")
    # A run's id is made from its rule's place.
    replace_own_records("schedule.json", "item_id", OWN_ID, [rule(*page) for page in pages], grouped=False)


if __name__ == "__main__":
    main()
