from hero import Hero, ability

HERO = Hero(
    "H_005_Barry", "2Rare", "Tank", "Male|Headliners",
    name=("El Alce", "Эль Альсе"),
    calling=("County-fair wrestler", "Ярмарочный рестлер"),
    bio=("Undefeated in eleven counties. At last, opponents who don't mind the folding chair.",
         "Непобеждён в одиннадцати округах. Наконец-то соперники, которые не против складного стула."),
    remarks=[
        ("FEAR THE ANTLERS!", "БОЙТЕСЬ РОГОВ!"),
        ("Somebody hand me a chair!", "Кто-нибудь, подайте стул!"),
        ("Biting is against the rules!", "Кусаться запрещено правилами!"),
    ],
    weapons=("W_M_HVM_C_01", "W_R_DHG_C_01", "W_S_HVM_C_03"),
    favorites=("Heavy Melee", "Dual Handgun"),
    backdrop="#5b8fe0",
    recruited_in="05_Raleigh",
    tree=[
        ability("Open Challenge|Открытый вызов", "Taunts every zombie for {VALUE} s and slows them by {VALUE2}%.", "Провоцирует всех зомби на {VALUE} с и замедляет их на {VALUE2}%.", "Taunt", 40, value=(6, 0.5), value2=(-20, -3)),
        "health", "melee", "shove", "duration", "armor", "heckle", "brace", "per_headliner", "untouchable", "second_wind",
    ])
