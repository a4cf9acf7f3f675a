from hero import Hero, ability

HERO = Hero(
    "H_037_Phoenix", "2Rare", "Support", "Female|Headliners",
    name=("Ember Sol", "Искра"),
    calling=("Fire dancer", "Танцовщица с огнём"),
    bio=("Banned from every indoor stage in Arizona. At last, an audience that cannot look away.",
         "Ей закрыт вход на все крытые сцены Аризоны. Наконец-то зрители, которые не отводят глаз."),
    remarks=[
        ("All eyes on me. Pick that one up.", "Все глаза на меня. И вон тот подберите."),
        ("It is a dry heat.", "Это ещё не жара."),
        ("Mind your eyebrows!", "Берегите брови!"),
    ],
    weapons=("W_M_SWD_C_02", "W_R_BOW_C_01", "W_S_STG_C_04"),
    favorites=("Bow", "Sword"),
    backdrop="#5b4bc4",
    recruited_in="221_Pheonix",
    tree=[
        ability("Moths to a Flame|Мотыльки на огонь", "Dances for {VALUE} s, drawing every zombie away from the others.", "Танцует {VALUE} с, отвлекая всех зомби на себя.", "icon_fire", 30, value=(5, 0.5)),
        "brace", "shields", "dodge", "daze", "team_damage", "health", "inspire", "second_wind", "revive", "team_revive",
    ])
