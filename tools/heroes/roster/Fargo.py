from hero import Hero, ability, tuning

HERO = Hero(
    "H_013_Fargo", "2Rare", "DPS", "Female|Outdoorsmen",
    name=("Inga", "Инга"),
    calling=("Biathlon champion", "Чемпионка по биатлону"),
    bio=("Five targets, five shots, five polite apologies.",
         "Пять мишеней, пять выстрелов, пять вежливых извинений."),
    remarks=[
        ("Breathe out. Squeeze. Cocoa.", "Выдох. Выстрел. Какао."),
        ("Five for five.", "Пять из пяти."),
        ("Too warm. Who can work like this?", "Жарко. Как тут работать?"),
    ],
    weapons=("W_M_AXE_C_01", "W_R_BOW_C_01", "W_S_STG_C_01"),
    favorites=("Bow", "Rifles"),
    backdrop="#ffc53d",
    recruited_in="18_Fargo",
    tree=[
        ability("Clean Round|Чистый рубеж", "Empties a magazine at top speed, each shot at {VALUE}% damage.", "Мгновенно расстреливает магазин. Урон выстрела: {VALUE}%.", "icon_target", 35, value=(200, 30)),
        "damage", "freezing", "magazine",
        tuning(1, "In the Zone|Поймала ритм", "Each shot of {ABILITY} adds {VALUE}% damage to the next.", "Каждый выстрел умения «{ABILITY}» добавляет следующим {VALUE}% урона.", "buff_damage", value=(6, 3)),
        "freeze_time",
        tuning(2, "Steady Pulse|Ровный пульс", "Each shot of {ABILITY} adds {VALUE}% critical chance to the next.", "Каждый выстрел умения «{ABILITY}» добавляет следующим {VALUE}% шанса крита.", "buff_crit_chance", value=(2, 1)),
        "crit", "piercing", "boss_crit", "vs_debuffed",
    ])
