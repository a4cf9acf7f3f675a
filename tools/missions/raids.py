"""The guild raids: their graphs, prizes and texts. generate.py makes a mission or a supply run of every node."""

import csv
import json
import re
import sys
from pathlib import Path
from typing import NamedTuple

sys.dont_write_bytecode = True
sys.path.append(str(Path(__file__).resolve().parents[1] / "perks"))

from server_records import replace_own_records
from sheets import ASSETS

CASH, SILVER, GOLD = "Item_Guilds_003_RaidCash", "Item_Guilds_001_SilverNugget", "Item_Guilds_002_GoldNugget"
HOURS = 48


class Raid(NamedTuple):
    difficulty: str
    # In English and Russian.
    name: str
    # Whose heroes it is meant for, as a place in the story, and the might that its last row asks of them.
    city: int
    might: int
    power: int
    backgrounds: list
    # At the first and the last row.
    stages: tuple
    heroes: int
    teams: int
    rest_hours: int
    # What it pays, against the easiest.
    worth: float
    squads: list
    # From the top down. M is a mission, S one for a squad, and B a supply run.
    rows: str


RAIDS = [
    Raid("Easy", "Dead End Mall|Мёртвый молл", 8, 85, 800, ["MainStreet", "Highway"], (10, 20), 3, 2, 2, 1,
         ["Sidekick"], "M.M SMM MBM MMB"),
    Raid("Regular", "Rust Belt Run|Ржавый пояс", 16, 800, 1500, ["Highway", "Farm"], (15, 30), 3, 3, 2, 1.6,
         ["Regulars", "Gearheads"], ".M. MMS BMB SMM MBM"),
    Raid("Menacing", "Gator Country|Край аллигаторов", 25, 4500, 2600, ["Swamp", "Forest"], (20, 35), 4, 2, 3, 2.5,
         ["Outdoorsmen", "Headliners"], ".MM. MSMB BMMM MMBS MMMM"),
    Raid("Tough", "Dust Bowl Derby|Пыльное дерби", 34, 26000, 4000, ["Desert", "Farm"], (20, 45), 4, 2, 4, 4,
         ["Eggheads", "Gearheads", "Leader"], "M..M MMSM BM.B SMMM MBMS MMBM"),
    Raid("Hard", "Whiteout Pass|Снежный перевал", 43, 220000, 6000, ["Snow", "Forest"], (25, 50), 4, 2, 4, 6,
         ["Seafarer", "Regulars", "Sidekick"], ".M.M. MSMBM BM.MS MMBMM SM.MB MMMMM"),
    Raid("Horror", "Midnight Carnival|Полуночный карнавал", 51, 1500000, 8000,
         ["MainStreet", "Swamp", "Desert"], (30, 60), 4, 2, 6, 9,
         ["Headliners", "Space", "Eggheads", "Outdoorsmen"], "..M.. .MMM. MSBMS BM.MM SMMBM MBMMS MM.MM"),
]

# By tier, from the lowest: the completion that reaches it, and its silver and gold nuggets in the easiest raid.
# One player's own path reaches the lowest.
TIERS = {3: (0.1, 60, 5), 2: (0.5, 120, 15), 1: (0.9, 200, 30)}
RANK_CASH = 2000
# Ranks, and the percent of the cash that each of them gets.
RANK_SHARES = [(1, 1, 20), (2, 3, 12), (4, 10, 5), (11, 24, 1.5)]

MISSION_NAMES = """Parking Lot|Парковка; Loading Dock|Погрузочная рампа; Toll Booth|Пункт оплаты; Water Tower|Водонапорная башня;
    Old Motel|Старый мотель; Car Wash|Автомойка; Drive-In|Автокинотеатр; Rail Crossing|Переезд; Radio Mast|Радиовышка;
    Bowling Alley|Боулинг; Bus Depot|Автобусный парк; Roadblock|Блокпост; Trailer Park|Трейлерный парк; Sawmill|Лесопилка;
    Truck Stop|Стоянка грузовиков; Pump House|Насосная; Ticket Office|Билетная касса; Broken Bridge|Разбитый мост;
    Campground|Кемпинг; Fire Station|Пожарная часть; Grain Silo|Элеватор; Mini Golf|Мини-гольф; Airstrip|Взлётная полоса;
    Substation|Подстанция; Laundromat|Прачечная; Scenic Overlook|Смотровая площадка; Post Office|Почта"""
SUPPLY_RUN_NAMES = """Pharmacy Run|Вылазка в аптеку; Fuel Run|Вылазка за топливом; Snack Run|Вылазка за едой;
    Hardware Run|Вылазка за инструментом; Battery Run|Вылазка за батарейками; Coffee Run|Вылазка за кофе"""


class Node(NamedTuple):
    raid: Raid
    row: int
    column: int
    kind: str

    @property
    def index(self):
        return self.row * width(self.raid) + self.column + 1

    @property
    def id(self):
        return f"Miss_Raid_{self.raid.difficulty}_{chr(ord('A') + self.column)}{self.row + 1}"

    @property
    def height(self):
        """From 0 at the first row to 1 at the last."""
        return self.row / (len(self.raid.rows.split()) - 1)

    @property
    def stages(self):
        first, last = self.raid.stages
        return 5 * round((first + (last - first) * self.height) / 5)

    @property
    def hours(self):
        return 1 + self.row // 2

    @property
    def squad(self):
        alike = [node for node in nodes(self.raid) if node.kind == "S"]
        return self.raid.squads[alike.index(self) % len(self.raid.squads)] if self.kind == "S" else ""


def width(raid):
    return len(raid.rows.split()[0])


def nodes(raid):
    return [Node(raid, row, column, kind) for row, kinds in enumerate(reversed(raid.rows.split()))
            for column, kind in enumerate(kinds) if kind != "."]


def nodes_of_kind(kinds):
    return [node for raid in RAIDS for node in nodes(raid) if node.kind in kinds]


def links(raid):
    """Straight up, and to one side, which changes with each row. Every node has a way on that needs no squad."""
    def nearest(node, row, kinds):
        return min((other for other in nodes(raid) if other.row == row and other.kind in kinds),
                   key=lambda other: abs(other.column - node.column))

    found = [(a, b) for a in nodes(raid) for b in nodes(raid)
             if b.row == a.row + 1 and b.column - a.column in (0, 1 if a.row % 2 else -1)]
    for node in nodes(raid):
        if node.height < 1 and not any(a == node and b.kind != "S" for a, b in found):
            found.append((node, nearest(node, node.row + 1, "MB")))
        if node.row > 0 and not any(b == node for _, b in found):
            found.append((nearest(node, node.row - 1, "MBS"), node))
    return sorted((a.index, b.index) for a, b in found)


def node_record(node):
    if node.kind == "B":
        kind = {"node_type": "Barrier", "barrier_id": node.id, "length": node.hours * 60}
    else:
        kind = {"node_type": "Mission", "mission_id": node.id, "length": node.stages}
    marks = {"start_node": node.row == 0, "squad_node": node.kind == "S"}
    return {"index": node.index, **kind, **{name: True for name, holds in marks.items() if holds}}


def grid(raid):
    name, russian_name = raid.name.split("|")
    return {"id": f"Raid_{raid.difficulty}", "name": name, "name_ru": russian_name, "difficulty": RAIDS.index(raid),
            "base_length": width(raid), "battlegroups_count": raid.teams, "players_per_battlegroup": width(raid) + 1,
            "recommended_power": raid.power, "duration_hours": HOURS, "hero_cooldown_hours": raid.rest_hours,
            "reward_template_id": f"RaidRewards_{raid.difficulty}", "reward_cash": round(RANK_CASH * raid.worth),
            "reward_cash_intervals": [dict(zip(("start", "end", "percentage"), share)) for share in RANK_SHARES],
            "edges": [{"from": a, "to": b} for a, b in links(raid)], "nodes": [node_record(node) for node in nodes(raid)]}


def reward_template(raid):
    return {"id": f"RaidRewards_{raid.difficulty}", "rewards": [
        {"index": index, "tier": tier, "completion": completion, "reward_type": "Currency", "reward_tag1": item,
         "value": round(amount * raid.worth)}
        for tier, (completion, *amounts) in TIERS.items()
        for index, (item, amount) in enumerate(zip((SILVER, GOLD), amounts), 1)]}


def write_document(key, records, listed):
    """The items of the list `listed`, which comes last in a record, get a line each."""
    def written(record):
        items = ",\n    ".join(map(json.dumps, record.pop(listed)))
        return f'  {json.dumps(record, ensure_ascii=False)[:-1]}, "{listed}": [\n    {items}]}}'
    text = '{"data": [\n' + ",\n".join(map(written, records)) + "\n]}\n"
    (ASSETS / "server" / "content" / f"{key}.json").write_text(text, encoding="utf-8")


def write_names():
    with open(ASSETS / "locale" / "raid_nodes.csv", "w", encoding="utf-8", newline="") as file:
        sheet = csv.writer(file, lineterminator="\n")
        sheet.writerow(["key", "en_US", "ru_RU"])
        sheet.writerows([f"Raid_{raid.difficulty}", *raid.name.split("|")] for raid in RAIDS)
        for kinds, names in ("MS", MISSION_NAMES), ("B", SUPPLY_RUN_NAMES):
            names = [name.strip().split("|") for name in names.split(";")]
            sheet.writerows([node.id, *names[i % len(names)]] for i, node in enumerate(nodes_of_kind(kinds)))


def write_content():
    write_document("raid_grids", map(grid, RAIDS), "nodes")
    write_document("raid_rewards", map(reward_template, RAIDS), "rewards")
    rules = [{"item_id": f"Raid_{raid.difficulty}", "type": "RaidGrid"} for raid in RAIDS]
    replace_own_records("schedule.json", "item_id", re.compile("Raid_"), rules, grouped=False)
    write_names()
