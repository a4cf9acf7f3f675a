from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_119_Roswell", "3Epic", "DPS", "Male|Army|Space|Leader",
    name=("General Static", "Генерал Помеха"),
    calling=("Commander of obsolete satellites", "Командующий списанными спутниками"),
    bio=("He has four thousand old satellites to dispose of, and at last a good place to put them.",
         "Ему надо списать четыре тысячи старых спутников, и наконец-то нашлось куда."),
    remarks=[
        ("That was a weather balloon.", "Это был метеозонд."),
        ("The glow is perfectly normal.", "Свечение в пределах нормы."),
        ("What goes up is government property.", "Всё, что упало, — казённое."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_RIF_C_01", "W_S_RIF_C_02"),
    favorites=("Rifles", "Assault"),
    backdrop="#a3c464",
    tree=[
        ability("Re-entry|Сход с орбиты", "A satellite crashes with a critical hit on every zombie, then radiates for {VALUE} s: {VALUE2}% of his gun's damage each second.", "Спутник падает, нанося крит каждому зомби, и в течение {VALUE} с облучает их: {VALUE2}% урона его оружия в секунду.", "icon_warning", 50, value=(5, 0.25), value2=(70, 7)),
        "damage", "power",
        tuning(2, "Hot Zone|Зона заражения", "For {TIMER} s after the crash, zombies have {VALUE}% less health for each Army hero in the team.", "На {TIMER} с после падения у зомби на {VALUE}% меньше здоровья за каждого армейца в отряде.", "Army", value=(4, 0.75), timer=8, chance=100),
        "crit", "duration",
        Perk("Covering Fire|Огневая поддержка", "When another hero's special weapon is ready, he deals {VALUE}% more damage for {TIMER} s.", "Когда у соратника готово особое оружие, его урон в течение {TIMER} с выше на {VALUE}%.", "buff_damage", "weapon_dmg", value=(10, 4), on="on_other_special_ready", lasts="timer", timer=5, stacks=1),
        "cooldown", "boss", "rally", "horde",
    ])
