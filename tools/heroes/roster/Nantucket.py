from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_108_Nantucket", "2Rare", "Tank", "Female|Seafarer",
    name=("Marge Spout", "Мардж Фонтан"),
    calling=("Whale watcher", "Наблюдательница за китами"),
    bio=("She would never hurt a whale, so great-grandfather's harpoons were going to waste.",
         "Китов она и пальцем не тронет, так что прадедовы гарпуны лежали без дела."),
    remarks=[
        ("There she groans!", "Вижу стон по курсу!"),
        ("Catch and release. Mostly catch.", "Поймал — отпусти. Или нет."),
        ("Too small. Throw it back.", "Мелковат. За борт его."),
    ],
    weapons=("W_M_AXE_C_01", "W_R_BOW_C_02", "W_S_STG_C_01"),
    favorites=("Bow", "Axe"),
    backdrop="#7fe0d0",
    tree=[
        ability("Catch of the Day|Улов дня", "A harpoon deals {VALUE}% of her gun's damage to those in its way, carries them off and keeps them stunned.", "Гарпун наносит всем на пути {VALUE}% урона её оружия, уносит их и держит оглушёнными.", "weapfx_Pierce", 35, value=(400, 90)),
        "health",
        tuning(1, "Full Rack|Полная стойка", "{ABILITY} throws a second harpoon, with a {VALUE}% chance of a third.", "Умение «{ABILITY}» бросает второй гарпун, а с шансом {VALUE}% — и третий.", "icon_plus", value=(20, 10)),
        "armor", "power", "boss",
        Perk("Big Fish|Крупная рыба", "When a boss arrives, she takes {VALUE}% less damage for {TIMER} s.", "Когда появляется босс, она {TIMER} с получает на {VALUE}% меньше урона.", "icon_skull", "damage_reduction", value=(15, 3), on="on_boss_wave_start", lasts="timer", timer=12, stacks=1),
        "vs_stunned", "cooldown", "piercing", "second_wind",
    ])
