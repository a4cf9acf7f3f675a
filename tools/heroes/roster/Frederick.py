from hero import Hero, ability, tuning

HERO = Hero(
    "H_022_Frederick", "3Epic", "DPS", "Female|Headliners|Space",
    name=("Stella Nova", "Стелла Нова"),
    calling=("Roller-disco queen", "Королева роллер-диско"),
    bio=("They told her disco was dead. So is everything else, and it's all still moving.",
         "Ей говорили, что диско умерло. Всё остальное тоже — и ничего, шевелится."),
    remarks=[
        ("Clear the floor!", "Освободите танцпол!"),
        ("You call that a dance?", "И это ты зовёшь танцем?"),
        ("Shine on, sugar.", "Сияй, сладкий."),
    ],
    weapons=("W_M_SWD_C_02", "W_R_ASS_C_01", "W_S_RIF_C_02"),
    favorites=("Assault", "Dual Handgun"),
    backdrop="#6a4bd0",
    recruited_in="242_Oregon",
    tree=[
        ability("Mirror Ball|Диско-шар", "For {CHANCE} s, lasers leap from zombie to zombie for {VALUE}% of her gun's damage, or {VALUE2}% beside DJ Piston or Riff.", "В течение {CHANCE} с лазеры бьют зомби по очереди: {VALUE}% урона её оружия, а рядом с Диджеем Пистон или Риффом — {VALUE2}%.", "icon_music", 45, value=(400, 80), value2=(600, 120), chance=5, condition="H_009_Detroit||H_008_Cleveland"),
        "damage",
        tuning(1, "Dazzle|Ослепительный блеск", "Each hit of {ABILITY} has a {CHANCE}% chance to blind.", "Каждое попадание умения «{ABILITY}» с шансом {CHANCE}% ослепляет.", "weapfx_Blind", chance=(20, 10)),
        "power", "dodge", "duration", "per_headliner", "crit", "vs_blinded", "reset", "streak",
    ])
