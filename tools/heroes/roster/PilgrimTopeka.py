from hero import Hero, ability, tuning

HERO = Hero(
    "H_132_PilgrimTopeka", "2Rare", "DPS", "Female|Holiday|Outdoorsmen",
    name=("Harvest June", "Урожайная Джун"),
    calling=("Hay-toss champion", "Чемпионка по метанию сена"),
    bio=("June Gale has watched a lot of tornadoes throw a lot of hay. She thinks their technique is sloppy.",
         "Джун Гейл не раз видела, как торнадо швыряет сено. По её мнению, техника у него хромает."),
    remarks=[
        ("Hay! Catch!", "Эй! Лови сено!"),
        ("There is a needle in that one.", "В этом тюке иголка."),
        ("Gusts of up to one bale.", "Порывы до одного тюка в секунду."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_RIF_C_01", "W_S_STG_C_01"),
    favorites=("Sword", "Rifles"),
    backdrop="#ffd76b",
    drops=False,
    won_in="Event",
    tree=[
        ability("Hay Toss|Бросок тюка", "Hurls a bale at the strongest zombie. It deals those in its way {VALUE}% of her melee damage, then slows them all.", "Швыряет тюк в сильнейшего зомби. Всем на пути — {VALUE}% её урона в ближнем бою, затем все замедляются.", "weapfx_Slow", 30, value=(500, 110)),
        tuning(1, "Packed Tight|Плотная вязка", "A bale has a {CHANCE}% chance to throw back each zombie that it hits.", "Тюк с шансом {CHANCE}% отбрасывает каждого задетого зомби.", "weapfx_Knockback", chance=(15, 5)),
        "damage",
        tuning(2, "Bumper Crop|Богатый урожай", "{ABILITY} has a {CHANCE}% chance to throw three bales.", "Умение «{ABILITY}» с шансом {CHANCE}% бросает три тюка.", "icon_refresh", chance=(10, 4)),
        tuning(3, "Hay Fever|Сенная лихорадка", "{ABILITY} slows for {TIMER} s instead of 3.", "Умение «{ABILITY}» замедляет на {TIMER} с вместо 3.", "icon_hourglass", timer=(4, 0.5)),
        "melee", "power", "crit", "vs_slowed", "cooldown", "streak",
    ])
