#!/usr/bin/env python3
"""Writes assets/templates/Map/Land.xml: the states, coasts, rivers and scenery of the world map.

Run it after tools/missions/generate.py, since the scenery keeps clear of the cities. Points are complex numbers in the
map's world units, 1000 across, from its middle.
"""

import csv
import json
import random
import sys
from collections import Counter
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
sys.path.insert(0, str(ROOT / "tools/missions"))
import albers  # noqa: E402

WIDTH, HEIGHT = 1000, 666.66
INK = "#1d1626"

# The states of each kind of country, its shades, and what grows there.
REGIONS = [
    ("Maine, New Hampshire, Vermont, New York, Massachusetts, Connecticut, Rhode Island, Pennsylvania, New Jersey",
     "#8fce5a #b5d95e #74bf5c #d3d562", "pine pine tree maple maple grave house tuft"),
    ("Delaware, Maryland, District of Columbia, Virginia, West Virginia, North Carolina, Kentucky, Tennessee, Ohio, "
     "Indiana, Missouri, Arkansas", "#9bd45f #7cc45a #bcdc68 #d3d562", "tree tree maple barn grave house tuft tuft"),
    ("South Carolina, Georgia, Florida, Alabama, Mississippi, Louisiana",
     "#62bf78 #84cf74 #52b07c #a4d870", "palm palm reeds reeds tree hand grave"),
    ("Illinois, Iowa, Kansas, Nebraska, Oklahoma, South Dakota, North Dakota",
     "#e8d265 #d3d562 #f2c65c #c2d468", "field field barn tuft tuft hand tree"),
    ("Michigan, Wisconsin, Minnesota, Washington, Oregon, Idaho",
     "#66b87c #83c98a #58a878 #a0d489", "pine pine pine tuft grave"),
    ("Montana, Wyoming, Colorado", "#bcd39a #a9cba4 #d2d6a0 #c9c884", "pine tuft rock rock hand"),
    ("Texas, New Mexico, Arizona, Nevada, Utah, California",
     "#f4bd6c #eda35f #f7d186 #e58f5c", "cactus cactus mesa rock hand grave"),
]
# Latitude and longitude along each.
RIVERS = [
    [(47.2, -95.0), (46.2, -94.3), (44.7, -92.7), (43.4, -91.2), (42.0, -90.2), (40.3, -91.5), (38.8, -90.2),
     (37.0, -89.2), (35.1, -90.1), (33.4, -91.2), (32.3, -91.0), (31.0, -91.6), (30.0, -90.8), (29.6, -89.9)],
    [(46.0, -111.5), (47.8, -110.4), (47.6, -107.8), (48.0, -103.5), (47.2, -101.1), (44.6, -100.5), (42.9, -98.4),
     (42.4, -96.5), (40.2, -95.5), (39.1, -94.6), (39.2, -93.0), (38.6, -92.0), (38.8, -90.2)],
    [(40.4, -80.2), (39.4, -81.3), (38.5, -82.5), (39.0, -84.6), (38.0, -86.2), (37.8, -87.8), (37.0, -89.2)],
    [(39.8, -106.5), (39.0, -109.0), (37.0, -111.3), (36.1, -112.1), (36.0, -114.6), (34.3, -114.3), (32.8, -114.6)],
    [(48.8, -117.9), (47.9, -119.9), (46.2, -119.1), (45.7, -120.8), (45.7, -122.6), (46.2, -123.6)],
]
# Canada and Mexico, roughly. Each reaches under the states, and has one kind of plant.
NEIGHBOURS = [
    ("Canada", "#5fa381", "pine", [
        (48.8, -122.2), (48.3, -97), (47.7, -92), (48.0, -89.7), (48.7, -88.4), (48.8, -86.5), (48.0, -85.9),
        (47.9, -84.9), (46.7, -84.5), (46.25, -83.8), (46.0, -81.6), (44.8, -79.9), (44.5, -80.6), (45.1, -81.5),
        (44.2, -81.7), (43.3, -81.8), (43.0, -82.45), (42.8, -83.2), (42.1, -83.4), (42.1, -82.6), (42.7, -81.3),
        (42.7, -80.3), (42.9, -78.95), (42.9, -78.5), (43.25, -78.9), (43.3, -79.7), (43.9, -79.1), (44.1, -77.3),
        (44.2, -76.3), (44.0, -75.5), (44.3, -72), (45.2, -69), (44.9, -67.2), (45.2, -66.2), (45.7, -64.8),
        (45.2, -64.6), (44.3, -66.1), (43.5, -65.6), (44.6, -63.5), (45.4, -60.9), (46.8, -60.4), (45.8, -62.2),
        (46.4, -64.6), (47.9, -65), (48.9, -64.3), (49.2, -65.6), (49.3, -66.6), (50.3, -66.2), (50.3, -60),
        (54, -55), (60, -70), (60, -135), (54, -130), (50.8, -127.3), (49.9, -124.5), (49.1, -123.1)]),
    ("Mexico", "#b9926f", "cactus", [
        (32.53, -117.12), (33, -116), (33, -111), (32.3, -106), (30.5, -103), (30, -100.5), (26.6, -98), (25.96, -97.2),
        (24, -97.8), (22, -97.7), (19, -96), (16, -97), (19, -104.5), (21.5, -105.3), (23.2, -106.5), (25.6, -109.2),
        (27.8, -110.6), (29, -112.2), (31.2, -113.1), (31.7, -114.7), (30.2, -114.6), (28.4, -112.9), (26, -111.3),
        (24.2, -110.3), (23, -109.6), (24.6, -112.1), (26.2, -112.5), (27.8, -114.9), (28.3, -114.1), (29.8, -115.7)]),
]
RANGES = [
    ("peak", [(48.5, -114.0), (45.5, -112.5), (43.5, -109.8), (40.0, -106.3), (36.5, -105.8)]),
    ("peak", [(47.0, -115.8), (44.3, -114.6), (41.5, -111.3), (38.5, -111.8)]),
    ("peak", [(48.5, -121.0), (44.0, -121.6), (40.5, -121.4), (36.3, -118.4)]),
    ("hill", [(45.4, -69.9), (44.0, -71.6), (42.2, -74.6), (39.5, -79.0), (36.8, -81.8), (34.9, -84.2)]),
]
SCENERY_TRIES, SCENERY_GAP, MOUNTAIN_GAP, CITY_GAP, COAST_GAP = 6000, 12, 11, 14, 6
WAVE_TRIES, WAVE_GAP, OPEN_SEA = 2500, 30, 22


def on_map(x, y):
    return complex((x - 0.5) * WIDTH, (y - 0.5) * HEIGHT)


def place(degrees):
    return on_map(*albers.project(*degrees))


def cross(a, b):
    return (a.conjugate() * b).imag


def sides(ring):
    return zip(ring, ring[1:] + ring[:1])


def contains(ring, p):
    return sum((a.imag > p.imag) != (b.imag > p.imag) and (cross(b - a, p - a) > 0) == (b.imag > a.imag)
               for a, b in sides(ring)) % 2 == 1


def triangles(ring):
    """Cuts off ear after ear. Where simplifying has made the ring cross itself, the thinnest corner is dropped."""
    left = list(range(len(ring)))
    if sum(cross(a, b) for a, b in sides(ring)) < 0:
        left.reverse()

    def turn(corner):
        a, b, c = (ring[n] for n in corner)
        return cross(b - a, c - b)

    def is_ear(corner):
        shape = [ring[n] for n in corner]
        return turn(corner) > 0 and not any(contains(shape, ring[n]) for n in left if ring[n] not in shape)

    while len(left) > 2:
        corners = [(left[i - 2], left[i - 1], left[i]) for i in range(len(left))]
        ear = next(filter(is_ear, corners), None)
        yield from ear or ()
        left.remove((ear or min(corners, key=lambda corner: abs(turn(corner))))[1])


def smoothed(line):
    for _ in range(2):
        line = line[:1] + [a + (b - a) * t for a, b in zip(line, line[1:]) for t in (0.25, 0.75)] + line[-1:]
    return line


def along(line, step):
    for a, b in zip(line, line[1:]):
        count = max(1, round(abs(b - a) / step))
        yield from (a + (b - a) * i / count for i in range(count))


def joined(lines):
    """Lines that meet end to start, as few long ones."""
    lines = [list(line) for line in lines]
    while lines:
        line = lines.pop(0)
        while following := next((other for other in lines if other[0] == line[-1]), None):
            lines.remove(following)
            line += following[1:]
        yield line


def is_clear(p, others, gap):
    return all(abs(p - other) > gap for other in others)


class Country:
    def __init__(self):
        source = json.loads(Path(__file__).with_name("states.json").read_text())
        arcs = {int(n): [place(p) for p in arc] for n, arc in source["arcs"].items()}
        arcs |= {~n: arc[::-1] for n, arc in arcs.items()}
        self.arcs_of = {name: [n for ring in rings for n in ring] for name, rings in source["states"].items()}
        self.rings = [(name, [p for n in ring for p in arcs[n][1:]])
                      for name, rings in source["states"].items() for ring in rings]
        used = Counter(n for numbers in self.arcs_of.values() for n in numbers)
        self.coasts = list(joined(arcs[n] for n in used if ~n not in used))
        self.borders = list(joined(arcs[n] for n in used if ~n in used and n >= 0))
        self.neighbours = [(name, colour, plant, [place(p) for p in ring]) for name, colour, plant, ring in NEIGHBOURS]
        self.foreign_coasts = [ring + ring[:1] for *_, ring in self.neighbours]
        self.regions = {name: (shades.split(), plants.split())
                        for names, shades, plants in REGIONS for name in names.split(", ")}

    def state_at(self, p):
        return next((name for name, ring in self.rings if contains(ring, p)), None)

    def colours(self):
        """For each state, the shade of its region that the fewest neighbours have."""
        chosen = {}
        for name, numbers in self.arcs_of.items():
            taken = [shade for other, shade in chosen.items() if any(~n in self.arcs_of[other] for n in numbers)]
            chosen[name] = min(self.regions[name][0], key=taken.count)
        return chosen


def scenery(country, rivers):
    dice = random.Random(1)
    with open(ROOT / "assets/tables/LocationsData.csv") as table:
        cities = [on_map(float(row["PosX"]), float(row["PosY"])) for row in csv.DictReader(table)]
    shore = [p for line in country.coasts + country.foreign_coasts for p in along(line, 4)]
    water = shore + [p for line in rivers for p in along(line, 4)]
    props = {}

    def has_room(p, gap):
        return is_clear(p, props, gap) and is_clear(p, cities, CITY_GAP) and is_clear(p, water, COAST_GAP)

    def anywhere():
        return on_map(dice.random(), dice.random())

    for kind, ridge in RANGES:
        for p in along([place(p) for p in ridge], 2):
            p += complex(dice.uniform(-9, 9), dice.uniform(-6, 6))
            if has_room(p, MOUNTAIN_GAP) and country.state_at(p):
                props[p] = kind
    for p in (anywhere() for _ in range(SCENERY_TRIES)):
        if (state := country.state_at(p)) and has_room(p, SCENERY_GAP):
            props[p] = dice.choice(country.regions[state][1])
    for p in (anywhere() for _ in range(WAVE_TRIES)):
        plant = next((plant for *_, plant, ring in country.neighbours if contains(ring, p)), None)
        if country.state_at(p):
            continue
        if plant and has_room(p, SCENERY_GAP):
            props[p] = plant
        elif not plant and is_clear(p, props, WAVE_GAP) and is_clear(p, shore + cities, OPEN_SEA):
            props[p] = dice.choice(["wave"] * 14 + ["fin", "boat", "tentacle"])
    return sorted(props.items(), key=lambda prop: -prop[0].imag)


def text(p):
    return f"{p.real:.1f} {p.imag:.1f}"


def elements():
    """From back to front. Renderers of one order and depth are drawn as they were made."""
    country = Country()
    rivers = [smoothed([place(p) for p in river]) for river in RIVERS]

    def strokes(name, lines, colour, width, pen="map_pen", drop=0):
        yield f'<Object name="{name}" pos="0 {-drop}">'
        for line in lines:
            yield (f'  <MapLine sprite="{pen}" color="{colour}" width="{width}" '
                   f'points="{", ".join(map(text, line))}"/>')
        yield "</Object>"

    def area(name, ring, colour):
        if corners := ", ".join(map(str, triangles(ring))):
            yield (f'<Object name="{name}"><MapArea color="{colour}" points="{", ".join(map(text, ring))}" '
                   f'triangles="{corners}"/></Object>')

    shores = country.coasts + country.foreign_coasts
    yield from strokes("Shelf", shores, "#3a7fb5", 34, "map_brush", 2)
    yield from strokes("Shallows", shores, "#4aa3c9", 18, "map_brush", 2)
    yield from strokes("Foam", shores, "#c9f1f0", 7, "map_brush", 2)
    yield from strokes("CliffOutline", shores, INK, 4.2, "map_brush", 1.6)
    yield from strokes("Cliff", shores, "#a8643c", 2.8, "map_brush", 1.6)
    for name, colour, _, ring in country.neighbours:
        yield from area(name, ring, colour)
    yield from strokes("ForeignCoast", country.foreign_coasts, INK, 1.1)
    colours = country.colours()
    for name, ring in country.rings:
        yield from area(name, ring, colours[name])
    yield from strokes("Borders", country.borders, "#4d5a3a", 0.9)
    yield from strokes("Rivers", rivers, "#4aa3c9", 2)
    yield from strokes("Coast", country.coasts, INK, 1.5)
    yield '<Object name="Scenery">'
    for p, kind in scenery(country, rivers):
        yield f'  <Object pos="{text(p)}"><SpriteRenderer sprite="map_{kind}" pixelsPerUnit="9"/></Object>'
    yield "</Object>"


if __name__ == "__main__":
    body = "".join(f"    {line}\n" for line in elements())
    (ROOT / "assets/templates/Map/Land.xml").write_text(
        f"<!-- Written by tools/map/generate.py. -->\n<Template>\n  <Object>\n{body}  </Object>\n</Template>\n")
