"""Rewriting a tool's own records in a server file that others write to as well."""

import json
import re

from sheets import ASSETS


def split_records(source, key):
    """What stands before the list, its records as they are written with their ids, and what follows it."""
    source = re.sub(r"^(<{7}|={7}|>{7}).*\n", "", source, flags=re.M)
    position = start = source.index("[") + 1
    records = []
    while source[position := re.compile(r"[\s,]*").match(source, position).end()] != "]":
        record, end = json.JSONDecoder().raw_decode(source, position)
        records.append((record[key], source[position:end]))
        position = end
    return source[:start], records, source[position:]


def replace_own_records(file, key, own_id, records, grouped):
    """Those that are there already keep their places. New ones follow them if `grouped`, or else go to the end."""
    path = ASSETS / "server" / file
    head, old, tail = split_records(path.read_text(encoding="utf-8"), key)
    waiting = {record[key]: json.dumps(record) for record in records}
    kept, end_of_group = [], 0
    for record_id, written in old:
        if record_id in waiting:
            kept.append(waiting.pop(record_id))
            end_of_group = len(kept)
        # Both sides of a conflict may hold the same record.
        elif not own_id.match(record_id) and written not in kept:
            kept.append(written)
    place = end_of_group if grouped else len(kept)
    kept[place:place] = waiting.values()
    path.write_text(head + "\n  " + ",\n  ".join(kept) + "\n" + tail, encoding="utf-8")
