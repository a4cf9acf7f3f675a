from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_075_Michigan", "2Rare", "DPS", "Female|Space|Gearheads",
    name=("Gantry Gwen", "Гвен со стапеля"),
    calling=("Rocket-hull riveter", "Клепальщица ракет"),
    bio=("Two million of her rivets have left the planet, and not one has come loose.",
         "Два миллиона её заклёпок покинули планету, и ни одна не разболталась."),
    remarks=[
        ("That will hold.", "Держаться будет."),
        ("You have a few parts loose.", "У тебя тут детали отходят."),
        ("Airtight. Well, it was.", "Герметично. Было."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_SMG_C_02", "W_S_STG_C_01"),
    favorites=("SMG", "Shotgun"),
    backdrop="#7f9cf0",
    tree=[
        ability("Hot Rivets|Горячая клёпка", "Fires four rivets a second for {VALUE} s, each for {VALUE2}% of her special weapon's damage, or {CHANCE}% beside Major Vega or Doc Twenty.", "Четыре заклёпки в секунду в течение {VALUE} с. Каждая наносит {VALUE2}% урона особого оружия, а с майором Вегой или доком Единицей — {CHANCE}%.", "icon_hammer", 40, value=4, value2=(40, 8), chance=(60, 12), condition="H_093_Arlington||H_072_Richmond"),
        "special",
        tuning(1, "Rough Edges|Заусенцы", "Each rivet of {ABILITY} has a {VALUE}% chance to cause light bleeding.", "Каждая заклёпка умения «{ABILITY}» с шансом {VALUE}% вызывает лёгкое кровотечение.", "weapfx_Bleed", value=(20, 10)),
        Perk("Warmed Up|Разогрев", "Each of her hits adds {VALUE}% weapon damage until she changes targets, up to {STACK_CAP} times.", "Каждое её попадание даёт +{VALUE}% урона оружия, пока она не сменит цель, до {STACK_CAP} раз.", "buff_damage", "weapon_dmg", value=(4, 2), on="on_any_zombie_hit", lasts="until_target_change", stacks=5),
        Perk("Piecework|Сдельщина", "Each kill by {ABILITY} makes her attack {VALUE}% faster for {TIMER} s, up to {STACK_CAP} times.", "Каждое убийство умением «{ABILITY}» на {TIMER} с ускоряет её атаки на {VALUE}%, до {STACK_CAP} раз.", "buff_attack_speed", "weapon_att_speed", value=(5, 2), on="on_self_ability_kill", lasts="timer", timer=12, stacks=5),
        "power", "duration", "piercing", "vs_debuffed", "rearm", "boss",
    ])
