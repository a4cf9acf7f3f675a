from hero import Hero, ability

HERO = Hero(
    "H_019_Franklin", "1Common", "Tank", "Male|Regulars|Gearheads",
    name=("Scoops", "Пломбир"),
    calling=("Ice-cream man", "Мороженщик"),
    bio=("They still come running when they hear the jingle. He no longer brakes.",
         "Они по-прежнему сбегаются на его мелодию. Вот только он больше не тормозит."),
    remarks=[
        ("One scoop or two?", "Один шарик или два?"),
        ("Brain freeze!", "Мозги заморожу!"),
        ("Sprinkles cost extra.", "Посыпка за отдельную плату."),
    ],
    weapons=("W_M_HVM_C_01", "W_R_SMG_C_01", "W_S_STG_C_04"),
    favorites=("Heavy Melee", "SMG"),
    backdrop="#3fc1b5",
    recruited_in="06_Jacksonville",
    tree=[
        ability("Rocky Road|Пломбир на колёсах", "His truck sweeps the lane, knocking zombies back for {VALUE}% of his gun's damage.", "Его фургон проносится по дороге, отбрасывая зомби и нанося {VALUE}% урона его оружия.", "icon_supply_run", 45, value=(800, 200)),
        "health", "power", "freezing", "knockback", "armor", "jingle", "freeze_time", "shields", "per_gearhead", "sticky",
    ])
