from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_131_PilgrimShreve", "2Rare", "Support", "Female|Holiday",
    name=("Pilgrim Roux", "Ру-Пилигримка"),
    calling=("Host of the harvest feast", "Хозяйка праздника урожая"),
    bio=("Mama Roux ordered forty turkeys for the feast and had not the heart. They owe her, and they know it.",
         "Мама Ру заказала к празднику сорок индеек, да рука не поднялась. Теперь они перед ней в долгу."),
    remarks=[
        ("Say what you are thankful for, cher.", "Скажи, за что благодарен, дорогуша."),
        ("Dinner is loose!", "Ужин сбежал!"),
        ("No elbows on the table. Whose are these?", "Локти со стола. Это вообще чьи?"),
    ],
    weapons=("W_M_CLB_C_01", "W_R_STG_C_02", "W_S_STG_C_01"),
    favorites=("Shotgun", "Club"),
    backdrop="#a3c464",
    drops=False,
    won_in="Event",
    tree=[
        ability("Turkey Trot|Индюшачьи бега", "Lets the turkeys loose, which keeps every zombie confused for {VALUE} s.", "Выпускает индеек, и все зомби в течение {VALUE} с сбиты с толку.", "weapfx_Confuse", 45, value=(4, 0.5)),
        tuning(1, "Carving|Разделка", "{ABILITY} has a {CHANCE}% chance to cut the zombies' health for {TIMER} s, by {VALUE}% for each Holiday hero in the team.", "Умение «{ABILITY}» с шансом {CHANCE}% на {TIMER} с урезает здоровье зомби на {VALUE}% за каждого праздничного героя в отряде.", "Holiday", value=(5, 0.75), chance=(50, 5), timer=8, tag="Holiday", count=0),
        "team_health", "vs_confused", "duration",
        Perk("Second Helpings|Всем добавки", "After any melee kill, one hurt hero heals by {VALUE}%.", "После любого убийства в ближнем бою один раненый герой лечится на {VALUE}%.", "icon_heart", "Heal", value=(3, 1), on="on_any_melee_kill", lasts="once", heroes="Random_Hurt"),
        "cooldown", "team_damage", "weaken", "first_aid", "gold",
    ])
