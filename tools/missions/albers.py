"""The projection of the world map. Cities and the outline both go through project(), so that they agree."""

from math import cos, radians, sin, sqrt

# The Albers equal-area conic that is usual for the contiguous United States.
EARTH_RADIUS_KM = 6371
PARALLELS = radians(29.5), radians(45.5)
ORIGIN_LATITUDE, ORIGIN_LONGITUDE = radians(23), radians(-96)

# The map's frame: the country with a margin of sea, 3 by 2.
LEFT_KM, BOTTOM_KM = -2900, -230
WIDTH_KM, HEIGHT_KM = 5700, 3800

_CONE = (sin(PARALLELS[0]) + sin(PARALLELS[1])) / 2
_C = cos(PARALLELS[0]) ** 2 + 2 * _CONE * sin(PARALLELS[0])


def _radius(latitude):
    return EARTH_RADIUS_KM * sqrt(_C - 2 * _CONE * sin(latitude)) / _CONE


def project(latitude, longitude):
    """From degrees to (x, y) in 0..1 of the frame, from its bottom left corner."""
    radius = _radius(radians(latitude))
    angle = _CONE * (radians(longitude) - ORIGIN_LONGITUDE)
    x = radius * sin(angle)
    y = _radius(ORIGIN_LATITUDE) - radius * cos(angle)
    return (x - LEFT_KM) / WIDTH_KM, (y - BOTTOM_KM) / HEIGHT_KM
