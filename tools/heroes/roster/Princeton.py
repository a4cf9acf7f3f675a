from hero import Hero, ability, tuning

HERO = Hero(
    "H_035_Princeton", "3Epic", "Support", "Male|Leader|Eggheads",
    name=("Felix Rook", "Феликс Ладья"),
    calling=("Chess prodigy", "Юный гроссмейстер"),
    bio=("He saw the outbreak coming eleven moves ago. Nobody listens to a twelve-year-old.",
         "Он предвидел нашествие ещё одиннадцать ходов назад. Но кто слушает двенадцатилетних?"),
    remarks=[
        ("Mate in three.", "Мат в три хода."),
        ("So many pawns, so little plan.", "Столько пешек — и никакого плана."),
        ("No, you may not have my brain.", "Нет, мой мозг вам не достанется."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_HDG_C_02", "W_S_RIF_C_02"),
    favorites=("Handgun", "Rifles"),
    backdrop="#3fb58a",
    recruited_in="14_Lexington",
    tree=[
        ability("Checkmate|Шах и мат", "The team deals 100% more damage for {VALUE} s.", "Урон отряда выше на 100% в течение {VALUE} с.", "icon_crown", 45, value=(6, 0.6)),
        "duration", "team_damage",
        tuning(1, "Knight's Fork|Вилка", "{ABILITY} has a {VALUE}% chance to confuse every zombie, or {VALUE2}% with a Sidekick in the team.", "Умение «{ABILITY}» с шансом {VALUE}% путает всех зомби, а с Напарником в отряде — с шансом {VALUE2}%.", "weapfx_Confuse", value=(15, 4), value2=(30, 8)),
        "two_eggheads", "cooldown", "ignored", "vs_debuffed", "back_damage", "inspire", "same_squad",
    ])
