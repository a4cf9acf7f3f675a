from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_050_Brunswick", "1Common", "Tank", "Male|Regulars",
    name=("Tenpin Earl", "Эрл Кегля"),
    calling=("League bowler", "Игрок в боулинг"),
    bio=("King of the Tuesday league. They stand in a bunch and hardly move: he has trained for this.",
         "Король вторничной лиги. Стоят кучкой и почти не шевелятся — к этому он и готовился."),
    remarks=[
        ("Strike!", "Страйк!"),
        ("Those are not bowling shoes.", "В уличной обуви нельзя."),
        ("Set them up again.", "Ставьте следующих."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_HDG_C_01", "W_S_HVM_C_03"),
    favorites=("Club", "Handgun"),
    backdrop="#2fb5b0",
    tree=[
        ability("Perfect Game|Идеальная партия", "Bowls a ball down his lane, which hits each zombie in its way for {VALUE}% of his gun's damage.", "Катит шар по своей полосе: каждый зомби на пути получает {VALUE}% урона его оружия.", "icon_play", 30, value=(700, 160)),
        "health",
        tuning(1, "Pin Action|Разлёт кеглей", "The ball has a {VALUE}% chance to knock each zombie aside.", "Шар с шансом {VALUE}% отбрасывает каждого зомби.", "weapfx_Knockback", value=(30, 7.5)),
        tuning(2, "Crushed Toes|По пальцам", "The ball has a {VALUE}% chance to slow each zombie for 75 s.", "Шар с шансом {VALUE}% замедляет каждого зомби на 75 с.", "weapfx_Slow", value=(15, 5)),
        "armor",
        tuning(3, "Pick Up the Spare|Второй бросок", "{ABILITY} has a {VALUE}% chance of a second ball.", "Умение «{ABILITY}» с шансом {VALUE}% катит второй шар.", "icon_refresh", value=(15, 5)),
        "power",
        Perk("Team Shirt|Своя команда", "When a hero falls, he takes {VALUE}% less damage for {TIMER} s.", "Когда падает герой, он получает на {VALUE}% меньше урона {TIMER} с.", "icon_shield", "damage_reduction", value=(20, 4), on="on_any_death", lasts="timer", timer=10, stacks=1),
        "with_walt", "cooldown", "second_wind",
    ])
