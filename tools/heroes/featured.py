"""The featured hero and squad summons, with their chests, texts and turns in the schedule.

Every epic hero who drops heads the bill in turn, beside a rare one, so the round grows with the roster. A squad gets its
week once it has a rare and an epic hero who drop. The other records of the server's files are kept as they are written.
"""

import itertools
import re
from dataclasses import dataclass

from server_records import replace_own_records
from sheets import write_texts

OPENING_BILLS = {"Topeka": "Spokane", "Catalina": "Baltimore", "Edison": "Cheyenne", "Harvard": "Florence",
                 "Frederick": "Detroit", "Atlanta": "Fargo", "Henderson": "Barry"}
SQUADS = ["Headliners", "Outdoorsmen", "Civil Servant", "Regulars", "Seafarer", "Eggheads", "Gearheads", "Army", "Space",
          "Athletes", "Travelers"]
RARE, EPIC = "2Rare", "3Epic"
DAILY_RESET_HOUR = 10
BILL_HOURS, SQUAD_HOURS = 3 * 24, 7 * 24
SUGARLOAFS_BY_PULLS = {1: 120, 10: 1080}
TICKET = "Item_012_Sim"
OWN_ID = re.compile(r"(Summon|Chest)_(Hero|Squad)_(?!Regular$|Ten$)")


def shards(amount, weight, *tags):
    return {"type": "Hero", "tags": {f"tag{place + 1}": tag for place, tag in enumerate(tags)}, "value": amount,
            "weight": weight}


def text(key):
    return {"bundled_id": key}


@dataclass
class Offer:
    # What follows "Summon_" and "Chest_" in its ids.
    name: str
    # The fields in which the two kinds differ.
    fields: dict
    prizes: list
    chest_titles: tuple
    own_texts: list

    def chest_ids(self):
        return [f"Chest_{self.name}", f"Chest_{self.name}_Ten"]

    def summon(self):
        record = {"id": "Summon_" + self.name, "subtype": "", "featured": True, "currency": TICKET, **self.fields,
                  "tenx_description": text("String_summon_ten_desc"), "preview_after_mission": "Miss_PvE_FTUE"}
        for button, (chest, (pulls, price)) in enumerate(zip(self.chest_ids(), SUGARLOAFS_BY_PULLS.items()), 1):
            record[f"summon_{button}"] = chest
            record[f"summon_{button}_cost"] = {"value1": pulls, "currency1": TICKET, "value2": price,
                                               "currency2": "Item_004_Sugarlof"}
        return record

    def chests(self):
        content = [shards(10, 0.6, "1Common")] + self.prizes
        return [{"id": chest, "slots": [{"slot": slot + 1, "content": content} for slot in range(pulls)]}
                for chest, pulls in zip(self.chest_ids(), SUGARLOAFS_BY_PULLS)]

    def texts(self):
        return self.own_texts + [(chest, *title) for chest, title in zip(self.chest_ids(), self.chest_titles)]


def bill(star, partner):
    description = f"String_summon_{star.stem}_desc"
    return Offer("Hero_" + star.stem,
                 {"type": "Hero", "order": 3, "featured_hero_1": star.id, "featured_hero_2": partner.id,
                  "title": text("String_summon_spotlight"), "description": text(description),
                  "info": text("String_summon_spotlight_odds"), "art_background": "summon_stage",
                  "active_after_mission": "Miss_PvE_FTUE"},
                 [shards(10, 0.3, partner.id), shards(10, 0.08, star.id), shards(40, 0.02, star.id)],
                 (("Star Call", "Вызов звезды"), ("Ten Star Calls", "Десять вызовов звезды")),
                 [(description, f"In the spotlight: {star.name[0]} and {partner.name[0]}.",
                   f"В центре внимания: {star.name[1]} и {partner.name[1]}.")])


def squad_week(tag):
    word = tag.replace(" ", "")
    return Offer("Squad_" + word,
                 {"type": "Squad", "order": 4, "featured_hero_1": tag, "featured_hero_2": "",
                  "title": text("String_Squad_" + word), "description": text("String_summon_squad_desc"),
                  "info": text("String_summon_squad_odds"), "art_background": "summon_camp",
                  "active_after_mission": "Miss_PvE_03_NewYork"},
                 [shards(10, 0.27, RARE, tag), shards(20, 0.03, RARE, tag), shards(10, 0.1, EPIC, tag)],
                 (("Squad Call", "Вызов отряда"), ("Ten Squad Calls", "Десять вызовов отряда")), [])


def bills(heroes):
    by_stem = {hero.stem: hero for hero in heroes}
    pairs = [(by_stem[star], by_stem[partner]) for star, partner in OPENING_BILLS.items()]
    summoned = [hero for hero in heroes if hero.drops]
    stars = [hero for hero in summoned if hero.rarity == EPIC and hero.stem not in OPENING_BILLS]
    partners = sorted((hero for hero in summoned if hero.rarity == RARE), key=lambda hero: hero.stem in OPENING_BILLS.values())
    pairs += zip(stars, itertools.cycle(partners))
    return [bill(*pair) for pair in pairs]


def squad_weeks(heroes):
    def rarities(tag):
        return {hero.rarity for hero in heroes if hero.drops and tag in hero.tags.split("|")}
    return [squad_week(tag) for tag in SQUADS if {RARE, EPIC} <= rarities(tag)]


def turns(offers, hours):
    return [{"item_id": "Summon_" + offer.name, "type": "Summon", "everyHours": hours * len(offers), "hours": hours,
             "offsetHours": DAILY_RESET_HOUR + hours * turn} for turn, offer in enumerate(offers)]


def write(heroes):
    hero_offers, squad_offers = bills(heroes), squad_weeks(heroes)
    offers = hero_offers + squad_offers
    replace_own_records("content/summons.json", "id", OWN_ID, [offer.summon() for offer in offers], grouped=True)
    replace_own_records("content/chests.json", "id", OWN_ID, [chest for offer in offers for chest in offer.chests()],
                        grouped=True)
    # A run's id is made from its rule's place.
    replace_own_records("schedule.json", "item_id", OWN_ID, turns(hero_offers, BILL_HOURS) + turns(squad_offers, SQUAD_HOURS),
                        grouped=False)
    write_texts("featured", [line for offer in offers for line in offer.texts()])
