#!/usr/bin/env python3
"""Writes the trinket ability and rule tables, the rules' cost columns, and assets/locale/perks.csv."""

import sys

sys.dont_write_bytecode = True

import rules
import trinkets
from sheets import ASSETS, read, write, write_table, write_texts

COLUMN_END = "NULL"
BUFF_TEXTS = [
    ("String_Buff_damage", "damage", "урон"),
    ("String_Buff_health_up", "health up", "здоровье"),
    ("String_Buff_reload_speed", "reload speed", "перезарядка"),
    ("String_Buff_crit_chance", "crit chance", "шанс крита"),
    ("String_Buff_attack_speed", "attack speed", "скорость атаки"),
]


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
    ability_rows, ability_texts = trinkets.build()
    rule_rows, tree_rows, rule_texts = rules.build()
    write_table("TrinketAbilitiesData", ability_rows)
    write_table("RulesData", rule_rows)
    write_table("RulesTreeData", tree_rows)
    write_guide_columns(rules.cost_columns())
    write_texts("perks", BUFF_TEXTS + ability_texts + rule_texts)


if __name__ == "__main__":
    main()
