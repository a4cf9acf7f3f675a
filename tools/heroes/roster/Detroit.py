from hero import Hero, ability, tuning

HERO = Hero(
    "H_009_Detroit", "2Rare", "Support", "Female|Headliners|Gearheads",
    name=("DJ Piston", "Диджей Пистон"),
    calling=("Warehouse DJ", "Диджей со склада"),
    bio=("No pulse? No problem. She brought a spare, at 128 beats a minute.",
         "Нет пульса? Не беда. У неё есть запасной: 128 ударов в минуту."),
    remarks=[
        ("Hands in the air! Attached ones only!", "Руки вверх! Только свои!"),
        ("Wait for the drop.", "Ждите, сейчас накроет."),
        ("No requests.", "Заявки не принимаю."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_DHG_C_01", "W_S_STG_C_04"),
    favorites=("Dual Handgun", "SMG"),
    backdrop="#3fc1b5",
    recruited_in="10_Dallas",
    tree=[
        ability("Drop the Bass|Врубай басы", "The zombies stop to headbang for {VALUE} s.", "Зомби замирают и трясут головами {VALUE} с.", "weapfx_Headbang", 45, value=(4, 0.5)),
        "team_damage", "duration", "speed",
        tuning(1, "Blown Speakers|Порванные динамики", "{ABILITY} has a {CHANCE}% chance to leave them slightly vulnerable too.", "Умение «{ABILITY}» с шансом {CHANCE}% также делает их слегка уязвимыми.", "weapfx_Vulnerable", chance=(20, 10)),
        "inspire", "vs_headbanging", "per_gearhead", "discount", "per_headliner", "same_squad",
    ])
