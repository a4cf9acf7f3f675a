#!/usr/bin/env python3
"""Writes all that is made from the files of roster/. Run it after changing one, and to settle a merge conflict in what
it writes: the heroes' tables, texts, portraits, previews and sound rows, the featured summons and the markets."""

import re
import runpy
import sys
from pathlib import Path

sys.dont_write_bytecode = True
sys.path.append(str(Path(__file__).resolve().parents[1] / "perks"))

import featured
from hero import roster
from sheets import ASSETS, read, write, write_table, write_texts

CRYSTAL_COLORS = {"1Common": "#4baff8", "2Rare": "#d53cf6", "3Epic": "#e4a23d"}
# How the id of every sound of an ability begins.
ABILITY_SOUND = "ability_"

PORTRAITS = """<!-- Each hero's portrait, shard and avatar, drawn from their puppet around the neck. Written by tools/heroes/generate.py. -->
<sheet>
  <defs>
    <g id="crystal" stroke="#1d1626" stroke-width="13" stroke-linejoin="round">
      <path d="M10 -252L150 -160L136 20L-10 92L-146 4L-140 -176z"/>
      <path fill="#ffffff" fill-opacity=".4" stroke="none" d="M10 -244L0 -80L-139 0L-134 -172z"/>
      <path fill="#1d1626" fill-opacity=".22" stroke="none" d="M0 -80L143 -156L130 16L-10 85z"/>
    </g>
    <g id="backdrop">
      <rect x="-120" y="-196" width="240" height="240"/>
      <circle cy="-76" r="108" fill="#ffffff" fill-opacity=".25"/>
    </g>
  </defs>
{}</sheet>
"""

PREVIEWS = """<!-- The puppet that stands for each hero outside of battle. Written by tools/heroes/generate.py. -->
<Template>
  <Object>
    <HeroSpineData>
      <heroPreviews>
{}      </heroPreviews>
    </HeroSpineData>
  </Object>
</Template>
"""


def pictures(hero):
    puppet = f'<puppet skeleton="heroes/{hero.stem}" pose="portrait" origin="head"'
    return (f'  <svg id="{hero.id}" viewBox="-155 -234 310 310">{puppet}/></svg>\n'
            f'  <svg id="S_{hero.id}" width="176" height="176" viewBox="-180 -260 360 360">'
            f'<use href="#crystal" fill="{CRYSTAL_COLORS[hero.rarity]}"/>{puppet} only="head"/></svg>\n'
            f'  <svg id="A_{hero.id}" viewBox="-120 -196 240 240">'
            f'<use href="#backdrop" fill="{hero.backdrop}"/>{puppet}/></svg>\n')


def preview(hero):
    return f'        <Preview heroID="{hero.id}" spineAsset="heroes/{hero.stem}"/>\n'


def write_sound_rows():
    """Gives every recipe of an ability its row, at the top of the table, where the others' new rows do not meet them."""
    recipes = "".join(path.read_text(encoding="utf-8") for path in (ASSETS / "sounds").rglob("*.xml"))
    sounds = sorted(re.findall(f'<sound id="({ABILITY_SOUND}\\w+)"', recipes))
    path = ASSETS / "tables" / "SoundsData.csv"
    header, *rows = read(path)
    others = [row for row in rows if not row[0].startswith(ABILITY_SOUND)]
    write(path, [header] + [(sound, sound, 1) for sound in sounds] + others)


def main():
    heroes = roster()
    write_table("HeroesData", [hero.row() for hero in heroes])
    write_table("SkillTreeData", [row for hero in heroes for row in hero.tree_rows()])
    write_table("OnelinersData", [{"Hero_ID": hero.id, "String_ID": key} for hero in heroes for key in hero.remark_keys()])
    write_texts("roster", [text for hero in heroes for text in hero.texts()])
    for file, frame, line in (("art/portraits.svg", PORTRAITS, pictures), ("templates/Data/HeroPreviews.xml", PREVIEWS, preview)):
        (ASSETS / file).write_text(frame.format("".join(map(line, heroes))), encoding="utf-8")
    write_sound_rows()
    featured.write(heroes)
    runpy.run_path(str(Path(__file__).resolve().parents[1] / "shop" / "markets.py"), run_name="__main__")


if __name__ == "__main__":
    main()
