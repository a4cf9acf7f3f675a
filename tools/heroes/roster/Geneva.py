from hero import Hero, ability, tuning

HERO = Hero(
    "H_023_Geneva", "2Rare", "Tank", "Male|Regulars|Outdoorsmen",
    name=("Lawn Don", "Дон Газон"),
    calling=("Proud neighbor", "Образцовый сосед"),
    bio=("The world may have ended, but they will get off his lawn.",
         "Конец света — не повод ходить по его газону."),
    remarks=[
        ("I just seeded that!", "Я тут только посеял!"),
        ("Two inches. No higher.", "Пять сантиметров, не выше."),
        ("Good for the compost.", "Пойдёт на компост."),
    ],
    weapons=("W_M_AXE_C_02", "W_R_STG_C_01", "W_S_STG_C_04"),
    favorites=("Shotgun", "Axe"),
    backdrop="#58b4e0",
    recruited_in="13_StLouis",
    tree=[
        ability("Off My Lawn|Прочь с газона", "Mows down the road, with dozens of cuts for {VALUE}% of his special weapon's damage each, or {VALUE2}% beside Scoops or Birdie.", "Проезжает на косилке, нанося десятки ударов по {VALUE}% урона особого оружия, а рядом с Пломбиром или Бёрди — по {VALUE2}%.", "icon_supply_run", 45, value=(16, 4), value2=(24, 6), condition="H_019_Franklin||H_026_Greenwich"),
        "health", "special", "power",
        tuning(1, "Close Crop|Под корень", "Each cut of {ABILITY} has a {CHANCE}% chance to leave the zombie slightly vulnerable.", "Каждый удар умения «{ABILITY}» с шансом {CHANCE}% делает зомби слегка уязвимым.", "weapfx_Vulnerable", chance=(2, 1)),
        "armor", "shove", "horde", "magnet", "vs_debuffed", "second_wind",
    ])
