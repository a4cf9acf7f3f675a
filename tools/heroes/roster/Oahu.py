from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_104_Oahu", "1Common", "Tank", "Male|Outdoorsmen|Athletes",
    name=("Prickly Pono", "Колючий Поно"),
    calling=("Pineapple grower", "Хозяин ананасовой плантации"),
    bio=("Rough outside, sweet inside, and very heavy when he lands on you.",
         "Снаружи колючий, внутри сладкий, а если упадёт на вас — очень тяжёлый."),
    remarks=[
        ("Ripe!", "Созрел!"),
        ("Freshly squeezed.", "Свежевыжатый."),
        ("Yes, it goes on pizza.", "Да, его кладут в пиццу."),
    ],
    weapons=("W_M_SWD_C_02", "W_R_STG_C_01", "W_S_HVM_C_03"),
    favorites=("Sword", "Shotgun"),
    backdrop="#3fc0d8",
    tree=[
        ability("Fresh Squeeze|Свежий сок", "Smashes a pineapple that throws every zombie back for {VALUE}% of his melee damage, or {VALUE2}% beside Gator Gail or Corporal Melon.", "Разбивает ананас: все зомби отлетают и получают {VALUE}% его урона в ближнем бою, а рядом с Гейл Аллигатор или капралом Арбузом — {VALUE2}%.", "weapfx_Pushback", 35, value=(350, 80), value2=(500, 120), condition="H_101_Tampa||H_114_Kinshasa"),
        "health",
        tuning(1, "Sticky Juice|Липкий сок", "{ABILITY} has a {CHANCE}% chance to slow every zombie.", "Умение «{ABILITY}» с шансом {CHANCE}% замедляет всех зомби.", "weapfx_Slow", chance=(30, 7.5)),
        "melee", "armor", "shove",
        Perk("Thick Rind|Толстая корка", "When a teammate closes in for melee, he takes {VALUE}% less damage for {TIMER} s.", "Когда соратник вступает в ближний бой, он в течение {TIMER} с получает на {VALUE}% меньше урона.", "icon_shield", "damage_reduction", value=(10, 3), on="on_other_melee_combat_start", lasts="timer", timer=6, stacks=1),
        "power", "knockback", "cooldown", "magnet",
    ])
