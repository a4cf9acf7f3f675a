#!/usr/bin/env python3
"""Draws a strip of frames of a hero's ability, tapped in a real battle beside Big Walt. Needs ImageMagick's montage."""

import argparse
import shutil
import subprocess
import sys
import tempfile
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
sys.dont_write_bytecode = True
sys.path.append(str(ROOT / "tools" / "perks"))

from hero import roster

USE_BUTTON = "Card0/AbilityBase/Ability/Use"
# The road, of a screen of 540x960.
CROP = "540x520+0+120"
COLUMNS = 4


def script(hero, options, shots):
    companion = "Dottie" if hero.stem == "Billings" else "Big Walt"
    lines = ["include tests/playthroughs/common/unguided_first_mission.play", f"give {hero.id} 40",
             "include tests/playthroughs/common/pick_for_burlington.play", f'tap "{hero.name[0]}"', f'tap "{companion}"',
             'tap "Fight!"', f"await {USE_BUTTON} 3m", f"crowd {options.zombies} 3m", f"tap {USE_BUTTON}"]
    for shot in shots:
        lines += [f"wait {options.interval}s", f'shot "{shot}"']
    return "\n".join(lines) + "\n"


def main():
    heroes = {hero.stem: hero for hero in roster()}
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument("hero", choices=heroes, metavar="HERO", help="the end of the id, such as Harvard")
    parser.add_argument("output", help="the PNG to write")
    parser.add_argument("--frames", type=int, default=12)
    parser.add_argument("--interval", type=float, default=0.25, help="seconds between frames")
    parser.add_argument("--zombies", type=int, default=3, help="how many must be in play before the tap")
    parser.add_argument("--seed", default="1")
    parser.add_argument("--runner", default=ROOT / "build" / "release" / "playthrough")
    options = parser.parse_args()
    if not shutil.which("montage"):
        sys.exit("montage is missing: install imagemagick")

    with tempfile.TemporaryDirectory() as folder:
        shots = [f"{folder}/{(frame + 1) * options.interval:.2f}s.png" for frame in range(options.frames)]
        run = subprocess.run([options.runner, "--size", "540x960", "--seed", options.seed], cwd=ROOT, text=True,
                             input=script(heroes[options.hero], options, shots))
        if run.returncode:
            sys.exit(run.returncode)
        subprocess.run(["montage", "-label", "%t", *(f"{shot}[{CROP}]" for shot in shots), "-tile", f"{COLUMNS}x",
                        "-geometry", "400x+2+2", options.output], check=True)


if __name__ == "__main__":
    main()
