from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_089_Kennedy", "3Epic", "DPS", "Male|Space|Travelers",
    name=("Captain Jetlag", "Капитан Джетлаг"),
    calling=("Test pilot", "Лётчик-испытатель"),
    bio=("He flew an airliner to the edge of space. Parts of it are still arriving.",
         "Он поднял авиалайнер до границы космоса. Отдельные части прибывают до сих пор."),
    remarks=[
        ("Your nearest exit is above you.", "Ближайший выход — над вами."),
        ("Slight turbulence, folks.", "Лёгкая турбулентность, господа."),
        ("What day is it here?", "Какой тут у вас день?"),
    ],
    weapons=("W_M_AXE_C_01", "W_R_RIF_C_01", "W_S_STG_C_01"),
    favorites=("Rifles", "Axe"),
    backdrop="#7fd6f5",
    tree=[
        ability("Emergency Exit|Аварийный выход", "An airliner's door hits for {VALUE}% of his gun's damage, and again as its slide bursts, which confuses every zombie for {VALUE2} s.", "Дверь самолёта наносит {VALUE}% урона его оружия, и ещё раз, когда выстреливает трап. Он путает всех зомби на {VALUE2} с.", "icon_warning", 45, value=(400, 90), value2=3),
        tuning(1, "First Class|Первый класс", "In a boss's wave without a horde, each of the door's blows adds {VALUE}% of his gun's damage.", "В волне с боссом без орды каждый удар двери сильнее на {VALUE}% урона его оружия.", "icon_skull", value=(100, 40)),
        tuning(2, "Rear Exit|Задняя дверь", "{ABILITY} has a {CHANCE}% chance to drop a second door.", "Умение «{ABILITY}» с шансом {CHANCE}% роняет вторую дверь.", "icon_refresh", chance=(20, 7.5)),
        "damage", "power",
        Perk("Cleared for Take-off|Взлёт разрешён", "When his special weapon is ready, he deals {VALUE}% more damage for {TIMER} s.", "Когда его особое оружие готово, он в течение {TIMER} с наносит на {VALUE}% больше урона.", "buff_damage", "weapon_dmg", value=(15, 5), on="on_own_special_ready", lasts="timer", timer=6, stacks=1),
        "boss", "cooldown", "crit", "night_shift", "reset",
    ])
