#!/usr/bin/env python3
"""Writes the skill tree, trinket ability and rule tables, the rules' cost columns, and assets/locale/perks.csv."""

import csv
import sys
from pathlib import Path

sys.dont_write_bytecode = True

import rules
import trees
import trinkets

ASSETS = Path(__file__).resolve().parents[2] / "assets"
COLUMN_END = "NULL"
BUFF_TEXTS = [
    ("String_Buff_damage", "damage", "урон"),
    ("String_Buff_health_up", "health up", "здоровье"),
    ("String_Buff_reload_speed", "reload speed", "перезарядка"),
    ("String_Buff_crit_chance", "crit chance", "шанс крита"),
    ("String_Buff_attack_speed", "attack speed", "скорость атаки"),
]


def read(path):
    with open(path, encoding="utf-8", newline="") as file:
        return list(csv.reader(file))


def write(path, lines):
    with open(path, "w", encoding="utf-8", newline="") as file:
        csv.writer(file, lineterminator="\n").writerows(lines)


def write_table(name, rows):
    """Replaces the rows under the sheet's own header."""
    path = ASSETS / "tables" / f"{name}.csv"
    header = read(path)[0]
    unknown = {column for row in rows for column in row} - set(header)
    if unknown:
        sys.exit(f"{name} has no column {', '.join(sorted(unknown))}")
    write(path, [header] + [[row.get(column, "") for column in header] for row in rows])


def write_guide_columns(replacements):
    """Replaces some columns of the guide and keeps the others."""
    path = ASSETS / "tables" / "GuideData.csv"
    header, *lines = read(path)
    columns = []
    for index, name in enumerate(header):
        cells = [line[index] if index < len(line) else "" for line in lines] + [COLUMN_END]
        columns.append(replacements.get(name, cells[: cells.index(COLUMN_END)]) + [COLUMN_END])
    height = max(map(len, columns))
    write(path, [header] + list(zip(*(column + [""] * (height - len(column)) for column in columns))))


def main():
    talent_rows, talent_texts = trees.build()
    ability_rows, ability_texts = trinkets.build()
    rule_rows, tree_rows, rule_texts = rules.build()
    write_table("SkillTreeData", talent_rows)
    write_table("TrinketAbilitiesData", ability_rows)
    write_table("RulesData", rule_rows)
    write_table("RulesTreeData", tree_rows)
    write_guide_columns(rules.cost_columns())
    texts = BUFF_TEXTS + talent_texts + ability_texts + rule_texts
    write(ASSETS / "locale" / "perks.csv", [("key", "en_US", "ru_RU")] + texts)


if __name__ == "__main__":
    main()
