from hero import Hero, ability

HERO = Hero(
    "H_008_Cleveland", "1Common", "Tank", "Male|Headliners",
    name=("Riff", "Рифф"),
    calling=("Garage guitarist", "Гаражный гитарист"),
    bio=("He always could clear a room with one chord. Now people thank him for it.",
         "Он всегда мог разогнать зал одним аккордом. Теперь за это благодарят."),
    remarks=[
        ("This one's called \"Ow\"!", "Эта песня называется «Ай»!"),
        ("Worst mosh pit ever.", "Худший слэм в моей жизни."),
        ("I know a fourth chord, you know.", "Я, между прочим, знаю четвёртый аккорд."),
    ],
    weapons=("W_M_AXE_C_02", "W_R_SMG_C_01", "W_S_STG_C_04"),
    favorites=("Axe", "SMG"),
    backdrop="#8f6ad0",
    recruited_in="02_Boston",
    tree=[
        ability("Power Chord|Мощный аккорд", "Blasts every zombie {VALUE} steps back.", "Отбрасывает всех зомби назад. Шагов: {VALUE}.", "icon_sound", 30, value=(20, 3)),
        "health", "knockback", "melee", "daze", "shove", "cooldown", "heckle", "dodge", "per_headliner", "last_stand",
    ])
