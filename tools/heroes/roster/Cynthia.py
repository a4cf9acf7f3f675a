from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_085_Cynthia", "2Rare", "DPS", "Female|Headliners|Eggheads",
    name=("Maestra Forte", "Маэстра Форте"),
    calling=("Piano teacher", "Учительница музыки"),
    bio=("Forty years of telling pupils to put some weight into it. Now she demonstrates.",
         "Сорок лет твердила ученикам, что аккорду нужен вес. Теперь показывает сама."),
    remarks=[
        ("That was a flat.", "Вот это бемоль."),
        ("Again, from the top.", "Ещё раз, и сверху."),
        ("Somebody has not practiced.", "Кто-то не занимался дома."),
    ],
    weapons=("W_M_SWD_C_02", "W_R_HDG_C_01", "W_S_RIF_C_02"),
    favorites=("Handgun", "Sword"),
    backdrop="#f2c078",
    tree=[
        ability("Final Chord|Финальный аккорд", "Drops a piano on a strong zombie. It deals {VALUE}% of her gun's damage all around, and scatters them.", "Роняет рояль на сильного зомби. Он наносит всем вокруг {VALUE}% урона её оружия и расшвыривает их.", "icon_music", 35, value=(700, 160)),
        tuning(2, "String Section|Струнная группа", "Harps follow the piano: {VALUE}, each for {VALUE2}% of her gun's damage.", "Вслед за роялем падают арфы: {VALUE}, каждая на {VALUE2}% урона её оружия.", "icon_plus", value=(1, 1), value2=(180, 40), levels=4),
        tuning(1, "Adagio|Адажио", "Each instrument has a {CHANCE}% chance to slow those it hits for 3 s.", "Каждый инструмент с шансом {CHANCE}% замедляет задетых на 3 с.", "weapfx_Slow", chance=(30, 7.5)),
        "damage", "power",
        Perk("Crescendo|Крещендо", "Whenever any hero uses an ability, she deals {VALUE}% more damage for {TIMER} s, up to {STACK_CAP} times.", "Когда любой герой применяет умение, её урон выше на {VALUE}% на {TIMER} с, до {STACK_CAP} раз.", "buff_damage", "weapon_dmg", value=(8, 3), on="on_any_ability", lasts="timer", timer=10, stacks=3),
        "per_headliner", "cooldown", "crit", "vs_debuffed", "boss",
    ])
