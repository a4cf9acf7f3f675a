from hero import Hero, ability, tuning

HERO = Hero(
    "H_030_Hidalgo", "2Rare", "Tank", "Female|Headliners|Space",
    name=("Kit Kaboom", "Кит Бабах"),
    calling=("Human cannonball", "Женщина-ядро"),
    bio=("Nine hundred flights, and she has yet to hit the net. Zombies are softer anyway.",
         "Девятьсот полётов — и ни разу не попала в сетку. Ничего, зомби мягче."),
    remarks=[
        ("Clear the runway!", "Освободить полосу!"),
        ("I meant to land there.", "Я туда и целилась."),
        ("More powder next time.", "В другой раз — больше пороху."),
    ],
    weapons=("W_M_HVM_C_01", "W_R_STG_C_01", "W_S_HVM_C_03"),
    favorites=("Heavy Melee", "Shotgun"),
    backdrop="#ffc53d",
    recruited_in="121_Springfield",
    tree=[
        ability("Human Cannonball|Живое ядро", "Flies into the strongest zombie and hits all around for {VALUE}% of her gun's damage, or {VALUE2}% beside Dyna Mae or Granny Nitro.", "Влетает в сильнейшего зомби и наносит всем вокруг {VALUE}% урона её ружья, а рядом с Диной Мэй или Бабулей Нитро — {VALUE2}%.", "icon_target", 35, value=(700, 150), value2=(1050, 225), condition="H_007_Cheyenne||H_032_Indianapolis"),
        "health", "power",
        tuning(1, "All Eyes on Me|Все взгляды на меня", "During {ABILITY}, the team's hits have a {CHANCE}% chance to slow. Afterwards, with the same chance, every zombie turns on her.", "Пока действует умение «{ABILITY}», попадания отряда с шансом {CHANCE}% замедляют. Затем с тем же шансом все зомби идут на неё.", "Taunt", chance=(20, 10), effect="Slow"),
        "armor",
        tuning(2, "Hard Landing|Жёсткая посадка", "{ABILITY} has a {CHANCE}% chance to leave those it hits slightly vulnerable.", "Умение «{ABILITY}» с шансом {CHANCE}% делает задетых зомби слегка уязвимыми.", "weapfx_Vulnerable", chance=(40, 7)),
        "vs_exposed", "cooldown", "per_headliner", "brace", "second_wind",
    ])
