from hero import Hero, ability, tuning

HERO = Hero(
    "H_024_Fremont", "2Rare", "DPS", "Female|Headliners|Outdoorsmen",
    name=("Trixie Six", "Трикси Шесть"),
    calling=("Rodeo trick shooter", "Снайперша с родео"),
    bio=("Nobody has ever seen her reload. She says it spoils the act.",
         "Никто не видел, как она перезаряжается. Говорит, это портит номер."),
    remarks=[
        ("Eyes shut, that one.", "Это я с закрытыми глазами."),
        ("Hold your applause.", "Аплодисменты потом."),
        ("Yee-haw!", "И-и-ха!"),
    ],
    weapons=("W_M_SWD_C_01", "W_R_HDG_C_02", "W_S_RIF_C_02"),
    favorites=("Handgun", "Dual Handgun"),
    backdrop="#f2b632",
    recruited_in="15_Chicago",
    tree=[
        ability("Trick Shots|Беглый огонь", "For {VALUE2} s, fires five shots a second without reloading, each at {VALUE}% damage, or {CHANCE}% beside Ranger Gus or Vera Blades.", "В течение {VALUE2} с делает пять выстрелов в секунду без перезарядки. Урон: {VALUE}%, а рядом с Рейнджером Гасом или Верой Клинок — {CHANCE}%.", "buff_attack_speed", 40, value=(150, 20), value2=5, chance=(200, 30), condition="H_001_Spokane||H_029_Henderson"),
        "damage", "crit",
        tuning(1, "Winged 'Em|По рукам", "{ABILITY} has a {CHANCE}% chance to weaken every zombie's blows a little.", "Умение «{ABILITY}» с шансом {CHANCE}% немного ослабляет удары всех зомби.", "weapfx_Incapacitate", chance=(20, 10)),
        "duration", "piercing", "per_headliner", "focus", "dodge", "boss_crit", "streak",
    ])
