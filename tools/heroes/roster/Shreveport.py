from hero import Hero, ability, tuning

HERO = Hero(
    "H_002_Shreveport", "3Epic", "Tank", "Female|Leader|Regulars",
    name=("Mama Roux", "Мама Ру"),
    calling=("Gumbo queen", "Королева гамбо"),
    bio=("Nobody leaves her kitchen hungry. Lately, nobody leaves it at all.",
         "С её кухни никто не уходит голодным. В последнее время вообще никто не уходит."),
    remarks=[
        ("Come and get it, cher!", "Кушать подано, дорогуша!"),
        ("You're all skin and bones. Mostly bones.", "Кожа да кости. В основном кости."),
        ("Needs more pepper.", "Перцу маловато."),
    ],
    weapons=("W_M_HVM_C_01", "W_R_STG_C_02", "W_S_HVM_C_03"),
    favorites=("Heavy Melee", "Shotgun"),
    backdrop="#6cc24a",
    recruited_in="07_Shreveport",
    tree=[
        ability("Dinner Bell|Кушать подано", "Calls every zombie to her for {VALUE} s and swats them away, {VALUE2}% harder with a heavy weapon.", "Созывает всех зомби на {VALUE} с и отшвыривает их. С тяжёлым оружием — на {VALUE2}% сильнее.", "icon_bell", 40, value=(6, 0.5), value2=(50, 25)),
        "health",
        tuning(1, "Extra Cayenne|Побольше перца", "The blow of {ABILITY} deals {VALUE}% more damage.", "Удар умения «{ABILITY}» наносит на {VALUE}% больше урона.", "icon_fire", value=(100, 50)),
        "armor", "melee", "team_health", "bodyguard", "brace", "shields", "second_wind", "last_stand",
    ])
