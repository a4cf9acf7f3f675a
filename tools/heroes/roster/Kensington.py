from hero import Hero, ability

HERO = Hero(
    "H_038_Kensington", "3Epic", "Tank", "Male|Regulars",
    name=("Mr. Winslow", "Мистер Уинслоу"),
    calling=("Hotel doorman", "Швейцар"),
    bio=("The hotel fell in the first week. Not one zombie came in by his door.",
         "Отель пал в первую же неделю. Но через его дверь не прошёл ни один зомби."),
    remarks=[
        ("Sir is not on the list.", "Вас нет в списке, сударь."),
        ("We do require a pulse.", "Без пульса вход воспрещён."),
        ("Madam has dropped her arm.", "Мадам, вы обронили руку."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_STG_C_02", "W_S_HVM_C_03"),
    favorites=("Sword", "Shotgun"),
    backdrop="#d9577a",
    recruited_in="171_Duluth",
    tree=[
        ability("Not on the List|Вас нет в списке", "For {VALUE} s, calls every zombie to his door and throws out all who come near.", "На {VALUE} с созывает всех зомби к себе и вышвыривает каждого, кто подойдёт.", "icon_bell", 45, value=(6, 0.5)),
        "health", "knockback", "duration", "armor", "bodyguard", "gold", "front_armor", "cooldown", "team_health", "last_stand",
    ])
