from hero import Hero, ability, tuning

HERO = Hero(
    "H_032_Indianapolis", "2Rare", "Tank", "Female|Leader|Gearheads",
    name=("Granny Nitro", "Бабуля Нитро"),
    calling=("Demolition-derby champion", "Чемпионка гонок на выживание"),
    bio=("Eighty-eight years old, and has never once found the brake.",
         "Ей восемьдесят восемь, и она до сих пор не знает, где тормоз."),
    remarks=[
        ("Out of the way, dearie!", "С дороги, милок!"),
        ("Was that a speed bump?", "Это был лежачий полицейский?"),
        ("Brakes are for the young.", "Тормоза — для молодых."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_STG_C_02", "W_S_STG_C_04"),
    favorites=("Shotgun", "Club"),
    backdrop="#4baff8",
    recruited_in="16_Tucson",
    tree=[
        ability("Sunday Drive|Воскресная прогулка", "Drives three laps of the road. Each knocks the zombies back for {VALUE}% of her gun's damage.", "Делает три круга по дороге. Каждый отбрасывает зомби и наносит {VALUE}% урона её ружья.", "icon_flag", 45, value=(300, 75), value2=4.5),
        "health", "power",
        tuning(1, "Whiplash|Прокачу с ветерком", "{ABILITY} has a {CHANCE}% chance to stun each zombie it hits, and so do the team's hits meanwhile.", "Умение «{ABILITY}» с шансом {CHANCE}% оглушает каждого сбитого зомби, как и попадания отряда в это время.", "weapfx_Stun", chance=(12, 4), effect="Stun"),
        "armor", "knockback", "vs_stunned", "per_gearhead", "cooldown", "front_armor", "second_wind",
    ])
