from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_073_London", "2Rare", "Tank", "Male|Army|Travelers",
    name=("Sentry Nigel", "Часовой Найджел"),
    calling=("Palace guard on vacation", "Гвардеец в отпуске"),
    bio=("Eleven years of tourists could not make him blink. The zombies are, if anything, better mannered.",
         "За одиннадцать лет туристы не заставили его и моргнуть. Зомби, пожалуй, даже воспитаннее."),
    remarks=[
        ("Kindly step back from the guard.", "Будьте добры отойти от караула."),
        ("One does not bite.", "Кусаться не принято."),
        ("Lovely country. Bit bitey.", "Милая страна. Слегка кусачая."),
    ],
    weapons=("W_M_AXE_C_02", "W_R_RIF_C_01", "W_S_HVM_C_03"),
    favorites=("Rifles", "Axe"),
    backdrop="#9fc4f5",
    tree=[
        ability("Make Way!|Посторонись!", "Two wide halberd thrusts each deal {VALUE}% of his gun's damage, or {CHANCE}% beside Sgt. Stock or Mr. Winslow.", "Каждый из двух выпадов алебардой наносит всем у острия {VALUE}% урона его оружия, а рядом с сержантом Сток или мистером Уинслоу — {CHANCE}%.", "icon_sword", 35, value=(300, 60), value2=6, chance=(450, 90), condition="H_071_Regina||H_038_Kensington"),
        "health",
        tuning(1, "Present Arms|На караул!", "Each thrust of {ABILITY} gives the team's hits a {CHANCE}% chance to stun, for 6 s.", "Каждый выпад умения «{ABILITY}» на 6 с даёт попаданиям отряда шанс {CHANCE}% оглушить.", "weapfx_Stun", chance=(4, 1), effect="Stun"),
        "armor",
        tuning(2, "Changing of the Guard|Смена караула", "{ABILITY} deals {VALUE}% more damage for each Army hero in the team.", "Умение «{ABILITY}» наносит на {VALUE}% больше урона за каждого армейца в отряде.", "Army", value=(10, 5), tag="Army", count=0),
        Perk("Stiff Upper Lip|Ни один мускул", "Each hit that he takes cuts the damage of the next by {VALUE}% for {TIMER} s, up to {STACK_CAP} times.", "Каждый полученный удар на {TIMER} с снижает урон по нему на {VALUE}%, до {STACK_CAP} раз.", "icon_shield", "damage_reduction", value=(2, 0.5), on="on_self_hit", lasts="timer", timer=5, stacks=4),
        "shove", "vs_stunned", "bodyguard", "front_armor", "last_stand",
    ])
