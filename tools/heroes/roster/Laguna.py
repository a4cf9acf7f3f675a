from hero import Hero, ability

HERO = Hero(
    "H_039_Laguna", "2Rare", "DPS", "Female|Seafarer|Civil Servant",
    name=("Coral Kai", "Корал Кай"),
    calling=("Lifeguard", "Спасательница"),
    bio=("Nothing clears a beach like her swimming cap. She has never worked out why.",
         "Стоит ей поплыть в своей шапочке, как пляж пустеет. Она так и не поняла почему."),
    remarks=[
        ("No running! No shambling!", "Не бегать! И не ковылять!"),
        ("Wait an hour after eating.", "После еды час не купаться."),
        ("This beach is closed.", "Пляж закрыт."),
    ],
    weapons=("W_M_HVM_C_01", "W_R_SMG_C_01", "W_S_STG_C_01"),
    favorites=("Heavy Melee", "SMG"),
    backdrop="#ff8a4a",
    recruited_in="111_Topeka",
    tree=[
        ability("Rip Current|Отбойная волна", "Whistles every zombie over for {VALUE} s and washes them back, {VALUE2}% harder with a heavy weapon.", "Созывает всех зомби на {VALUE} с и смывает их волной. С тяжёлым оружием — на {VALUE2}% сильнее.", "weapfx_Knockback", 30, value=(3, 0.25), value2=(200, 60)),
        "melee", "power", "damage", "knockback", "brace", "horde", "first_aid", "cooldown", "streak", "reset",
    ])
