from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_043_Worcester", "2Rare", "Tank", "Male|Eggheads",
    name=("Sir Percy", "Сэр Перси"),
    calling=("Armor-museum guide", "Экскурсовод оружейного музея"),
    bio=("He tried on exhibit nine for a minute, and the buckles rusted shut. It has worked out well.",
         "Он на минутку примерил экспонат номер девять, а пряжки заржавели. Вышло удачно."),
    remarks=[
        ("Do not touch the exhibits!", "Экспонаты руками не трогать!"),
        ("Fifteenth century. Still works.", "Пятнадцатый век, а работает."),
        ("The tour ends here.", "Экскурсия окончена."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_BOW_C_02", "W_S_HVM_C_03"),
    favorites=("Bow", "Sword"),
    backdrop="#5b7fd0",
    tree=[
        ability("Siege Bolt|Осадный болт", "Fires his gun at the strongest zombie for {VALUE}% more damage.", "Стреляет из своего оружия в сильнейшего зомби с уроном выше на {VALUE}%.", "weapfx_Pierce", 30, value=(1700, 400)),
        "health", "double", "armor",
        Perk("Arrow Slit|Бойница", "+{VALUE2}% critical chance.", "+{VALUE2}% к шансу крита.", "icon_crosshair", "aim_improvement", second="weapon_crit_ch", value=(4, 2), value2=(4, 2)),
        "boss", "bodyguard",
        Perk("Well Tempered|Закалка", "Each hit that he takes cuts the damage of the next by {VALUE}% for {TIMER} s, up to {STACK_CAP} times.", "Каждый полученный удар снижает урон по нему на {VALUE}% на {TIMER} с, до {STACK_CAP} раз.", "icon_shield", "damage_reduction", value=(2, 0.5), on="on_self_hit", lasts="timer", timer=5, stacks=4),
        "cooldown", "two_eggheads", "front_armor",
    ])
