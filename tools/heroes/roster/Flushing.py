from hero import Hero, ability

HERO = Hero(
    "H_020_Flushing", "2Rare", "DPS", "Male|Regulars|Gearheads",
    name=("Cabbie Sal", "Таксист Сэл"),
    calling=("Cab driver", "Таксист"),
    bio=("Thirty years of rush hour, and he never once lost his temper. He was saving it.",
         "Тридцать лет в пробках — и ни разу не вышел из себя. Копил."),
    remarks=[
        ("Meter's running!", "Счётчик тикает!"),
        ("Pick a lane!", "Куда прёшь!"),
        ("No tip? No head.", "Без чаевых — без головы."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_HDG_C_01", "W_S_STG_C_04"),
    favorites=("Shotgun", "Assault"),
    backdrop="#5b8fe0",
    recruited_in="11_Oklahoma",
    tree=[
        ability("Road Rage|Дорожная ярость", "For {VALUE} s, empties his special weapon into the strongest zombie, with {VALUE2}% more rounds and 50% more damage.", "В течение {VALUE} с разряжает особое оружие в сильнейшего зомби: зарядов больше на {VALUE2}%, урон выше на 50%.", "icon_fire", 40, value=(7, 0.5), value2=(50, 10), weapons="Special"),
        "special", "damage", "speed", "boss", "cooldown", "per_gearhead", "crit", "bonus_shot", "streak", "last_stand",
    ])
