"""What sets some of the cities after Duluth apart, so that each is a place for other heroes than the four strongest.

A poster (Battle.xml) or the opening scene tells the player what waits there. The playthrough command `squads` measures
how much a squad that fits gains.
"""

# Columns of the mission table. The smaller a squad, the more each choice counts.
GIANTS = {"Wave_T": "WT_Giants", "Horde_T": "HT_Giants", "Avg_Z": 20, "Special_Z_": 0}
THREATS = {
    # Two at a time, so that what hits a crowd is wasted: for sharpshooters.
    "giants": GIANTS | {"No_Heroes": 3},
    "twins": GIANTS | {"No_Heroes": 2},
    # Each one that blows up hits as hard as the squad's best gun: for heroes who raise everyone's damage.
    "barrels": {"No_Heroes": 3, "Wave_T": "WT_Barrels", "Horde_T": "HT_Barrels", "Avg_Z": 16, "Special_Z_": 0},
    # Each one that falls stops its neighbours: nobody else need hold them.
    "frost": {"No_Heroes": 3, "Wave_T": "WT_Frost", "Horde_T": "HT_Frost", "Avg_Z": 12, "Special_Z_": 0},
    # Short and sharp. The fallen are up again in seconds, so damage counts for more than a tough hide.
    "pairs": {"No_Heroes": 2, "Checkpoints": 50},
    "duels": {"No_Heroes": 1, "Checkpoints": 40, "Wave_T": "WT_Duel", "Avg_Z": 1, "Special_Z_": 0, "Horde_F": 0},
}
CITY_THREATS = {"Fargo": "frost", "Cheyenne": "barrels", "Colorado Springs": "giants", "Laramie": "barrels",
                "Bangor": "giants", "San Francisco": "twins", "Oregon City": "pairs", "Las Vegas": "barrels",
                "Billings": "duels", "Helena": "giants", "Medford": "barrels"}
# How many times their neighbours' might these must ask for to be as hard.
MIGHT = {"giants": 6, "twins": 9, "barrels": 1.4, "frost": 11, "duels": 1.9}


def might(city_name):
    return MIGHT.get(CITY_THREATS.get(city_name), 1)


def columns(city_name):
    return THREATS[CITY_THREATS[city_name]] if city_name in CITY_THREATS else {}
