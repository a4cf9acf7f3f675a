from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_126_Krampus", "2Rare", "Tank", "Male|Holiday",
    name=("Krampus", "Крампус"),
    calling=("Keeper of the naughty list", "Хранитель списка непослушных"),
    bio=("For centuries he had to make do with children who pulled hair. Now everyone bites. He has never been happier.",
         "Веками ему доставались лишь дети, дёргавшие за косички. Теперь кусаются все. Он счастлив как никогда."),
    remarks=[
        ("Naughty. Naughty. Very naughty.", "Плохой. Плохой. Очень плохой."),
        ("Coal for everyone!", "Угля хватит на всех!"),
        ("I will need a bigger basket.", "Нужна корзина побольше."),
    ],
    weapons=("W_M_HVM_C_01", "W_R_STG_C_01", "W_S_HVM_C_03"),
    favorites=("Heavy Melee", "Axe"),
    backdrop="#9a55d9",
    drops=False,
    won_in="Event",
    tree=[
        ability("Naughty List|Список непослушных", "Deals every zombie {VALUE}% of his melee damage and draws them to him for {VALUE2} s.", "Наносит каждому зомби {VALUE}% его урона в ближнем бою и приманивает их на {VALUE2} с.", "icon_document", 40, value=(300, 70), value2=(6, 0.5)),
        "health",
        tuning(1, "Heavy Chains|Тяжёлые цепи", "{ABILITY} has a {CHANCE}% chance to slow every zombie while it lasts.", "Умение «{ABILITY}» с шансом {CHANCE}% замедляет всех зомби на время действия.", "weapfx_Slow", chance=(30, 7.5)),
        "armor", "brace",
        Perk("Taking Names|Всех запишу", "When any hero is attacked, he deals {VALUE}% more damage for {TIMER} s, up to {STACK_CAP} times.", "Когда атакуют любого героя, его урон в течение {TIMER} с выше на {VALUE}%, до {STACK_CAP} раз.", "buff_damage", "weapon_dmg", value=(4, 2), on="on_hero_attacked", lasts="timer", timer=6, stacks=5),
        "melee", "duration", "shove", "second_wind", "last_stand",
    ])
