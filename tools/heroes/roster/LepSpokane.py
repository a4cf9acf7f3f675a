from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_098_LepSpokane", "2Rare", "DPS", "Male|Holiday",
    name=("Clover Gus", "Гас Клевер"),
    calling=("Warden of the rainbow", "Смотритель радуги"),
    bio=("Ranger Gus found the end of the rainbow in his park, without a permit. The pots are confiscated.",
         "Рейнджер Гас обнаружил в своём парке конец радуги, без разрешения. Горшки конфискованы."),
    remarks=[
        ("Do not pick the clover.", "Клевер не рвать."),
        ("The beard is regulation.", "Борода уставная."),
        ("Your lucky day. Look up.", "Вам повезло. Посмотрите вверх."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_RIF_C_01", "W_S_STG_C_01"),
    favorites=("Rifles", "Club"),
    backdrop="#7fd6f5",
    drops=False,
    won_in="Event",
    tree=[
        ability("Rainbow's End|Конец радуги", "Pots of gold fall on strong zombies for {VALUE} s. Each deals {VALUE2}% of his gun's damage around it, or {CHANCE}% beside Piper Pat.", "В течение {VALUE} с на сильных зомби падают горшки с золотом. Каждый наносит вокруг {VALUE2}% урона его оружия, а рядом с Дудочником Пэтом — {CHANCE}%.", "icon_gold", 45, value=4, value2=(100, 25), chance=(150, 35), condition="H_097_StPatrick"),
        tuning(1, "Fool's Gold|Золото дураков", "Each pot has a {VALUE}% chance to make those it hits take 50% more damage.", "Каждый горшок с шансом {VALUE}% заставляет задетых получать на 50% больше урона.", "weapfx_Vulnerable", value=(8, 2)),
        "gold", "damage", "luck", "power",
        Perk("Four Leaves|Четыре листка", "Each of his critical hits adds {VALUE}% damage for {TIMER} s, up to {STACK_CAP} times.", "Каждый его крит даёт +{VALUE}% урона на {TIMER} с, до {STACK_CAP} раз.", "buff_damage", "weapon_dmg", value=(4, 1.5), on="on_critical_hit", lasts="timer", timer=6, stacks=4),
        "crit", "duration", "fortune", "cooldown",
    ])
