#!/usr/bin/env python3
"""Writes assets/server/content/events.json, and the events' rules in assets/server/schedule.json.

To make a hero's shards a prize, put the hero into GUESTS: every pair is one week of the themed events' rotation.
"""
import json
import sys
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
sys.dont_write_bytecode = True
sys.path.insert(0, str(ROOT / "tools" / "rewards"))
from stage_rewards import blueprint, keys, read, scrap, shards, sims, sugarloafs, tinfoil, tokens

# Whose shards the themed events pay, a week at a time: a star, whom no summon gives, and a partner. The themes take turns
# under them.
GUESTS = [("H_098_LepSpokane", "H_027_Atlanta"), ("H_128_SantaClaus", "H_007_Cheyenne"), ("H_131_PilgrimShreve", "H_034_Bermuda"),
          ("H_126_Krampus", "H_022_Frederick"), ("H_130_TomTurkey", "H_023_Geneva"), ("H_127_SnowTrooper", "H_011_Edison"),
          ("H_062_CupidShreve", "H_004_Baltimore"), ("H_124_Santa", "H_029_Henderson"), ("H_132_PilgrimTopeka", "H_013_Fargo"),
          ("H_129_NorthPole", "H_039_Laguna"), ("H_125_MrsClaus", "H_037_Phoenix"), ("H_097_StPatrick", "H_001_Spokane")]
PASS_HERO = "H_002_Shreveport"

BURLINGTON, BOSTON, AUGUSTA = "Miss_PvE_01_Burlington", "Miss_PvE_02_Boston", "Miss_PvE_021_Augusta"
NEW_YORK = "Miss_PvE_03_NewYork"
HEROES = {row["ID"]: row for row in read("HeroesData")}
# In hours from the Unix epoch: the daily reset, and that of a Monday.
DAY, WEEK, RESET, MONDAY = 24, 168, 10, 106


def text(key): return {"bundled_id": key}
def hero(hero_id, share): return shards(HEROES[hero_id], share)
def any_hero(rarity, amount): return ("Hero", rarity, amount)
def weapon(tag): return ("Weapon", tag, 1)
def trinket(tag): return ("Trinket", tag, 1)


def task(kind, target, points, of="", shown=None, day=0, featured=""):
    """`of` lists the tags that count. `shown` is the locale key of that list, or of a target that is an id."""
    row = {"type": f"ETask_{kind}", "tag1": str(target), "reward": points, "info": text(f"String_info_{kind}")}
    row["locale_tag1"] = str(target) if isinstance(target, int) else shown or target
    if of:
        row.update(tag2=of, locale_tag2=shown or of)
    if day:
        row["delay_start_hours"] = day * DAY
    if featured:
        row.update(featured_item_id=featured, featured_string=text("String_event_item_tooltip"))
    return row


def tier(points, reward, premium=False):
    row = dict(zip(("reward_type", "tag1", "value"), reward), points_needed=points)
    return {**row, "restriction": "Battlepass"} if premium else row


def event(event_id, name, tasks, tiers, art=None, **fields):
    art = art or name
    record = {"id": event_id, "title": text(f"String_event_{name}"), "description": text(f"String_event_{name}_desc"),
              "layout_theme": "Standard", "border_theme": "Blue", "background": text(f"{art}_backdrop"),
              "tile_pattern": text(f"{art}_tile")}
    if "_Quests" not in event_id:
        record["card"] = text(f"{art}_thumb")
    numbered = lambda rows: [{"index": number, **row} for number, row in enumerate(rows, 1)]
    return {**record, **fields, "tasks": numbered(tasks), "rewards": numbered(tiers)}


def ladder(kind, steps):
    """Tasks and tiers from steps of (target, free rewards, premium rewards). A step's points bring the sum to its target."""
    tasks, tiers, below = [], [], 0
    for target, free, premium in steps:
        tasks.append(task(kind, target, target - below))
        tiers += [tier(target, reward) for reward in free] + [tier(target, reward, True) for reward in premium]
        below = target
    return tasks, tiers


def track(step, rewards):
    return [tier(step * number, reward) for number, reward in enumerate(rewards, 1)]


def beginners():
    tasks = [task("Kill_X_Zombies", 100, 20), task("Use_Abilities_X_Times", 5, 20), task("Grit_Up_Any_Hero_X_Times", 10, 20),
             task("Complete_X_Mission", BURLINGTON, 40, shown="Place_Burlington"), task("Upgrade_Weapon_X_Times", 3, 20),
             task("Start_X_Mines", 1, 20), task("Level_Any_Rule_To_Level_X", 2, 20), task("Summon_Heroes_X_Times", 10, 30),
             task("Complete_X_Mission", BOSTON, 40, shown="Place_Boston"), task("Evolve_Heroes_X_Times", 1, 30),
             task("Cashin_Or_Complete_X_Missions", 3, 40)]
    rewards = [scrap(0, 50), tokens(100), keys(2), sugarloafs(50), sims(3)]
    return event("Event_001_GritUp", "beginners", tasks, track(50, rewards), ui_priority=10, featured1="Item_012_Sim")


def veterans():
    tasks = [task("Complete_X_Mission", NEW_YORK, 60, shown="Place_NewYork"), task("Kill_X_Zombies", 3000, 50),
             task("Equip_A_Trinket_Of_X_Rarity", "1Common", 30), task("Level_Any_Rule_To_Level_X", 5, 40),
             task("Evolve_Weapon_To_X_Stars_With_Weapon_Class_Y", 2, 50, "Ranged", "String_Ranged"),
             task("Own_X_Shards_Of_Hero_Y", 30, 50, "H_017_Charlotte"), task("Complete_X_Daily_Missions", 2, 60),
             task("Complete_Daily_Quests_X_Times", 5, 60), task("Evolve_Heroes_X_Times", 5, 50),
             task("Complete_X_Missions", 3, 50)]
    rewards = [tinfoil(100), blueprint(0, 5), tokens(250), trinket("2Rare"), weapon("2Rare")]
    return event("Event_004_Veterans", "veterans", tasks, track(80, rewards), art="beginners", ui_priority=40,
                 active_after_event="Event_001_GritUp", preview_after_mission=BURLINGTON, featured1="Item_013_Key")


def daily_quests():
    """Each day offers more points than its last tier needs, so one or two tasks may always be left."""
    usual = [task("Kill_X_Zombies", 150, 20), task("Summon_Heroes_X_Times", 1, 20), task("Collect_X_Gold_Offline", 1, 10),
             task("Login_X_Times", 1, 10), task("Start_X_Mines", 1, 20)]
    days = [([task("Beat_X_Waves", 30, 20), task("Use_Abilities_X_Times", 10, 20),
              task("Upgrade_Trinket_Or_Weapon_X_Times", 2, 20), task("Pull_Zombie_Spinner_X_Times", 1, 10)], scrap(0, 40), keys(1)),
            ([task("Grit_Up_Any_Hero_X_Times", 10, 20), task("Summon_Trinkets_Or_Weapons_X_Times", 1, 20),
              task("Kill_X_Zombies_With_Weapon_Class_Y", 100, 20, "Ranged", "String_Ranged"),
              task("Shoot_Down_X_Pidgeons", 2, 10)], scrap(1, 40), sims(1)),
            ([task("Defeat_X_Hordes", 2, 20), task("Use_Abilities_X_Times", 15, 20),
              task("Upgrade_Rules_X_Times", 1, 20), task("Get_X_Items_From_Market", 1, 10)], scrap(2, 40), any_hero("1Common", 5))]
    for number, (tasks, material, prize) in enumerate(days):
        rewards = [tokens(40), material, tinfoil(25), sugarloafs(15), prize]
        record = event(f"Event_100_Daily_Quests_{number + 1}", "daily", usual + tasks, track(20, rewards), art="quests")
        yield record, (len(days) * DAY, DAY, RESET + number * DAY)


def weekly_quests():
    tasks = [task("Kill_X_Zombies", 2000, 80), task("Beat_X_Waves", 300, 80), task("Use_Abilities_X_Times", 80, 60),
             task("Complete_Daily_Quests_X_Times", 4, 100), task("Start_X_Mines", 5, 60), task("Summon_Heroes_X_Times", 7, 60),
             task("Summon_Trinkets_Or_Weapons_X_Times", 5, 60), task("Cashin_Or_Complete_X_Missions", 3, 60),
             task("Start_X_Daily_Missions", 3, 60), task("Scrap_Trinketrs_Or_Weapons_X_Times", 2, 40),
             task("Pull_Zombie_Spinner_X_Times", 5, 40), task("Shoot_Down_X_Pidgeons", 10, 40), task("Donate_X_Times", 3, 40),
             task("Participate_In_X_Raids", 1, 20), task("Complete_X_Nodes_In_Raids", 3, 40)]
    rewards = [tokens(150), blueprint(1, 3), keys(2), sugarloafs(75), sims(3)]
    return event("Event_101_Weekly_Quests", "weekly", tasks, track(100, rewards), art="quests")


def road_pass():
    """Four weeks of quests offer about 7,300 points, and the last step needs 4,000."""
    free = [tokens(80), scrap(0, 80), keys(1), tinfoil(60), sims(1), blueprint(0, 3), scrap(1, 80), sugarloafs(30),
            scrap(2, 80), weapon("2Rare")]
    paid = [sims(2), tokens(250), sugarloafs(60), keys(2), hero(PASS_HERO, 0.25), tinfoil(200), blueprint(2, 4), sims(2),
            sugarloafs(60), hero(PASS_HERO, 0.25)]
    steps = [(200 * (i + 1), [free[i % 10]], [paid[i % 10]]) for i in range(20)]
    steps[0] = (30, *steps[0][1:])
    steps[9][2].append(trinket("3Epic"))
    steps[19] = (4000, [hero(PASS_HERO, 0.25), sugarloafs(50)], [paid[9], weapon("3Epic"), sugarloafs(200)])
    return event("Event_200_RoadPass", "pass", *ladder("Gain_X_DailyWeekly_XP", steps), ui_priority=30,
                 layout_theme="BattlepassGatcha", task_auto_claim=True, battlepass_sku="premium_pass_5",
                 map_icon=text("pass_icon"), preview_after_mission=BOSTON, active_after_mission=AUGUSTA,
                 featured1=PASS_HERO)


def guest_ladder(kind, unit, icon, guests):
    """Pays what unlocks the star, and a quarter of that for the partner."""
    star, partner = guests
    rewards = [[tokens(40)], [scrap(0, 50)], [hero(partner, 0.25)], [tinfoil(40)], [scrap(1, 60), scrap(2, 60)],
               [hero(star, 0.5)], [blueprint(0, 3)], [keys(1)], [tokens(120), sugarloafs(20)], [hero(star, 0.5), sims(1)]]
    targets = [1, 3, 6, 10, 15, 21, 28, 37, 48, 60]
    tasks, tiers = ladder(kind, [(unit * target, free, []) for target, free in zip(targets, rewards)])
    return tasks, tiers, {"layout_theme": "Gatcha", "task_auto_claim": True, "progress_caret_icon": icon}


def guest_track(guests, prize):
    """Likewise."""
    star, partner = guests
    return track(60, [tokens(120), hero(partner, 0.25), tinfoil(80), hero(star, 1), prize])


def harvest(guests): return guest_ladder("Kill_X_Zombies", 50, "icon_skull", guests)
def tide(guests): return guest_ladder("Beat_X_Waves", 10, "tide_icon", guests)


def gun_show(guests):
    prize = "W_R_STG_R_03"
    tasks = [task("Kill_X_Zombies_With_Weapon_Class_Y", 800, 60, "Ranged", "String_Ranged", featured=prize),
             task("Upgrade_Weapon_X_Times", 5, 50), task("Summon_Trinkets_Or_Weapons_X_Times", 3, 50),
             task("Kill_X_Zombies_With_Weapon_Class_Y", 50, 50, "Melee", "String_Melee", day=1),
             task("Kill_X_Zombies_With_Weapon_Type_Y", 300, 60, "Shotgun", day=2),
             task("Scrap_Trinketrs_Or_Weapons_X_Times", 1, 40, day=3), task("Defeat_X_Hordes", 8, 60, day=4)]
    return tasks, guest_track(guests, weapon(prize)), {"featured1": prize, "featured2": ""}


def talent_night(guests):
    headliners = ("Headliners", "String_Squad_Headliners")
    tasks = [task("Use_Abilities_X_Times", 60, 60), task("Kill_X_Zombies_By_Heroes_With_Tag_Y", 300, 60, *headliners),
             task("Grit_Up_X_Times_Heroes_With_Tag_Y", 20, 50, "Support"),
             task("Use_Abilities_X_Times_By_Heroes_With_Tag_Y", 20, 50, "Tank", day=1),
             task("Start_X_Mines_Containing_Heroes_With_Tag_Y", 1, 40, "DPS", day=2),
             task("Earn_X_Currency_Of_Y_Type", 200, 50, "Item_001_Token", day=3), task("Summon_Heroes_X_Times", 3, 60, day=4)]
    return tasks, guest_track(guests, sims(2)), {}


def themed_events():
    themes = [harvest, gun_show, tide, talent_night]
    # Whole rounds of the themes, so that a week keeps its theme however many guests there are.
    weeks = -(-len(GUESTS) // len(themes)) * len(themes)
    for number in range(weeks):
        theme, guests = themes[number % len(themes)], GUESTS[number % len(GUESTS)]
        tasks, tiers, fields = theme(guests)
        fields = {**dict(zip(("featured1", "featured2"), guests)), **fields}
        name = theme.__name__
        record = event(f"Event_{301 + number}_{name.title().replace('_', '')}", name, tasks, tiers, ui_priority=20,
                       border_theme="Orange", map_icon=text(f"{name}_icon"), preview_after_mission=BURLINGTON,
                       active_after_mission=BOSTON, **fields)
        # From Thursday to Thursday, so that the week has two fresh starts.
        yield record, (weeks * WEEK, WEEK, RESET + number * WEEK)


def write_content(records):
    def block(record):
        head = json.dumps({key: value for key, value in record.items() if key not in ("tasks", "rewards")})[:-1]
        rows = lambda key: f'   "{key}": [\n' + ",\n".join(f"    {json.dumps(row)}" for row in record[key]) + "]"
        return f"  {head},\n{rows('tasks')},\n{rows('rewards')}}}"
    content = '{"data": [\n' + ",\n".join(map(block, records)) + "\n]}\n"
    (ROOT / "assets/server/content/events.json").write_text(content, encoding="utf-8")


def write_schedule(periods):
    """A rule's place in the file is part of its runs' ids, so a rule that is there stays where it is."""
    path = ROOT / "assets/server/schedule.json"
    wanted = {event_id: {"item_id": event_id, "type": "Event", **dict(zip(("everyHours", "hours", "offsetHours"), period))}
              for event_id, period in periods.items()}
    rules = [wanted.pop(rule["item_id"], None) if rule["type"] == "Event" else rule for rule in json.loads(path.read_text())]
    if None in rules:
        sys.exit("An event has left the content: give its rule in schedule.json to another event, or remove it by hand.")
    path.write_text("[\n" + ",\n".join(f"  {json.dumps(rule)}" for rule in rules + list(wanted.values())) + "\n]\n")


def main():
    events = [(beginners(), ()), (veterans(), ()), *daily_quests(), (weekly_quests(), (WEEK, WEEK, MONDAY)),
              (road_pass(), (4 * WEEK, 4 * WEEK, MONDAY)), *themed_events()]
    write_schedule({record["id"]: period for record, period in events})
    write_content([record for record, period in events])


if __name__ == "__main__":
    main()
