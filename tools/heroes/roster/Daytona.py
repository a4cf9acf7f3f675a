from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_057_Daytona", "1Common", "Support", "Female|Gearheads|Athletes",
    name=("Pit Stop Pia", "Пия Пит-стоп"),
    calling=("Crew chief", "Старший механик"),
    bio=("She can change four tires in nine seconds. She always carries the spare.",
         "Меняет четыре колеса за девять секунд. Запаску всегда носит с собой."),
    remarks=[
        ("Go, go, go!", "Пошёл, пошёл, пошёл!"),
        ("That'll buff right out.", "Это заполируется."),
        ("You're leaking. Hold still.", "У тебя течь. Стой смирно."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_SMG_C_02", "W_S_STG_C_01"),
    favorites=("SMG", "Club"),
    backdrop="#7fd6f5",
    tree=[
        ability("Pit Stop|Пит-стоп", "Reloads the weapons in her teammates' hands and heals them by {VALUE}%.", "Перезаряжает оружие в руках соратников и лечит их на {VALUE}%.", "buff_reload_speed", 30, value=(35, 5)),
        "reload", "team_health", "cooldown",
        Perk("Fresh Tires|Свежая резина", "From each new stage until their next upgrade, heroes attack {VALUE}% faster.", "С нового этапа и до следующего улучшения герой атакует на {VALUE}% быстрее.", "buff_attack_speed", "weapon_att_speed", value=(10, 3), on="on_level_advanced", lasts="until_upgrade", heroes="Team", stacks=1),
        "magazine", "per_gearhead", "shields", "team_revive", "first_aid", "inspire",
    ])
