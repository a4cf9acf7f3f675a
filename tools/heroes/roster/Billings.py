from hero import Hero, ability, tuning

HERO = Hero(
    "H_018_Billings", "1Common", "Tank", "Male|Leader|Gearheads",
    name=("Big Walt", "Большой Уолт"),
    calling=("Tow-truck driver", "Водитель эвакуатора"),
    bio=("Thirty years of hauling wrecks off the interstate. These ones just walk up to him.",
         "Тридцать лет таскал развалюхи с трассы. Эти хотя бы приходят сами."),
    remarks=[
        ("You can't park that here.", "Здесь парковаться нельзя."),
        ("I've towed worse.", "Я и не такое буксировал."),
        ("That'll buff right out.", "Это заполируется."),
        ("Is anybody going to finish that?", "Это кто-нибудь доедать будет?"),
    ],
    weapons=("W_M_CLB_C_01", "W_R_HDG_C_01", ""),
    favorites=("Handgun", "Club"),
    backdrop="#ff9a5c",
    columns={"stars": "1"},
    tree=[
        ability("Tow Zone|Зона эвакуации", "Draws every zombie for {VALUE} s and slams back those who come close.", "Приманивает всех зомби на {VALUE} с и отбрасывает ударом тех, кто подошёл.", "Taunt", 40, value=(5, 0.5)),
        "health", "melee", "armor",
        tuning(1, "Air Horn|Клаксон", "{ABILITY} has a {CHANCE}% chance to stun each zombie for {VALUE2} s.", "Умение «{ABILITY}» с шансом {CHANCE}% оглушает каждого зомби на {VALUE2} с.", "weapfx_Stun", chance=(20, 10), value2=(2, 0.25)),
        "magnet", "knockback", "brace", "second_wind", "per_gearhead", "vs_stunned",
    ])
