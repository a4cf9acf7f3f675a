"""Reads a server's database from outside, and fails when a rule of guilds or raids is broken.

    audit_server.py DATABASE rules          checks the rules
    audit_server.py DATABASE deeds          prints what real players have done, and fails if they did next to nothing
    audit_server.py DATABASE sent N ITEM    prints how much of the item the letters to the Nth player hold, from 0
"""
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


def sent(database, number, item):
    letters = database.execute("SELECT message FROM letters WHERE player_id = "
                               "(SELECT id FROM players ORDER BY rowid LIMIT 1 OFFSET ?)", [int(number)])
    print(sum(reward["value"] for (letter,) in letters
              for reward in json.loads(letter)["action_definition"]["rewards"] if reward["tag"] == item))


if __name__ == "__main__":
    path, command, *arguments = sys.argv[1:]
    connection = sqlite3.connect(f"file:{path}?mode=ro", uri=True, isolation_level=None)
    # One view for all queries, while the server goes on.
    connection.execute("BEGIN")
    {"rules": rules, "deeds": deeds, "sent": sent}[command](connection, *arguments)
