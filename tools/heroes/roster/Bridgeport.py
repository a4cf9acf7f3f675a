from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_059_Bridgeport", "1Common", "DPS", "Male|Outdoorsmen|Gearheads",
    name=("Buzz Sawyer", "Базз Пилорама"),
    calling=("Lumberjack", "Лесоруб"),
    bio=("A tree fell on him once. He kept the good part.",
         "Однажды на него упало дерево. Лучшую часть он оставил себе."),
    remarks=[
        ("Timber!", "Поберегись!"),
        ("Measure once, cut twice.", "Один раз отмерь, два отрежь."),
        ("Rotten right through.", "Гнильё до самой сердцевины."),
    ],
    weapons=("W_M_AXE_C_01", "W_R_RIF_C_01", "W_S_STG_C_01"),
    favorites=("Axe", "Rifles"),
    backdrop="#7fe0b0",
    tree=[
        ability("Rip Cut|Продольный распил", "Rolls two saw blades down his lane. Each deals {VALUE}% of his gun's damage to every zombie in it.", "Пускает по своей полосе две пилы. Каждая наносит всем зомби на ней {VALUE}% урона его оружия.", "icon_sword", 30, value=(350, 80)),
        "damage", "power",
        tuning(1, "Second Shift|Вторая смена", "{ABILITY} has a {VALUE}% chance to recharge at once, or {VALUE2}% beside Sgt. Fletch or Big Walt.", "Умение «{ABILITY}» с шансом {VALUE}% сразу заряжается, а рядом с сержантом Флетчем или Большим Уолтом — с шансом {VALUE2}%.", "icon_refresh", value=(8, 2), value2=(14, 3), condition="H_061_Darrington||H_018_Billings"),
        "melee",
        Perk("Clear Felling|Сплошная вырубка", "Each kill by {ABILITY} adds {VALUE}% attack speed for {TIMER} s, up to {STACK_CAP} times.", "Каждое убийство умением «{ABILITY}» даёт +{VALUE}% к скорости атаки на {TIMER} с, до {STACK_CAP} раз.", "buff_attack_speed", "weapon_att_speed", value=(4, 1), on="on_self_ability_kill", lasts="timer", timer=8, stacks=5),
        "health", "horde", "crit", "cooldown", "piercing",
    ])
