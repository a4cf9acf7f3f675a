#!/usr/bin/env python3
"""Writes states.json, the simplified borders of the contiguous states, from the Census Bureau's geometry.

Usage: simplify.py states-10m.json    (the file of that name in the npm package us-atlas)
"""

import cmath
import json
import sys
from itertools import accumulate
from pathlib import Path

LEFT_OUT = {"02", "15", "60", "66", "69", "72", "78"}  # Alaska, Hawaii and the territories.
TOLERANCE_DEGREES = 0.15
SMALLEST_ISLAND_DEGREES = 1.5
SHARPEST_CORNER_RADIANS = 0.75
NARROWEST_BAY_DEGREES = 0.5


def simplified(points):
    """Douglas and Peucker's. The points are complex numbers."""
    if len(points) < 3:
        return points
    first, span = points[0], points[-1] - points[0]
    offsets = [abs(((p - first) / span).imag * span) if span else abs(p - first) for p in points]
    far = offsets.index(max(offsets))
    if offsets[far] < TOLERANCE_DEGREES:
        return [first, points[-1]]
    return simplified(points[:far + 1])[:-1] + simplified(points[far:])


def blunted(points):
    """Without the slivers that are left of narrow inlets, which an outline would fill."""
    for i in range(1, len(points) - 1):
        before, after = points[i - 1] - points[i], points[i + 1] - points[i]
        if abs(cmath.phase(before * after.conjugate())) < SHARPEST_CORNER_RADIANS and abs(before - after) < NARROWEST_BAY_DEGREES:
            return blunted(points[:i] + points[i + 1:])
    return points


def main(source):
    topology = json.loads(Path(source).read_text())
    (scale_x, scale_y), origin = topology["transform"]["scale"], complex(*topology["transform"]["translate"])
    arcs = [[origin + p for p in accumulate(complex(x * scale_x, y * scale_y) for x, y in arc)]
            for arc in topology["arcs"]]

    def is_islet(ring):
        return len(ring) == 1 and max(abs(p - arcs[ring[0]][0]) for p in arcs[ring[0]]) < SMALLEST_ISLAND_DEGREES

    # Neighbours share their arcs, so that they still fit together afterwards. ~n is arc n backwards.
    states = {}
    for state in topology["objects"]["states"]["geometries"]:
        if state["id"] not in LEFT_OUT:
            polygons = state["arcs"] if state["type"] == "MultiPolygon" else [state["arcs"]]
            states[state["properties"]["name"]] = [rings[0] for rings in polygons if not is_islet(rings[0])]
    used = sorted({max(n, ~n) for rings in states.values() for ring in rings for n in ring})
    kept = {n: [[round(p.imag, 2), round(p.real, 2)] for p in blunted(simplified(arcs[n]))] for n in used}

    def block(items):
        return ",\n".join(f'"{key}":{json.dumps(value, separators=(",", ":"))}' for key, value in items.items())

    Path(__file__).with_name("states.json").write_text(
        f'{{"states":{{\n{block(states)}\n}},\n"arcs":{{\n{block(kept)}\n}}}}\n')


if __name__ == "__main__":
    main(sys.argv[1])
