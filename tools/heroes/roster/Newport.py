from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_110_Newport", "3Epic", "DPS", "Female|Athletes",
    name=("Deuce Delia", "Делия Эйс"),
    calling=("Tennis champion", "Чемпионка по теннису"),
    bio=("Nine titles, forty broken rackets. She carries the cup in case anyone has not heard.",
         "Девять титулов, сорок сломанных ракеток. Кубок носит с собой — вдруг кто-то не в курсе."),
    remarks=[
        ("That was in!", "Мяч был в поле!"),
        ("Quiet, please.", "Тишина на корте."),
        ("Game, set, splat.", "Гейм, сет, шмяк."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_RIF_C_01", "W_S_RIF_C_02"),
    favorites=("Rifles", "Club"),
    backdrop="#3f8a68",
    tree=[
        ability("Service Game|Своя подача", "Serves five balls at the strongest zombie, each for {VALUE}% of her gun's damage.", "Подаёт пять мячей в сильнейшего зомби, каждый на {VALUE}% урона её оружия.", "icon_trophy", 35, value=(450, 100)),
        "damage",
        tuning(1, "New Balls, Please|Смена мячей", "{ABILITY} has a {VALUE}% chance to reload the team's rifles.", "Умение «{ABILITY}» с шансом {VALUE}% перезаряжает винтовки отряда.", "buff_reload_speed", value=(30, 7.5)),
        tuning(2, "Tantrum|Истерика", "{ABILITY} serves more balls: {VALUE}. Then she throws the racket, for {VALUE2}% of her gun's damage.", "Умение «{ABILITY}» подаёт ещё мячи: {VALUE}. Следом летит ракетка — на {VALUE2}% урона её оружия.", "icon_plus", value=(1, 1), value2=(600, 300), levels=3),
        "boss",
        tuning(3, "Break Point|Брейк-пойнт", "Each serve has a {VALUE}% chance to make its target vulnerable.", "Каждая подача с шансом {VALUE}% делает цель уязвимой.", "weapfx_Vulnerable", value=(5, 2.5)),
        tuning(4, "Ace|Эйс", "Each serve has a {VALUE}% chance to deal 50% more damage.", "Каждая подача с шансом {VALUE}% наносит на 50% больше урона.", "icon_crosshair", value=(20, 7.5)),
        "crit", "cooldown",
        Perk("Rally|Розыгрыш", "Each kill with her gun adds {VALUE}% critical chance for {TIMER} s, up to {STACK_CAP} times.", "Каждое убийство выстрелом даёт +{VALUE}% к шансу критического удара на {TIMER} с, до {STACK_CAP} раз.", "buff_crit_chance", "weapon_crit_ch", value=(2, 0.5), on="on_own_ranged_kill", lasts="timer", timer=6, stacks=4),
        "reset",
    ])
