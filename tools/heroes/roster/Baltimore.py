from hero import Hero, ability, tuning

HERO = Hero(
    "H_004_Baltimore", "2Rare", "Support", "Male|Seafarer",
    name=("Skipper Moe", "Шкипер Мо"),
    calling=("Crab-boat captain", "Капитан краболова"),
    bio=("Everything has a soft spot under the shell, and he is happy to point it out.",
         "У каждого под панцирем есть слабое место, и он охотно его покажет."),
    remarks=[
        ("Too small. Throw it back!", "Мелковат. Бросай обратно!"),
        ("I've smelled better bait.", "У меня наживка пахла лучше."),
        ("The crab says fire.", "Краб велит стрелять."),
    ],
    weapons=("W_M_AXE_C_02", "W_R_BOW_C_02", "W_S_STG_C_01"),
    favorites=("Bow", "Axe"),
    backdrop="#ff9a5c",
    recruited_in="03_NewYork",
    tree=[
        ability("Land Ho!|Вижу цель!", "The team gains {VALUE}% critical chance for {VALUE2} s.", "Отряд получает +{VALUE}% к шансу крита на {VALUE2} с.", "buff_crit_chance", 45, value=(25, 5), value2=8),
        "damage", "duration",
        tuning(1, "All Hands|Свистать всех", "{ABILITY} has a {VALUE}% chance to reload everyone's guns.", "Умение «{ABILITY}» с шансом {VALUE}% перезаряжает оружие всему отряду.", "buff_reload_speed", value=(20, 10)),
        tuning(2, "Cracked Shells|Треснувший панцирь", "{ABILITY} has a {CHANCE}% chance to make every zombie vulnerable.", "Умение «{ABILITY}» с шансом {CHANCE}% делает всех зомби уязвимыми.", "weapfx_Vulnerable", chance=(20, 5)),
        "gold", "crit", "team_health", "night_shift", "rally", "vs_debuffed",
    ])
