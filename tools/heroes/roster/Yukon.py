from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_095_Yukon", "2Rare", "Tank", "Male|Army|Outdoorsmen",
    name=("Sgt. Floe", "Сержант Торос"),
    calling=("Arctic patrolman", "Полярный дозорный"),
    bio=("Eleven years at a listening post that everyone forgot. He brought the barracks home with him.",
         "Одиннадцать лет на посту, о котором все забыли. Казарму он привёз с собой."),
    remarks=[
        ("Bit warm today.", "Жарковато сегодня."),
        ("That should break the ice.", "Лёд тронулся."),
        ("I was saving that fish.", "Эту рыбу я берёг."),
    ],
    weapons=("W_M_AXE_C_01", "W_R_STG_C_01", "W_S_STG_C_01"),
    favorites=("Axe", "Shotgun"),
    backdrop="#58b4e0",
    tree=[
        ability("Hailstones|Крупный град", "Blocks of ice fall on strong zombies for {VALUE} s. Each deals {VALUE2}% of his gun's damage around it and scatters them.", "В течение {VALUE} с на сильных зомби падают глыбы льда. Каждая наносит вокруг {VALUE2}% урона его оружия и расшвыривает их.", "weapfx_Freeze", 45, value=4, value2=(110, 25)),
        tuning(1, "Black Ice|Гололёд", "Each block has a {VALUE}% chance to slow those it hits for 3 s.", "Каждая глыба с шансом {VALUE}% замедляет задетых на 3 с.", "weapfx_Slow", value=(20, 5)),
        "health", "armor",
        tuning(2, "Brain Freeze|Мозги набекрень", "Each block has a {VALUE}% chance to confuse those it hits for 3 s.", "Каждая глыба с шансом {VALUE}% путает задетых на 3 с.", "weapfx_Confuse", value=(10, 2.5)),
        "freezing", "duration",
        Perk("Dig In|Окопаться", "As each wave starts, he takes {VALUE}% less damage for {TIMER} s.", "В начале волны он в течение {TIMER} с получает на {VALUE}% меньше урона.", "icon_shield", "damage_reduction", value=(10, 3), on="on_wave_start", lasts="timer", timer=6, stacks=1),
        "power", "front_armor", "second_wind",
    ])
