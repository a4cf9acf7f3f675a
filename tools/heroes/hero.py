"""What a file of roster/ says about its hero. docs/adding.md has the steps."""

import runpy
import sys
from dataclasses import dataclass, field
from pathlib import Path

from perk import Perk
from talents import TALENTS

# The table begins with these, in this order, and hard cities pay their shards in turn. The others follow by number.
STORY_CAST = """Billings Houston Spokane Shreveport Topeka Charlotte Arlington Baltimore Barry Catalina Cheyenne Cleveland
    Detroit Bangor Edison ElPaso Fargo Florence Harvard Flushing Folsom Frederick Geneva Fremont GreenBay Greenwich Atlanta
    Hanford Henderson Hidalgo Indiana Indianapolis Yuma Bermuda Franklin Princeton Cody Phoenix Kensington Laguna""".split()

DAMAGE_AND_HEALTH = {"Tank": (0.8, 160), "DPS": (1.25, 80), "Support": (1, 100)}
ABILITY_NODE = 6
# The other nodes in the order of a hero's `tree`: outward from the ability, with the hero level each asks for.
NODE_LEVELS = {5: 0, 7: 0, 3: 5, 4: 5, 8: 10, 9: 10, 1: 20, 2: 20, 10: 30, 11: 30}


def ability(title, english, russian, icon, cooldown, **settings):
    """The timer of this node is the cooldown. What its other amounts mean is up to the ability's class."""
    return Perk(title, english + " Recharges in {TIMER} s.", russian + " Зарядка: {TIMER} с.", icon,
                "hero_active_power", timer=cooldown, levels=10, **settings)


def tuning(number, title, english, russian, icon, **settings):
    """A talent that the ability's class reads as its first, second or third enhancement."""
    return Perk(title, english, russian, icon, "ability_enhancement" + ("" if number == 1 else str(number)), **settings)


@dataclass
class Hero:
    """Every text is a pair: English and Russian."""

    id: str
    rarity: str
    hero_class: str
    tags: str
    name: tuple
    calling: tuple
    bio: tuple
    remarks: list
    # The ids of the melee, the ranged and the special weapon.
    weapons: tuple
    # Two weapon types.
    favorites: tuple
    # The colour behind the avatar.
    backdrop: str
    # The ability, then ten talents: each a Perk, or the name of one in perks/talents.py.
    tree: list
    # The key of the story city that unlocks them, in missions/places.py.
    recruited_in: str = ""
    # Whether a chest that asks only for a rarity or a squad may give them.
    drops: bool = True
    # For a hero who does not drop: how the id of the event, tower or market that gives them begins. The guard checks it.
    won_in: str = ""
    # Cells of HeroesData that differ from the usual.
    columns: dict = field(default_factory=dict)

    @property
    def number(self):
        return int(self.id.split("_")[1])

    @property
    def stem(self):
        """What the hero's files are called."""
        return self.id.split("_", 2)[2]

    def row(self):
        damage, health = DAMAGE_AND_HEALTH[self.hero_class]
        drops = str(self.drops).upper()
        return {"ID": self.id, "heroName": self.name[0], "No": self.number, "Import": "TRUE", "rarity": self.rarity,
                "CanDrop": drops, "CanDropGen2": drops, "desc_id": self.id + "_desc", "long_desc_id": self.id + "_bio",
                "stars": 0, "class": self.hero_class, "baseDamage": damage, "baseHealth": health, "tags": self.tags,
                "unlock_required_stars": 1, "is_super_hero": "FALSE", "Ribbon": "None",
                **dict(zip(("def_Melee", "def_Range", "def_Special"), self.weapons, strict=True)),
                **dict(zip(("favorite_weapon1", "favorite_weapon2"), self.favorites, strict=True))} | self.columns

    def nodes(self):
        """The perks of the tree with their numbers, in the table's order."""
        perks = [TALENTS[talent] if isinstance(talent, str) else talent for talent in self.tree]
        return sorted(zip([ABILITY_NODE, *NODE_LEVELS], perks))

    def tree_rows(self):
        return [{"hero_id": self.id, "hero_min_level": NODE_LEVELS.get(number, 0), "max_level": 9} | perk.row
                for number, perk in self.nodes()]

    def remark_keys(self):
        return [f"{self.id}_oneliner_{number + 1}" for number in range(len(self.remarks))]

    def texts(self):
        texts = [(self.id, *self.name), (self.id + "_desc", *self.calling), (self.id + "_bio", *self.bio)]
        texts += [(key, *remark) for key, remark in zip(self.remark_keys(), self.remarks)]
        for number, perk in self.nodes():
            texts += [(f"SkillT_{self.id}{number}", *perk.title), (f"S_{self.id}{number}", *perk.description)]
        return texts


def roster():
    """Every hero of roster/, in the table's order."""
    heroes = {}
    for path in sorted((Path(__file__).parent / "roster").glob("*.py")):
        hero = runpy.run_path(str(path))["HERO"]
        if hero.stem != path.stem:
            sys.exit(f"{path.name}: the file of {hero.id} must be called {hero.stem}.py")
        if len(hero.tree) != 1 + len(NODE_LEVELS):
            sys.exit(f"{path.name}: a tree is the ability and {len(NODE_LEVELS)} talents, not {len(hero.tree) - 1}")
        if not (hero.drops or hero.won_in):
            sys.exit(f"{path.name}: a hero who does not drop needs `won_in`")
        if heroes.setdefault(hero.number, hero) is not hero:
            sys.exit(f"{path.name}: {heroes[hero.number].id} has that number already")
    places = {stem: place for place, stem in enumerate(STORY_CAST)}
    return sorted(heroes.values(), key=lambda hero: (places.get(hero.stem, len(places)), hero.number))
