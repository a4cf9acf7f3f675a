from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_096_Newark", "1Common", "DPS", "Male|Regulars|Gearheads",
    name=("Heave-Ho Hugo", "Хьюго Раз-Два"),
    calling=("Furniture mover", "Грузчик мебели"),
    bio=("Ninth floor, no elevator. One day he noticed the window, and his career took off.",
         "Девятый этаж без лифта. Однажды он заметил окно, и карьера пошла в гору."),
    remarks=[
        ("Where do you want it?", "Куда ставить?"),
        ("It was scratched already.", "Царапина уже была."),
        ("Look out below!", "Поберегись!"),
    ],
    weapons=("W_M_CLB_C_01", "W_R_STG_C_02", "W_S_STG_C_01"),
    favorites=("Shotgun", "Club"),
    backdrop="#8fe265",
    tree=[
        ability("Moving Day|Переезд", "Lets go of a piano over a strong zombie. It deals {VALUE}% of his gun's damage all around, and scatters them.", "Отпускает рояль над сильным зомби. Он наносит всем вокруг {VALUE}% урона его оружия и расшвыривает их.", "icon_home", 30, value=(500, 110)),
        tuning(2, "Odds and Ends|Прочая мебель", "More furniture follows the piano: {VALUE}, each for {VALUE2}% of his gun's damage.", "Следом летит мебель: {VALUE} шт., каждая на {VALUE2}% урона его оружия.", "icon_plus", value=(2, 1), value2=(80, 20), levels=4),
        "damage",
        tuning(3, "Loose Nails|Торчащие гвозди", "Each piece has a {CHANCE}% chance to make those it hits bleed.", "Каждый предмет с шансом {CHANCE}% вызывает у задетых кровотечение.", "weapfx_Bleed", chance=(15, 5)),
        "knockback", "power",
        Perk("Lift Together|Взяли!", "After a teammate's melee kill, deals {VALUE}% more damage for {TIMER} s, up to {STACK_CAP} times.", "Когда соратник убивает в ближнем бою, урон выше на {VALUE}% на {TIMER} с, до {STACK_CAP} раз.", "buff_damage", "weapon_dmg", value=(8, 3), on="on_other_melee_kill", lasts="timer", timer=8, stacks=3),
        "health", "cooldown", "horde", "with_walt",
    ])
