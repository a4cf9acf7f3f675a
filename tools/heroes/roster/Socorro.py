from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_045_Socorro", "3Epic", "DPS", "Male|Space|Eggheads",
    name=("Dr. Parsec", "Доктор Парсек"),
    calling=("Astronomer", "Астроном"),
    bio=("He typed the wrong password into his telescope, and a very different satellite said hello.",
         "Он ввёл не тот пароль от телескопа, и ему ответил совсем другой спутник."),
    remarks=[
        ("Clear skies tonight.", "Сегодня ясно."),
        ("We are all stardust. You first.", "Все мы звёздная пыль. Вы первый."),
        ("Do not look straight at it.", "Не смотрите прямо на луч."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_RIF_C_01", "W_S_RIF_C_02"),
    favorites=("Rifles", "Handgun"),
    backdrop="#4a3f9a",
    tree=[
        ability("Wrong Satellite|Не тот спутник", "A ray from orbit hits the zombies around a strong one for {VALUE}% of his gun's damage.", "Луч с орбиты бьёт по зомби вокруг одного из сильнейших: {VALUE}% урона его оружия.", "weapfx_Zap", 40, value=(900, 200)),
        tuning(1, "Constellation|Созвездие", "{ABILITY} is followed by small rays of a third of its damage: {VALUE}.", "За умением «{ABILITY}» следуют малые лучи с третью его урона: {VALUE}.", "icon_plus", value=(1, 1), levels=5),
        "power",
        tuning(2, "Solar Flare|Вспышка на Солнце", "Each ray of {ABILITY} blinds every zombie for {VALUE} s.", "Каждый луч умения «{ABILITY}» ослепляет всех зомби на {VALUE} с.", "weapfx_Blind", value=(2, 0.5)),
        "crit", "two_eggheads", "night_shift",
        Perk("Chain Reaction|Цепная реакция", "Each kill by {ABILITY} adds {VALUE}% damage for {TIMER} s, up to {STACK_CAP} times.", "Каждое убийство умением «{ABILITY}» даёт +{VALUE}% урона на {TIMER} с, до {STACK_CAP} раз.", "buff_damage", "weapon_dmg", value=(6, 2), on="on_self_ability_kill", lasts="timer", timer=12, stacks=5),
        "cooldown", "vs_selected", "boss",
    ])
