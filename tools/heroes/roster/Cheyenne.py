from hero import Hero, ability, tuning

HERO = Hero(
    "H_007_Cheyenne", "2Rare", "DPS", "Female|Gearheads",
    name=("Dyna Mae", "Дина Мэй"),
    calling=("Quarry blaster", "Взрывница из карьера"),
    bio=("She has never met a problem that was still there after she counted to three.",
         "Она ещё не встречала проблемы, которая дожила бы до счёта «три»."),
    remarks=[
        ("WHAT? SPEAK UP!", "ЧТО? ГРОМЧЕ!"),
        ("Was that the long fuse?", "Это был длинный фитиль?"),
        ("Eyebrows grow back!", "Брови отрастут!"),
    ],
    weapons=("W_M_AXE_C_01", "W_R_STG_C_02", "W_S_RIF_C_02"),
    favorites=("Shotgun", "Heavy Melee"),
    backdrop="#6cc24a",
    recruited_in="20_Cheyenne",
    tree=[
        ability("Fire in the Hole|Ложись!", "Lobs dynamite that deals {VALUE}% of her gun's damage to all around.", "Бросает динамит: {VALUE}% урона её ружья всем вокруг.", "icon_fire", 35, value=(700, 150)),
        "damage", "power", "horde",
        tuning(1, "Shock Wave|Ударная волна", "{ABILITY} has a {VALUE}% chance to stun for {VALUE2} s.", "Умение «{ABILITY}» с шансом {VALUE}% оглушает на {VALUE2} с.", "weapfx_Stun", value=(20, 10), value2=3),
        "stun_time", "special", "vs_stunned", "per_gearhead", "streak", "reset",
    ])
