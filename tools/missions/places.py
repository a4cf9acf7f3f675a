"""Everything that has a plate on the map."""

import sys
from collections import namedtuple

# `key` is the end of the mission id, and `after` the key of the prerequisite.
City = namedtuple("City", "key after name latitude longitude background")

CITIES = [City(*row) for row in [
    ("01_Burlington", "FTUE", "Burlington", 44.48, -73.21, "MainStreet"),
    ("02_Boston", "01_Burlington", "Boston", 42.36, -71.06, "Highway"),
    ("021_Augusta", "02_Boston", "Augusta", 44.31, -69.78, "Farm"),
    ("03_NewYork", "02_Boston", "New York", 40.71, -74.01, "MainStreet"),
    # Somewhat too far south, so that its sign leaves New York's bar free.
    ("031_Philadelphia", "03_NewYork", "Philadelphia", 39.35, -75.55, "Highway"),
    ("04_Richmond", "031_Philadelphia", "Richmond", 37.54, -77.44, "Farm"),
    ("041_Pitsburgh", "04_Richmond", "Pittsburgh", 40.44, -80.0, "Snow"),
    ("05_Raleigh", "04_Richmond", "Raleigh", 35.78, -78.64, "MainStreet"),
    ("051_Charlotte", "05_Raleigh", "Charlotte", 35.23, -80.84, "Highway"),
    ("06_Jacksonville", "05_Raleigh", "Jacksonville", 30.33, -81.66, "Swamp"),
    ("061_Miami", "06_Jacksonville", "Miami", 25.76, -80.19, "MainStreet"),
    ("07_Shreveport", "06_Jacksonville", "Shreveport", 32.53, -93.75, "Swamp"),
    ("071_Atlanta", "07_Shreveport", "Atlanta", 33.75, -84.39, "Highway"),
    ("08_NewOrleans", "07_Shreveport", "New Orleans", 29.95, -90.07, "Swamp"),
    ("081_Jackson", "08_NewOrleans", "Jackson", 32.3, -90.18, "Farm"),
    ("09_Houston", "08_NewOrleans", "Houston", 29.76, -95.37, "Highway"),
    ("091_SanAntonio", "09_Houston", "San Antonio", 29.42, -98.49, "Desert"),
    ("10_Dallas", "09_Houston", "Dallas", 32.78, -96.8, "MainStreet"),
    ("11_Oklahoma", "10_Dallas", "Oklahoma City", 35.47, -97.52, "Farm"),
    ("111_Topeka", "11_Oklahoma", "Topeka", 39.05, -95.68, "Highway"),
    ("12_Pueblo", "11_Oklahoma", "Pueblo", 38.25, -104.61, "Desert"),
    ("121_Springfield", "12_Pueblo", "Springfield", 37.21, -93.29, "Farm"),
    ("13_StLouis", "12_Pueblo", "St. Louis", 38.63, -90.2, "MainStreet"),
    ("131_Kansas", "13_StLouis", "Kansas City", 39.1, -94.58, "Highway"),
    ("14_Lexington", "13_StLouis", "Lexington", 38.04, -84.5, "Farm"),
    ("141_Spokane", "14_Lexington", "Spokane", 47.66, -117.43, "Snow"),
    ("15_Chicago", "14_Lexington", "Chicago", 41.88, -87.63, "MainStreet"),
    ("16_Tucson", "15_Chicago", "Tucson", 32.22, -110.97, "Desert"),
    ("161_Omaha", "15_Chicago", "Omaha", 41.26, -95.93, "Farm"),
    ("17_TwinCities", "161_Omaha", "Twin Cities", 44.98, -93.27, "Highway"),
    ("171_Duluth", "17_TwinCities", "Duluth", 46.79, -92.1, "Snow"),
    ("18_Fargo", "17_TwinCities", "Fargo", 46.88, -96.79, "Snow"),
    ("181_Bowman", "18_Fargo", "Bowman", 46.18, -103.39, "Farm"),
    ("19_SiouxFalls", "18_Fargo", "Sioux Falls", 43.55, -96.73, "MainStreet"),
    ("20_Cheyenne", "19_SiouxFalls", "Cheyenne", 41.14, -104.82, "Highway"),
    ("21_ColoradoS", "20_Cheyenne", "Colorado Springs", 38.83, -104.82, "Snow"),
    ("211_Laramie", "21_ColoradoS", "Laramie", 41.31, -105.59, "Farm"),
    ("22_Bangor", "21_ColoradoS", "Bangor", 44.8, -68.77, "Snow"),
    ("221_Pheonix", "21_ColoradoS", "Phoenix", 33.45, -112.07, "Desert"),
    ("23_SanDiego", "221_Pheonix", "San Diego", 32.72, -117.16, "Highway"),
    ("24_LosAngeles", "23_SanDiego", "Los Angeles", 34.05, -118.24, "MainStreet"),
    ("241_SanFrancisco", "24_LosAngeles", "San Francisco", 37.77, -122.42, "Highway"),
    ("242_Oregon", "241_SanFrancisco", "Oregon City", 45.36, -122.61, "Swamp"),
    ("25_LasVegas", "24_LosAngeles", "Las Vegas", 36.17, -115.14, "Desert"),
    ("251_Reno", "25_LasVegas", "Reno", 39.53, -119.81, "Desert"),
    ("26_SaltLakeCity", "25_LasVegas", "Salt Lake City", 40.76, -111.89, "Highway"),
    ("261_Billings", "26_SaltLakeCity", "Billings", 45.78, -108.5, "Farm"),
    ("27_Boise", "26_SaltLakeCity", "Boise", 43.62, -116.2, "MainStreet"),
    ("271_Helena", "27_Boise", "Helena", 46.59, -112.04, "Snow"),
    ("28_Portland", "27_Boise", "Portland", 45.52, -122.68, "Swamp"),
    ("281_Medford", "28_Portland", "Medford", 42.33, -122.87, "Farm"),
    ("29_Seattle", "28_Portland", "Seattle", 47.61, -122.33, "MainStreet"),
]]


def require_cities(table, cities, column="name"):
    """A misspelt one would be passed over without a word."""
    if unknown := set(cities) - {getattr(city, column) for city in CITIES}:
        sys.exit(f"{table}: places.py has no city with the {column} {', '.join(sorted(unknown))}")


# The first mission, mines, daily missions, events and offers: latitude and longitude by name.
OTHER_PLACES = {
    "Watertown": (43.97, -75.91),
    "Oneonta": (42.8, -75.6),
    "Beckley": (37.78, -81.19),
    "Tallahassee": (30.44, -84.28),
    "Hot Springs": (34.5, -93.05),
    "Midland": (32.0, -102.08),
    "Santa Fe": (35.69, -105.94),
    "Marquette": (46.3, -87.4),
    "Deadwood": (44.38, -103.73),
    "Tonopah": (38.07, -117.23),
    "Buffalo": (42.7, -78.7),
    "Columbus": (39.96, -83.0),
    "Savannah": (32.3, -81.3),
    "Nashville": (36.16, -86.78),
    "Indianapolis": (39.77, -86.16),
    "Detroit": (42.5, -83.6),
    "Memphis": (35.15, -90.05),
    "Birmingham": (33.2, -87.2),
    "Speed Up1": (38.5, -71.0),
    "Speed Up2": (27.2, -87.5),
    "Speed Up3": (48.0, -101.0),
    "Speed Up4": (34.0, -122.5),
    "OfferWall": (35.0, -73.0),
    "ZombieSpinner": (40.3, -67.5),
}

# The icons of those that are no ordinary town, or lie in other country than their battle's scenery.
PLACE_ICONS = {
    "Watertown": "city_Camp",
    "Detroit": "city_Arena",
    "Indianapolis": "TOB_MapIcon_Babylon",
    "Memphis": "city_Tower",
    "Birmingham": "city_Camp",
    **dict.fromkeys(["Oregon City", "Portland"], "city_Forest"),
    **dict.fromkeys(["Buffalo", "Columbus", "Savannah", "Nashville"], "city_Depot"),
}
