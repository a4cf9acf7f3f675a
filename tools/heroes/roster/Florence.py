from hero import Hero, ability, tuning

HERO = Hero(
    "H_015_Florence", "2Rare", "Support", "Female|Leader|Army",
    name=("Sarge Flo", "Сержант Фло"),
    calling=("Drill sergeant", "Сержант-инструктор"),
    bio=("Retired, in theory. When she shouts, even the dead stand up straighter.",
         "Теоретически в отставке. От её крика даже мертвецы выпрямляют спину."),
    remarks=[
        ("Stand up straight when I shoot you!", "Стоять смирно, когда я стреляю!"),
        ("Drop and give me twenty!", "Упал, отжался!"),
        ("Did I say you could groan?", "Я разрешала стонать?"),
    ],
    weapons=("W_M_SWD_C_01", "W_R_ASS_C_01", "W_S_STG_C_01"),
    favorites=("Assault", "Shotgun"),
    backdrop="#6cc24a",
    recruited_in="081_Jackson",
    tree=[
        ability("Move It!|Шевелись!", "The team deals {VALUE}% more damage for {CHANCE} s.", "Урон отряда выше на {VALUE}% в течение {CHANCE} с.", "buff_damage", 45, value=(60, 15), chance=8),
        "team_damage", "damage",
        tuning(1, "Halt!|Стоять!", "{ABILITY} has a {CHANCE}% chance to slow every zombie for {TIMER} s.", "Умение «{ABILITY}» с шансом {CHANCE}% замедляет всех зомби на {TIMER} с.", "weapfx_Slow", chance=(20, 10), timer=4),
        tuning(2, "Double Time|Бегом марш", "{ABILITY} has a {CHANCE}% chance to add {VALUE}% attack speed for {TIMER} s.", "Умение «{ABILITY}» с шансом {CHANCE}% даёт +{VALUE}% к скорости атаки на {TIMER} с.", "buff_attack_speed", chance=50, value=(20, 5), timer=8),
        "front_armor", "back_damage", "rally", "magazine", "raider", "same_squad",
    ])
