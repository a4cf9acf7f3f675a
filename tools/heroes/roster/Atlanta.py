from hero import Hero, ability, tuning

HERO = Hero(
    "H_027_Atlanta", "3Epic", "Tank", "Male|Outdoorsmen",
    name=("Old Patch", "Заплатка"),
    calling=("Scarecrow", "Пугало"),
    bio=("He climbed off his pole the night the dead got up. The crows came along out of habit.",
         "Слез с шеста в ту ночь, когда встали мертвецы. Вороны увязались по привычке."),
    remarks=[
        ("Boo.", "Бу."),
        ("No brains here. Try next door.", "Мозгов нет. Спросите соседей."),
        ("Fine crop this year.", "Славный нынче урожай."),
    ],
    weapons=("W_M_HVM_C_01", "W_R_STG_C_02", "W_S_HVM_C_03"),
    favorites=("Heavy Melee", "Axe"),
    backdrop="#f08a3c",
    recruited_in="211_Laramie",
    tree=[
        ability("Murder of Crows|Вороний пир", "Crows strike every zombie for his melee damage, with a {VALUE}% chance to make them bleed.", "Вороны наносят всем зомби его урон в ближнем бою и с шансом {VALUE}% вызывают кровотечение.", "weapfx_Bleed", 20, value=(55, 5)),
        tuning(1, "Last Straw|Последняя соломинка", "{ABILITY} deals {VALUE}% more damage, but costs {VALUE2}% of the health he has left.", "Умение «{ABILITY}» наносит на {VALUE}% больше урона, но отнимает {VALUE2}% оставшегося здоровья.", "icon_skull", value=(300, 100), value2=15),
        "health", "melee", "power", "second_wind", "wither", "armor", "horde", "cooldown", "last_stand",
    ])
