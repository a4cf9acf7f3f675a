"""Reads a server's database from outside, and fails when a rule of guilds or raids is broken.

    audit_server.py DATABASE rules          checks the rules
    audit_server.py DATABASE deeds          prints what real players have done, and fails if they did next to nothing
    audit_server.py DATABASE remember       lets the file keep what `given` needs and the server forgets. Not while it runs
    audit_server.py DATABASE given N ITEM   prints how much of the item the Nth player, from 0, was given in letters, and
                                            for the nodes that they completed in raids: the last two, or all remembered.
                                            A squad that was still out when the raid ended, or its player left, may have
                                            won its prize by itself, so several amounts can be right
"""
import csv
import json
import sqlite3
import sys
from collections import Counter

LEADER = 2
MOST_MEMBERS = 24
NOWHERE = -1
IN_PROGRESS, COMPLETED = 1, 2
REAL = "player_id IN (SELECT id FROM players)"

# Each finds the rows that break its rule.
RULES = {
    "one leader": f"SELECT guild_id FROM guild_members GROUP BY 1 HAVING SUM(rank = {LEADER}) != 1",
    "no guild without members": "SELECT id FROM counted_guilds WHERE members = 0",
    "no guild too full": f"SELECT id FROM counted_guilds WHERE members > {MOST_MEMBERS}",
    "one guild a player": "SELECT player_id FROM guild_members GROUP BY 1 HAVING COUNT(*) > 1",
    "no member applies": "SELECT player_id FROM guild_applications JOIN guild_members USING (player_id)",
    "one raid a guild": "SELECT guild_id FROM raids WHERE running_until IS NOT NULL GROUP BY 1 HAVING COUNT(*) > 1",
    "one letter an occasion": "SELECT player_id FROM letters GROUP BY 1, occasion HAVING COUNT(*) > 1",
    "a raid pays those who scored": "SELECT player_id FROM letters WHERE occasion LIKE 'raid/%' EXCEPT "
    "SELECT player_id FROM raid_scores JOIN letters USING (player_id) WHERE occasion = 'raid/' || raid_id",
}


def raid_faults(database, raid):
    teams = Counter(raider["playerId"] for team in raid["teams"] for raider in team["members"])
    yield from (f"one team a player: {player}" for player, count in teams.items() if count > 1)
    completions = Counter()
    for team in raid["teams"]:
        held = sorted(raider["node"] for raider in team["members"] if raider["node"] != NOWHERE)
        if held != sorted(node["index"] for node in team["nodes"] if node["state"] == IN_PROGRESS):
            yield f"one player a node: {team}"
        completions.update(node["completed_by"] for node in team["nodes"] if node["state"] == COMPLETED)
    scores = Counter(row[0] for row in database.execute("SELECT player_id FROM raid_scores WHERE raid_id = ?",
                                                        [raid["id"]]))
    if scores != completions:
        yield f"a node scores once: {scores} for {completions}"


def rules(database):
    faults = [f"{rule}: {row}" for rule, query in RULES.items() for row in database.execute(query)]
    for (state,) in database.execute("SELECT state FROM raids").fetchall():
        faults += raid_faults(database, json.loads(state))
    if faults:
        sys.exit("broken rules:\n" + "\n".join(faults))


def deeds(database):
    counts = {table: database.execute(f"SELECT COUNT(*) FROM {table} WHERE {REAL}").fetchone()[0]
              for table in ("donations", "donation_claims", "raid_scores", "letters")}
    print(counts)
    if not counts["donations"] or not counts["raid_scores"]:
        sys.exit("the games did too little to prove anything")


def read_asset(path):
    return open(f"../../assets/{path}", encoding="utf-8")


def node_prizes(item):
    """By raid and node, how much of the item clearing it pays for sure."""
    prizes = Counter()
    for stage in csv.DictReader(read_asset("tables/BreadcrumbsData.csv")):
        if stage["Reward_Tag1"] == item:
            prizes[stage["Mission_ID"]] += int(stage["Value"])
    for run in csv.DictReader(read_asset("tables/MiningMissionsData.csv")):
        if run["Reward1"] == item:
            prizes[run["Mission_ID"]] += int(run["Reward1_No"])
    grids = json.load(read_asset("server/content/raid_grids.json"))["data"]
    return {(grid["id"], node["index"]): prizes[node.get("mission_id") or node.get("barrier_id")]
            for grid in grids for node in grid["nodes"]}


def remember(database):
    database.executescript("""
        CREATE TABLE raids_remembered (state TEXT NOT NULL, leaver TEXT);
        CREATE TRIGGER remember_forgotten BEFORE DELETE ON raids
        BEGIN INSERT INTO raids_remembered VALUES (OLD.state, NULL); END;
        CREATE TRIGGER remember_left AFTER INSERT ON raid_leavers
        BEGIN INSERT INTO raids_remembered SELECT state, NEW.player_id FROM raids WHERE running_until IS NOT NULL; END""")


def given(database, number, item):
    (player,) = database.execute("SELECT id FROM players ORDER BY rowid LIMIT 1 OFFSET ?", [int(number)]).fetchone()
    letters = database.execute("SELECT message FROM letters WHERE player_id = ?", [player])
    total = sum(reward["value"] for (letter,) in letters
                for reward in json.loads(letter)["action_definition"]["rewards"] if reward["tag"] == item)
    raids = database.execute("SELECT state, NULL FROM raids").fetchall()
    if database.execute("SELECT 1 FROM sqlite_master WHERE name = 'raids_remembered'").fetchone():
        raids += database.execute("SELECT state, leaver FROM raids_remembered").fetchall()
    prizes = node_prizes(item)
    undecided = []
    for state, leaver in raids:
        raid = json.loads(state)
        for team in raid["teams"]:
            if leaver == player or (raid["ended"] and not leaver):
                undecided += [prizes[raid["gridId"], raider["node"]] for raider in team["members"]
                              if raider["playerId"] == player and raider["node"] != NOWHERE]
            if not leaver:
                total += sum(prizes[raid["gridId"], node["index"]] for node in team["nodes"]
                             if node["state"] == COMPLETED and node["completed_by"] == player)
    totals = {total}
    for prize in undecided:
        totals |= {each + prize for each in totals}
    print(*sorted(totals))


if __name__ == "__main__":
    path, command, *arguments = sys.argv[1:]
    if command == "remember":
        sys.exit(remember(sqlite3.connect(path)))
    connection = sqlite3.connect(f"file:{path}?mode=ro", uri=True, isolation_level=None)
    # One view for all queries, while the server goes on.
    connection.execute("BEGIN")
    {"rules": rules, "deeds": deeds, "given": given}[command](connection, *arguments)
