from hero import Hero, ability, tuning

HERO = Hero(
    "H_029_Henderson", "3Epic", "Support", "Female|Leader|Headliners",
    name=("Vera Blades", "Вера Клинок"),
    calling=("Knife thrower", "Метательница ножей"),
    bio=("Twenty years on stage, missing her partner by a hair. Hitting things is a vacation.",
         "Двадцать лет на сцене она мазала на волосок. Попадать — это просто отдых."),
    remarks=[
        ("Do hold still, darling.", "Не шевелись, дорогуша."),
        ("Another volunteer!", "Ещё один доброволец!"),
        ("Ta-da!", "Алле-оп!"),
    ],
    weapons=("W_M_SWD_C_02", "W_R_RIF_C_01", "W_S_RIF_C_02"),
    favorites=("Sword", "Rifles"),
    backdrop="#e65cb0",
    recruited_in="271_Helena",
    tree=[
        ability("Grand Finale|Смертельный номер", "Throws eight knives. Each cuts all on its way for {VALUE}% of her gun's damage and leaves them bleeding. Lasts {VALUE2} s.", "Бросает восемь ножей. Каждый наносит всем на пути {VALUE}% урона её оружия и вызывает кровотечение. Действует {VALUE2} с.", "icon_sword", 40, value=(150, 35), value2=8),
        "team_damage",
        tuning(1, "Audience Participation|Помощь зала", "During {ABILITY}, the team's hits have a {CHANCE}% chance to cause bleeding.", "Пока действует умение «{ABILITY}», попадания отряда с шансом {CHANCE}% вызывают кровотечение.", "weapfx_Bleed", chance=(20, 5), effect="Bleed"),
        "power", "crit", "duration", "vs_bleeding", "per_headliner", "back_damage", "inspire", "same_squad",
    ])
