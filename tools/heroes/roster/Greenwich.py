from hero import Hero, ability, tuning

HERO = Hero(
    "H_026_Greenwich", "1Common", "DPS", "Female|Outdoorsmen",
    name=("Birdie", "Бёрди"),
    calling=("Golf pro", "Гольфистка"),
    bio=("She always shouts a warning. It is hardly her fault that they never duck.",
         "Она всегда кричит «Мяч!». Не её вина, что они не пригибаются."),
    remarks=[
        ("Hole in one.", "С одного удара."),
        ("Quiet, please.", "Тишина, пожалуйста."),
        ("Mind if I play through?", "Позвольте пройти?"),
    ],
    weapons=("W_M_CLB_C_01", "W_R_RIF_C_01", "W_S_STG_C_01"),
    favorites=("Club", "Rifles"),
    backdrop="#ff9a5c",
    recruited_in="071_Atlanta",
    tree=[
        ability("Fore!|Мяч!", "Drives three balls at the strongest zombie. Each hits all on its way for {VALUE}% of her melee damage, or {VALUE2}% beside Lawn Don or Judge Amos.", "Посылает три мяча в сильнейшего зомби. Каждый бьёт всех на пути: {VALUE}% урона в ближнем бою, а рядом с Доном Газоном или Судьёй Амосом — {VALUE2}%.", "icon_flag", 30, value=(250, 60), value2=(375, 90), condition="H_023_Geneva||H_016_Harvard"),
        "melee", "damage", "power",
        tuning(1, "Dimpled|Вмятина", "The balls of {ABILITY} may leave zombies slightly vulnerable: a {CHANCE}% chance for every moment they are near.", "Мячи умения «{ABILITY}» делают зомби слегка уязвимыми: шанс {CHANCE}% за каждый миг, что они рядом.", "weapfx_Vulnerable", chance=(4, 2)),
        "gold", "boss", "cooldown", "crit", "vs_exposed", "reset",
    ])
