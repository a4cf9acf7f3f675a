from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_123_BKS_Spokane", "2Rare", "DPS", "Male|BKS",
    name=("Smokestack Gus", "Гас Коптильщик"),
    calling=("Pitmaster of the burger kart", "Гриль-мастер бургер-карта"),
    bio=("For thirty years Ranger Gus put out campfires. It turns out that he was taking notes.",
         "Тридцать лет рейнджер Гас тушил костры. Оказалось, он всё это время записывал рецепты."),
    remarks=[
        ("Rare, medium or cremated?", "С кровью, средней прожарки или в пепел?"),
        ("This is a designated grilling area.", "Здесь жарить разрешено."),
        ("Never leave a fire unattended.", "Не оставляйте огонь без присмотра."),
    ],
    weapons=("W_M_AXE_C_01", "W_R_RIF_C_01", "W_S_RIF_C_02"),
    favorites=("Rifles", "Shotgun"),
    backdrop="#ffd76b",
    drops=False,
    won_in="Market_Raid",
    tree=[
        ability("Hot Coals|С пылу с жару", "A coal slows every zombie and deals each {VALUE}% of his gun's damage, and as much again for each Burger Kart hero, himself included.", "Уголёк замедляет всех зомби и наносит каждому {VALUE}% урона его оружия и ещё столько же за каждого героя бургер-карта, включая его самого.", "icon_fire", 40, value=(200, 45)),
        "damage",
        tuning(1, "Low and Slow|На медленном огне", "{ABILITY} slows for {VALUE} s instead of 3.", "Умение «{ABILITY}» замедляет на {VALUE} с вместо 3.", "weapfx_Slow", value=(4, 0.5)),
        tuning(2, "Secret Sauce|Секретный соус", "{ABILITY} deals {VALUE}% more damage, or {VALUE2}% beside Double-Decker Roux.", "Урон умения «{ABILITY}» выше на {VALUE}%, а рядом с Ру Двойной Бургер — на {VALUE2}%.", "BKS", value=(10, 5), value2=(20, 10)),
        "double", "crit",
        Perk("Flame-Grilled|На открытом огне", "Each kill with his gun adds {VALUE}% damage for {TIMER} s, up to {STACK_CAP} times.", "Каждое убийство выстрелом даёт +{VALUE}% урона на {TIMER} с, до {STACK_CAP} раз.", "buff_damage", "weapon_dmg", value=(5, 2), on="on_own_ranged_kill", lasts="timer", timer=8, stacks=4),
        "cooldown", "vs_slowed", "horde", "reload",
    ])
