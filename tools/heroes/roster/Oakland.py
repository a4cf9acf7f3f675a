from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_100_Oakland", "2Rare", "Tank", "Female|Athletes|Army",
    name=("Sensei Kiko", "Сэнсэй Кико"),
    calling=("Unarmed-combat instructor", "Инструктор рукопашного боя"),
    bio=("She teaches recruits to use their heads. The lumber yard sends her a card every year.",
         "Она учит новобранцев работать головой. Лесопилка каждый год шлёт ей открытку."),
    remarks=[
        ("Bow first. Then fall.", "Сначала поклон. Потом падайте."),
        ("Your guard is down. So is your arm.", "Вы уронили защиту. И руку."),
        ("Next board, please.", "Следующую доску."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_SMG_C_02", "W_S_STG_C_01"),
    favorites=("Club", "SMG"),
    backdrop="#f57a7e",
    tree=[
        ability("Flying Kick|Удар в прыжке", "Leaps in and kicks twice, for {VALUE}% of her melee damage all around, or {VALUE2}% beside Master Hush or Sarge Flo. The strongest zombie takes double.", "Прыгает и дважды бьёт всех вокруг на {VALUE}% урона в ближнем бою, а рядом с Мастером Тишь или сержантом Фло — на {VALUE2}%. Сильнейшему достаётся вдвое.", "weapfx_Knockback", 35, value=(220, 50), value2=(330, 75), condition="H_091_Kunlun||H_015_Florence"),
        "melee",
        tuning(1, "Battle Shout|Боевой выкрик", "Each kick has a {CHANCE}% chance to confuse every zombie for 3 s.", "Каждый удар с шансом {CHANCE}% путает всех зомби на 3 с.", "weapfx_Confuse", chance=(15, 5)),
        "health", "dodge", "power",
        Perk("Counter|Контратака", "When she dodges, she attacks {VALUE}% faster for {TIMER} s.", "Уклонившись, она {TIMER} с атакует на {VALUE}% быстрее.", "buff_attack_speed", "weapon_att_speed", value=(20, 5), on="on_own_dodge", lasts="timer", timer=4, stacks=1),
        "armor", "cooldown", "boss", "untouchable",
    ])
