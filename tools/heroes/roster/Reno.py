from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_106_Reno", "2Rare", "Support", "Female|Space|Eggheads",
    name=("Dizzy Vi", "Ви Вертушка"),
    calling=("Centrifuge operator", "Оператор центрифуги"),
    bio=("She has spun four hundred astronauts, and still walks in a slight curve.",
         "Она раскрутила четыреста астронавтов и до сих пор ходит немного по дуге."),
    remarks=[
        ("Only nine g!", "Всего девять «же»!"),
        ("Which way is up?", "А где тут верх?"),
        ("Bags are under the seat.", "Пакеты под сиденьем."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_HDG_C_01", "W_S_STG_C_04"),
    favorites=("Handgun", "SMG"),
    backdrop="#4a4fb0",
    tree=[
        ability("Spin Cycle|Перегрузка", "For {VALUE2} s, the road whirls: every zombie on it takes {VALUE}% of her gun's damage, once.", "Дорога кружится {VALUE2} с: каждый зомби на ней один раз получает {VALUE}% урона её оружия.", "icon_refresh", 35, value=(550, 130), value2=4),
        tuning(1, "Vertigo|Всё плывёт", "{ABILITY}, and the team's hits during it, have a {CHANCE}% chance to confuse.", "Умение «{ABILITY}» и попадания отряда, пока оно действует, с шансом {CHANCE}% сбивают с толку.", "weapfx_Confuse", chance=(20, 5), effect="Confuse"),
        "power", "duration", "dodge",
        Perk("Gravity Assist|Гравитационный манёвр", "When a teammate's special weapon is ready, one of the others gains {VALUE}% critical chance for {TIMER} s.", "Когда готово особое оружие соратника, один из остальных на {TIMER} с получает +{VALUE}% к шансу крита.", "buff_crit_chance", "weapon_crit_ch", value=(12, 3), on="on_other_special_ready", lasts="timer", timer=5, stacks=1, heroes="Random_Except_Self"),
        "two_eggheads", "sticky", "cooldown", "inspire", "weaken",
    ])
