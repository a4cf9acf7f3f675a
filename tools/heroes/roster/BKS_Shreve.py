from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_112_BKS_Shreve", "3Epic", "Tank", "Female|BKS",
    name=("Double-Decker Roux", "Ру Двойной Бургер"),
    calling=("Grill chief of the burger kart", "Шеф бургер-карта"),
    bio=("Mama Roux took a second job on a burger kart. She flips patties, tables and, lately, the road.",
         "Мама Ру подрабатывает на бургер-карте. Переворачивает котлеты, столы, а теперь и асфальт."),
    remarks=[
        ("You want fries with that, cher?", "Картошечку к этому, дорогуша?"),
        ("Order up. Way up.", "Заказ готов. Лови!"),
        ("Nobody gets it without pickles.", "Без огурчиков не бывает."),
    ],
    weapons=("W_M_HVM_C_01", "W_R_STG_C_02", "W_S_HVM_C_03"),
    favorites=("Heavy Melee", "Shotgun"),
    backdrop="#ffab6b",
    drops=False,
    won_in="Market_Raid",
    tree=[
        ability("Flat Patty|Отбивная", "Slams the road: throws the zombies back and deals each {VALUE}% of her melee damage.", "Бьёт по дороге: отбрасывает зомби и наносит каждому {VALUE}% её урона в ближнем бою.", "icon_hammer", 40, value=(600, 140)),
        tuning(1, "Next, Please|Следующий!", "{ABILITY} has a {VALUE}% chance to draw the zombies to her.", "Умение «{ABILITY}» с шансом {VALUE}% приманивает зомби к ней.", "icon_bell", value=(40, 7.5)),
        "health",
        tuning(2, "Melted Cheese|Плавленый сыр", "{ABILITY} has a {VALUE}% chance to slow every zombie.", "Умение «{ABILITY}» с шансом {VALUE}% замедляет всех зомби.", "weapfx_Slow", value=(30, 7.5)),
        "armor",
        Perk("Staff Meal|Обед для своих", "When another hero kills in melee, the team heals by {VALUE}%.", "Когда другой герой убивает в ближнем бою, отряд лечится на {VALUE}%.", "icon_heart", "Heal", value=(1, 0.5), on="on_other_melee_kill", lasts="once", heroes="Team"),
        "power", "melee", "brace", "duration", "second_wind",
    ])
