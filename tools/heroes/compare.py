#!/usr/bin/env python3
"""Times every hero in the same squad on the same waves, and sets each against the middle one of their rarity and class.

It fails when a hero makes the squad more than twice, or less than half, as fast. docs/balance.md has the figures.
"""

import argparse
import itertools
import re
import shutil
import statistics
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
sys.dont_write_bytecode = True
sys.path.append(str(ROOT / "tools" / "perks"))

from hero import roster

WIDEST_RATIO = 2
NEW_GAME = "include tests/playthroughs/common/unguided.play\nfinish Miss_PvE_FTUE\nsettle\n"


def play(options, folder, seed, script):
    run = subprocess.run([options.runner, "--fps", "30", "--seed", str(seed), "--data-dir", folder], cwd=ROOT, text=True,
                         input=script, capture_output=True)
    if run.returncode:
        sys.exit(run.stderr)
    return run.stdout


def bout(options, new_game, hero, seed):
    """Its waves, seconds and wipes."""
    with tempfile.TemporaryDirectory() as folder:
        shutil.copytree(new_game, folder, dirs_exist_ok=True)
        result = play(options, folder, seed,
                      f"tutorials off\nsettle\nbout {hero.id} {options.mission} {options.stage} {options.level}\n")
    return tuple(map(int, re.search(r"(\d+) waves in (\d+) s with (\d+) wipes", result).groups()))


def measure(options, new_game, hero):
    """Seconds to a wave, and wipes in a bout. A squad that clears nothing is counted one wave."""
    waves, seconds, wipes = map(sum, zip(*(bout(options, new_game, hero, seed + 1) for seed in range(options.seeds))))
    return seconds / max(waves, 1), wipes / options.seeds


def report(kind, results):
    """Prints those of one rarity and class, and returns who is out of line."""
    middle = statistics.median(seconds for stem, seconds, wipes in results)
    print(f"{' '.join(kind)}: {middle:.1f} s a wave in the middle")
    speeds = {}
    for stem, seconds, wipes in sorted(results, key=lambda result: result[1]):
        speeds[stem] = middle / seconds
        print(f"  {stem:<14} {speeds[stem]:5.2f} times as fast {seconds:6.1f} s {wipes:5.1f} wipes")
    return [stem for stem, speed in speeds.items() if not 1 / WIDEST_RATIO <= speed <= WIDEST_RATIO]


def main():
    heroes = {hero.stem: hero for hero in roster()}
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument("heroes", nargs="*", metavar="HERO", help="the end of an id, such as Harvard (default: all)")
    parser.add_argument("--mission", default="Miss_PvE_13_StLouis")
    parser.add_argument("--stage", type=int, default=24, help="the first of the two")
    parser.add_argument("--level", type=int, default=27, help="of the heroes")
    parser.add_argument("--seeds", type=int, default=3, help="how many bouts each hero has")
    parser.add_argument("--jobs", type=int, default=3)
    parser.add_argument("--runner", default=ROOT / "build" / "release" / "playthrough")
    options = parser.parse_args()
    if unknown := set(options.heroes) - set(heroes):
        parser.error(f"there is no hero {', '.join(sorted(unknown))}")

    def kind_of(hero): return hero.rarity, hero.hero_class
    chosen = sorted((heroes[stem] for stem in options.heroes or heroes), key=kind_of)
    outliers = []
    with tempfile.TemporaryDirectory() as new_game, ThreadPoolExecutor(options.jobs) as pool:
        play(options, new_game, 1, NEW_GAME)
        results = pool.map(lambda hero: (hero.stem, *measure(options, new_game, hero)), chosen)
        for kind, alike in itertools.groupby(chosen, kind_of):
            outliers += report(kind, [next(results) for hero in alike])
    if outliers:
        sys.exit("Out of line: " + ", ".join(outliers))


if __name__ == "__main__":
    main()
