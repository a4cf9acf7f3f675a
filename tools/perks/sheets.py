"""Reading and writing the tables and the locale sheets."""

import csv
import re
import sys
from pathlib import Path

ASSETS = Path(__file__).resolve().parents[2] / "assets"


def read(path):
    with open(path, encoding="utf-8", newline="") as file:
        return list(csv.reader(file))


def write(path, lines):
    with open(path, "w", encoding="utf-8", newline="") as file:
        csv.writer(file, lineterminator="\n").writerows(lines)


def write_table(name, rows):
    """Replaces the rows under the sheet's own header."""
    path = ASSETS / "tables" / f"{name}.csv"
    header = read(path)[0]
    unknown = {column for row in rows for column in row} - set(header)
    if unknown:
        sys.exit(f"{name} has no column {', '.join(sorted(unknown))}")
    write(path, [header] + [[row.get(column, "") for column in header] for row in rows])


def write_texts(sheet, texts):
    """Each text is its key, the English and the Russian. A number of seconds shares a line with its unit."""
    texts = [[re.sub(r"(?<=[\d}]) (?=[sс]\b)", "\u00a0", cell) for cell in text] for text in texts]
    write(ASSETS / "locale" / f"{sheet}.csv", [("key", "en_US", "ru_RU")] + texts)
