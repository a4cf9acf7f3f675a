"""The floor plans of the two towers, and the rows that they become. generate.py beside it writes them.

A plan is drawn as the player sees it. `<` `>` `|` `/` and `\\` are one-way paths, which never lead down.

    E  the entry mission    p  peace tokens    k  keys           h  a hero's shards
    M  a mission            t  tokens          c  SIM cards      g  a piece of gear
    B  a barrier            s  sugarloafs      b  blueprints     *  the grand prize

A saved run names its plan and its rule's place in the schedule, so a plan that has shipped is never removed.
"""

from typing import NamedTuple

NODES_PER_FLOOR = 5
KINDS = {"E": "Mission", "M": "Mission", "B": "Barrier"}
PEACE = ("Currency", "Item_030_PeaceToken")
HOURS_ON, HOURS_APART = 6 * 24, 7 * 24


class Tower(NamedTuple):
    mode: str
    schedule_type: str
    location: str
    opens_after: str
    heroes: int
    # Of its missions, on the lowest and the highest floor.
    might: tuple
    # How crowded the lowest floor's waves are, as a place in the story.
    tier: int
    # Peace tokens for a reward node on the lowest floor. Each floor adds as much.
    peace: int
    # After the Unix epoch, a Thursday. Each tower rests a day a week, while the other is open.
    first_start_hour: int


GARDEN = Tower("ToB", "TowerOfBabylon", "Indianapolis", "08_NewOrleans", 3, (6, 3000), 10, 15, 11 * 24 + 10)
SPIRE = Tower("ToD", "TowerOfDoom", "Memphis", "12_Pueblo", 4, (25, 1500000), 20, 20, 7 * 24 + 10)


class Plan(NamedTuple):
    tower: Tower
    number: int
    art_pack: str
    title: str
    background: str
    # Whose shards its `h` nodes pay, in turn from the street up: a hero's id, or a rarity to draw one by.
    heroes: list
    drawing: str

    @property
    def name(self):
        return f"{self.tower.mode}{self.number}"


PLANS = [
    Plan(GARDEN, 1, "Babylon", "String_ToB", "MainStreet", ["H_064_AgentV"], r"""
        c<B<M>p>*
            |
        h<M p B>g
          |/  |
        p<B t<M>p
          |   |
        k<M>p B>s
          |   |
        b<p<M>p>M
            |
        t<B<E>p>s
    """),
    Plan(GARDEN, 2, "Babylon", "String_ToB", "Forest", ["H_065_AgentW"], r"""
        g<p<M>B>*
            |
        B>c p<M>h
        |     |
        M<p<B<M>k
              |
        s<M>b B>p
          |  /
        p<B<M>t>M
           /
        p<E>B>p>s
    """),
    Plan(SPIRE, 1, "Doom", "String_TowerOfDoom", "Swamp", ["H_066_AgentX", "H_063_AgentInsect"], r"""
        h<B<M>p>*
           / \
        c<M p B>g
          |/  |
        p<B k<M>p
          |   |
        s<M>p>M>b
          |
        h<B>M>p>M
           \    |
        p<M>t k<B
          |     |
        b<p<M>B>M
            |
        s<B<E>p>t
    """),
    Plan(SPIRE, 2, "Vegas", "String_TowerOfLuck", "Desert", ["2Rare", "H_067_AgentY"], r"""
        g<B<p<M>*
              |
        h<M>p>M>c
          |
        p<B<M>p>s
            |
        k<M>B<M>p
          |   |
        h<B t<B>b
          |   |
        p<M>k p<M
          |     |
        s<p<M>B>M
             \
        t<B<p<E>p
    """),
]

# English and Russian, by floor. A floor's missions take its names in turn.
ROOMS = {
    "Babylon": [["The Lobby|Вестибюль"], ["Coat Check|Гардероб", "The Buffet|Буфет"], ["Fern Gallery|Зал папоротников"],
                ["The Laundry|Прачечная", "Room Service|Кухня"], ["Honeymoon Suite|Люкс для новобрачных"],
                ["The Roof Garden|Сад на крыше"]],
    "Doom": [["The Cellar|Подвал"], ["The Guardroom|Караулка", "The Pantry|Кладовая"], ["The Library|Библиотека"],
             ["Hall of Mirrors|Зеркальный зал", "The Armory|Оружейная"], ["The Laboratory|Лаборатория", "The Attic|Чердак"],
             ["The Organ Loft|Органный зал"], ["The Clockwork|Часовой механизм"], ["The Belfry|Колокольня"]],
    "Vegas": [["The Foyer|Фойе"], ["Slot Alley|Зал автоматов", "The Cashier|Касса"],
              ["The Lounge|Бар", "Wedding Chapel|Часовня"], ["The Card Room|Карточный зал"],
              ["The Cabaret|Кабаре", "The Pool|Бассейн"], ["High Rollers|Крупные ставки"],
              ["The Vault|Хранилище", "Security|Пост охраны"], ["The Penthouse|Пентхаус"]],
}
BARRIERS = ["Jammed Elevator|Застрявший лифт", "Heap of Furniture|Завал из мебели", "Bolted Door|Дверь на засове",
            "Fallen Stairs|Рухнувшая лестница"]
# What every other mission above the second floor asks of a squad, in turn.
ENTRY_CONDITIONS = ["NO_Tank", "NO_Support", "NO_Leader"]


class Node(NamedTuple):
    index: int
    floor: int
    letter: str
    # Among the plan's nodes of its kind, from 0.
    turn: int

    @property
    def kind(self):
        return KINDS.get(self.letter, "Reward")


def lines_of(plan):
    """From the street up, without their indentation."""
    return [line[8:] for line in reversed(plan.drawing.strip("\n").rstrip().split("\n"))]


def index_at(line, column):
    return line // 2 * NODES_PER_FLOOR + column // 2 + 1


def nodes(plan):
    letters = [letter for line in lines_of(plan)[::2] for letter in line[::2]]
    for place, letter in enumerate(letters):
        alike = [other for other in letters[:place] if KINDS.get(other, other) == KINDS.get(letter, letter)]
        yield Node(place + 1, place // NODES_PER_FLOOR + 1, letter, len(alike))


def floors(plan):
    return len(lines_of(plan)) // 2 + 1


def paths(plan):
    # From the mark to its two ends, in lines and columns.
    steps = {">": (0, 1), "<": (0, -1), "|": (1, 0), "/": (1, 1), "\\": (1, -1)}
    for line, text in enumerate(lines_of(plan)):
        for column, mark in enumerate(text):
            if mark in steps:
                up, right = steps[mark]
                yield index_at(line - up, column - right), index_at(line + up, column + right)


def node_id(plan, node):
    return f"Miss_{plan.name}_{node.kind[0]}{node.turn + 1}"


def of_kind(kind):
    return [(plan, node) for plan in PLANS for node in nodes(plan) if node.kind == kind]


def reward(plan, node):
    floor, peace = node.floor, plan.tower.peace
    return {
        "p": (*PEACE, peace * (floor + 1)),
        "t": ("Token", "Item_001_Token", 200 * floor),
        "s": ("Sugarlof", "Item_004_Sugarlof", 10 + 10 * floor),
        "k": ("Key", "Item_013_Key", 1 + floor // 3),
        "c": ("SimCard", "Item_012_Sim", 1 + floor // 3),
        "b": ("BluePrint", "Item_008_BluePrint_4", 1 + floor),
        "h": ("Hero", plan.heroes[node.turn % len(plan.heroes)], 10),
        "g": ("Weapon" if plan.number % 2 else "Trinket", "3Epic" if floor > 6 else "2Rare", 1),
        "*": (*PEACE, 20 * peace),
    }[node.letter]


def missions(mission, story_id):
    for plan, node in of_kind("Mission"):
        tower = plan.tower
        lowest, highest = tower.might
        might = lowest * (highest / lowest) ** ((node.floor - 1) / (floors(plan) - 1))
        picky = node.floor > 2 and node.turn % 2
        yield mission(node_id(plan, node), tower.location, story_id(tower.opens_after), plan.background, 5 * node.floor,
                      tower.heroes, might, tower.tier + 2 * node.floor, Type=tower.mode, Vision_Distance=-1,
                      Entry_Req=ENTRY_CONDITIONS[node.turn // 2 % len(ENTRY_CONDITIONS)] if picky else "")


def barriers(mine, story_id):
    for plan, node in of_kind("Barrier"):
        tower, floor = plan.tower, node.floor
        # A place that a mine names gets a mine's plate.
        yield mine(node_id(plan, node), "", story_id(tower.opens_after), hours=1 + floor,
                   heroes=min(1 + floor // 2, tower.heroes), stars=2 if floor > 6 else 0, power=200 * (floor + 1),
                   first=(*PEACE, tower.peace // 3 * floor), second=("Sugarlof", "Item_004_Sugarlof", 5 + 5 * floor),
                   Type=tower.mode, Vision_Distance=-1)


def node_rows():
    for plan in PLANS:
        for node in nodes(plan):
            kind, tag, value = reward(plan, node) if node.kind == "Reward" else ("", "", 0)
            yield {"ID": plan.name, "Node_Def": node.index, "Node_Type": node.kind,
                   "Mission_ID": node_id(plan, node) if node.kind == "Mission" else "",
                   "Barrier_ID": node_id(plan, node) if node.kind == "Barrier" else "",
                   "Reward_Type": kind, "Reward_Tag1": tag, "Reward_Tag2": "", "Reward_Tag3": "", "Reward_Tag4": "",
                   "Value": value, "First_Node": int(node.letter == "E")}


def connection_rows():
    return [{"ID": plan.name, "Con_Source": source, "Con_Dest": dest} for plan in PLANS for source, dest in paths(plan)]


def name_rows():
    for plan, node in of_kind("Mission") + of_kind("Barrier"):
        names = ROOMS[plan.art_pack][node.floor - 1] if node.kind == "Mission" else BARRIERS
        english, russian = names[node.turn % len(names)].split("|")
        yield {"key": node_id(plan, node), "en_US": english, "ru_RU": russian}


def schedule_rules():
    for plan in PLANS:
        tower = plan.tower
        period = HOURS_APART * sum(other.tower == tower for other in PLANS)
        yield {"item_id": plan.name, "type": tower.schedule_type, "everyHours": period, "hours": HOURS_ON,
               "offsetHours": (tower.first_start_hour + HOURS_APART * (plan.number - 1)) % period,
               "options": {"tower": {"title": plan.title, "art_pack": plan.art_pack}}}
