from hero import Hero, ability, tuning

HERO = Hero(
    "H_028_Hanford", "1Common", "Support", "Male|Eggheads|Civil Servant",
    name=("Doc Fumes", "Док Дихлор"),
    calling=("Pest controller", "Дезинсектор"),
    bio=("Termites, roaches, the walking dead: same spray, same call-out fee.",
         "Термиты, тараканы, мертвецы: состав один, тариф тоже."),
    remarks=[
        ("Big ones, this season.", "Крупные в этом сезоне."),
        ("Don't breathe that.", "Этим лучше не дышать."),
        ("There's always a nest.", "Где-то рядом гнездо."),
    ],
    weapons=("W_M_AXE_C_01", "W_R_SMG_C_02", "W_S_STG_C_04"),
    favorites=("SMG", "Shotgun"),
    backdrop="#27b5a8",
    recruited_in="091_SanAntonio",
    tree=[
        ability("Fumigate|Дезинсекция", "His fumes confuse every zombie for {VALUE} s.", "Его дым путает всех зомби на {VALUE} с.", "weapfx_Confuse", 45, value=(4, 0.5)),
        "wither", "duration",
        tuning(1, "Industrial Strength|Ядрёный состав", "{ABILITY} has a {VALUE}% chance to make them bleed too.", "Умение «{ABILITY}» с шансом {VALUE}% также вызывает кровотечение.", "weapfx_Bleed", value=(20, 10)),
        "weaken",
        tuning(2, "Spare Canister|Запасной баллон", "When {ABILITY} ends, he has a {VALUE}% chance to reload his special weapon.", "После умения «{ABILITY}» с шансом {VALUE}% перезаряжает особое оружие.", "buff_reload_speed", value=(20, 10)),
        "vs_confused", "two_eggheads", "ignored", "cooldown", "team_damage",
    ])
