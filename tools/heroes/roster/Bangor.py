from hero import Hero, ability, tuning

HERO = Hero(
    "H_010_Bangor", "1Common", "DPS", "Male|Eggheads|Sidekick",
    name=("Pixel", "Пиксель"),
    calling=("Delivery-drone pilot", "Пилот дронов-курьеров"),
    bio=("Same-minute delivery, straight to the head. No signature required.",
         "Доставка за минуту, прямо в голову. Подпись не требуется."),
    remarks=[
        ("Your package has arrived!", "Ваша посылка доставлена!"),
        ("That was lag!", "Это всё лаги!"),
        ("Anybody got a charger?", "Есть у кого зарядка?"),
    ],
    weapons=("W_M_CLB_C_01", "W_R_SMG_C_02", "W_S_STG_C_01"),
    favorites=("SMG", "Assault"),
    backdrop="#ff8fb1",
    recruited_in="01_Burlington",
    tree=[
        ability("Special Delivery|Срочная доставка", "A drone dives in for {VALUE}% of his gun's damage to all around.", "Дрон пикирует и наносит {VALUE}% урона его оружия всем вокруг.", "icon_gift", 30, value=(800, 200)),
        "speed", "power", "magazine",
        tuning(1, "Priority Mail|Лично в руки", "{ABILITY} seeks out bosses and deals them {VALUE2}% more damage.", "Умение «{ABILITY}» ищет боссов и наносит им на {VALUE2}% больше урона.", "icon_skull", value=(2400, 1000), value2=(25, 10)),
        "double", "ignored", "two_eggheads", "cooldown", "focus", "boss",
    ])
