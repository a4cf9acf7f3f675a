from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_055_Coney", "1Common", "Tank", "Male|Athletes",
    name=("Knuckles Nate", "Нейт Кулак"),
    calling=("Boardwalk boxer", "Боксёр с набережной"),
    bio=("Eleven times hot dog champion, and once, by walking into the wrong tent, heavyweight champion.",
         "Одиннадцать раз чемпион по поеданию хот-догов и один раз, перепутав шатёр, — по боксу."),
    remarks=[
        ("Step right up!", "Подходи, не стесняйся!"),
        ("One knuckle sandwich, with relish.", "Кому бутерброд с кулаком?"),
        ("Everyone's a winner. Except you.", "Выигрывают все. Кроме тебя."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_STG_C_02", "W_S_STG_C_04"),
    favorites=("Club", "Shotgun"),
    backdrop="#58b4e0",
    tree=[
        ability("Step Right Up|Подходи по одному", "Taunts every zombie for {VALUE2} s, and punches away those in reach for {VALUE}% of his melee damage.", "Провоцирует всех зомби на {VALUE2} с и отбрасывает подошедших, нанося {VALUE}% урона ближнего боя.", "weapfx_Knockback", 40, value=(250, 60), value2=(8, 0.25)),
        "health", "melee", "dodge",
        tuning(1, "Mustard in the Eye|Горчица в глаз", "{ABILITY} has a {CHANCE}% chance to slightly weaken every zombie's blows.", "Умение «{ABILITY}» с шансом {CHANCE}% слегка ослабляет удары всех зомби.", "weapfx_Incapacitate", chance=(30, 8)),
        Perk("Counterpunch|Встречный удар", "After a dodge, deals {VALUE}% more damage for {TIMER} s.", "После уклонения урон выше на {VALUE}% в течение {TIMER} с.", "buff_damage", "weapon_dmg", value=(30, 10), on="on_own_dodge", lasts="timer", timer=4, stacks=1),
        "armor", "brace", "power", "shove", "second_wind",
    ])
