from hero import Hero, ability, tuning

HERO = Hero(
    "H_025_GreenBay", "1Common", "Tank", "Male|Headliners|Sidekick",
    name=("Moo Marv", "Му-Марв"),
    calling=("Team mascot", "Талисман команды"),
    bio=("The zipper jammed at the homecoming game. He has made his peace with it.",
         "Молнию заело ещё на первом матче сезона. Он смирился."),
    remarks=[
        ("Moooove!", "С дороги, му-у!"),
        ("It's so hot in here.", "Как же тут жарко."),
        ("We're number one!", "Мы — чемпионы!"),
    ],
    weapons=("W_M_HVM_C_01", "W_R_SMG_C_01", "W_S_HVM_C_03"),
    favorites=("Heavy Melee", "Club"),
    backdrop="#6cc24a",
    recruited_in="051_Charlotte",
    tree=[
        ability("Stampede|Му-у-у!", "Charges down the road, knocking zombies back and leaving them slightly vulnerable. Deals {VALUE}% of his melee damage, or {VALUE2}% beside Trixie Six or El Alce.", "Несётся по дороге, отбрасывая зомби и делая их слегка уязвимыми. Наносит {VALUE}% урона в ближнем бою, а рядом с Трикси Шесть или Эль Альсе — {VALUE2}%.", "weapfx_Knockback", 40, value=(300, 75), value2=(450, 110), condition="H_024_Fremont||H_005_Barry"),
        "health", "melee",
        tuning(1, "Go, Team!|Вперёд, команда!", "During {ABILITY}, the team's hits have a {CHANCE}% chance to stun.", "Пока действует умение «{ABILITY}», попадания отряда с шансом {CHANCE}% оглушают.", "weapfx_Stun", chance=(12, 4), effect="Stun"),
        "knockback", "armor", "duration", "heckle", "rally", "per_headliner", "second_wind",
    ])
