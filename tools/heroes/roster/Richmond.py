from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_072_Richmond", "3Epic", "Support", "Male|Eggheads|Space",
    name=("Doc Twenty", "Док Единица"),
    calling=("Optometrist to astronauts", "Окулист космонавтов"),
    bio=("He passed forty astronauts as fit to fly, and can read the bottom line from orbit.",
         "Допустил к полётам сорок космонавтов, а нижнюю строчку читает с орбиты."),
    remarks=[
        ("Better like this? Or like this?", "Так лучше? Или так?"),
        ("Cover one eye. Oh, it fell out.", "Закройте один глаз. А, он выпал."),
        ("You never saw that coming.", "Этого вы не разглядели."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_RIF_C_01", "W_S_STG_C_01"),
    favorites=("Rifles", "Handgun"),
    backdrop="#6fd0e8",
    tree=[
        ability("Perfect Vision|Стопроцентное зрение", "The team gains {VALUE}% critical chance for {VALUE2} s. Has a {CHANCE}% chance to recharge everyone else's ability.", "Отряд на {VALUE2} с получает +{VALUE}% к шансу крита. С шансом {CHANCE}% сразу заряжает умения соратников.", "buff_crit_chance", 55, value=(35, 5), value2=8, chance=(25, 4)),
        "crit",
        Perk("Fine Print|Мелкий шрифт", "The team's critical hits deal {VALUE}% more damage.", "Критический урон отряда выше на {VALUE}%.", "icon_crosshair", "weapon_crit_val", value=(10, 5), heroes="Team"),
        Perk("In Focus|В фокусе", "Each of his critical hits adds {VALUE}% to the team's damage for {TIMER} s, up to {STACK_CAP} times.", "Каждый его крит даёт отряду +{VALUE}% урона на {TIMER} с, до {STACK_CAP} раз.", "buff_damage", "weapon_dmg", value=(3, 1), on="on_own_crit", lasts="timer", timer=6, heroes="Team", stacks=4),
        "duration", "boss_crit", "two_eggheads", "focus", "cooldown", "inspire", "same_squad",
    ])
