"""What a talent and a trinket ability have in common."""

# Each is given as a number, or as (at level 1, added by each further level).
AMOUNTS = {"value": "value", "value2": "secondary_value", "timer": "timer", "chance": "chance"}
COLUMNS = {
    "second": "secondary_ability_id", "lasts": "skill_duration_type", "on": "event_trigger", "against": "enemy_type",
    "debuff": "zombie_debuff", "effect": "weapon_effect_to_apply", "heroes": "hero_tag", "weapons": "weapon_tag",
    "stacks": "cap_stack", "tag": "team_condition_tag", "count": "team_condition_number",
    "condition": "team_condition_tag_2", "levels": "max_level",
}
DEFAULTS = {"lasts": "permanent", "on": "none", "against": "All", "debuff": "None", "effect": "None",
            "heroes": "Self", "weapons": "All"}
# The battle reads these as fractions. They are written in percent like the rest, which the second value keeps for the text.
FRACTIONS = {"damage_reduction"}
# A kill's gold is raised twice, for the killer and then for no hero, and a perk for "Team" would count both times.
ANY_KILLER = ""


class Perk:
    """A title, written "English|Russian", a description in each language, and the columns of its row."""

    def __init__(self, title, english, russian, icon, mechanic, **settings):
        self.title = title.split("|")
        self.description = [english, russian]
        if mechanic in FRACTIONS:
            percents = settings["value"]
            settings |= {"value": tuple(percent / 100 for percent in percents), "value2": percents}
            self.description = [text.replace("{VALUE}", "{VALUE2}").replace("{0}", "{1}") for text in self.description]
        self.row = {"icon": icon, "ability_id": "mec_" + mechanic}
        for key, setting in (DEFAULTS | settings).items():
            if key in AMOUNTS:
                initial, increment = setting if isinstance(setting, tuple) else (setting, 0)
                self.row |= {AMOUNTS[key] + "_initial": initial, AMOUNTS[key] + "_increment": increment}
            else:
                self.row[COLUMNS[key]] = "mec_" + setting if key == "second" else setting
