from hero import Hero, ability, tuning

HERO = Hero(
    "H_034_Bermuda", "3Epic", "DPS", "Female|Seafarer|Eggheads",
    name=("Marina Deep", "Марина Глубина"),
    calling=("Salvage diver", "Водолаз"),
    bio=("She rescued one small octopus from a wreck. It has a large and grateful family.",
         "Спасла с затонувшего судна осьминожка. У него большая и благодарная родня."),
    remarks=[
        ("Say hello to the family.", "Знакомьтесь, это родня."),
        ("You're out of your depth.", "Мелко плаваете."),
        ("Tide's coming in!", "Начинается прилив!"),
    ],
    weapons=("W_M_SWD_C_02", "W_R_RIF_C_01", "W_S_RIF_C_02"),
    favorites=("Rifles", "Bow"),
    backdrop="#3fc1b5",
    recruited_in="181_Bowman",
    tree=[
        ability("Family Reunion|Родня из бездны", "Four krakens surface for {CHANCE} s. Each of their blows hits every zombie for {VALUE}% of her gun's damage.", "Четыре кракена всплывают на {CHANCE} с. Каждый их удар наносит всем зомби {VALUE}% урона её оружия.", "icon_sound", 50, value=(80, 20), chance=5),
        "damage",
        tuning(1, "Well Fed|Откормленные", "Each blow of {ABILITY} deals another {VALUE}% of her gun's damage.", "Каждый удар умения «{ABILITY}» наносит ещё {VALUE}% урона её оружия.", "buff_damage", value=(15, 5)),
        "power",
        tuning(2, "Ink Cloud|Чернильное облако", "{ABILITY} has a {CHANCE}% chance to confuse the zombies.", "Умение «{ABILITY}» с шансом {CHANCE}% путает зомби.", "weapfx_Confuse", chance=(20, 5)),
        "duration", "horde", "two_eggheads", "crit", "vs_confused", "reset",
    ])
