from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_070_Sedona", "1Common", "Support", "Male|Regulars",
    name=("Mr. Oolong", "Мистер Улун"),
    calling=("Tea-room keeper", "Хозяин чайной"),
    bio=("He has yet to meet a wound, a quarrel or an apocalypse that a second cup did not improve.",
         "Он ещё не встречал раны, ссоры или конца света, которым не помогла бы вторая чашка."),
    remarks=[
        ("Three minutes. Never four.", "Три минуты. Ни в коем случае не четыре."),
        ("Milk? Sugar? Bandage?", "Молока? Сахару? Бинт?"),
        ("You have oversteeped, sir.", "Вы, сударь, перестояли."),
    ],
    weapons=("W_M_SWD_C_02", "W_R_HDG_C_02", "W_S_STG_C_01"),
    favorites=("Handgun", "Sword"),
    backdrop="#8fd6a8",
    tree=[
        ability("Nice Cup of Tea|Чашечка чаю", "Heals the most wounded hero by {VALUE}%.", "Лечит самого израненного героя на {VALUE}%.", "icon_heart", 15, value=(40, 5)),
        tuning(1, "Pot for the Table|Чайник на всех", "{ABILITY} has a {VALUE}% chance to heal the whole team.", "Умение «{ABILITY}» с шансом {VALUE}% лечит весь отряд.", "icon_members", value=(20, 7.5)),
        "double",
        Perk("Strong Brew|Крепкая заварка", "A hero who is healed attacks {VALUE}% faster for {TIMER} s.", "Вылеченный герой в течение {TIMER} с атакует на {VALUE}% быстрее.", "buff_attack_speed", "weapon_att_speed", value=(12, 4), on="on_hero_healed", lasts="timer", timer=6, heroes="TriggerHero", stacks=1),
        "ignored",
        Perk("Tea Break|Перерыв на чай", "Each new stage has a {CHANCE}% chance to heal each hero by {VALUE}%.", "На новом этапе каждый герой с шансом {CHANCE}% лечится на {VALUE}%.", "icon_flag", "Heal", value=(10, 5), chance=50, on="on_level_advanced", lasts="once", heroes="Team"),
        "team_health", "with_walt", "first_aid", "cooldown",
        Perk("Kettle's On|Чайник вскипел", "A hero who falls gets up {VALUE}% sooner.", "Павший герой встаёт на {VALUE}% быстрее.", "icon_level_up", "revive_faster", value=(10, 5), on="on_any_death", lasts="until_alive", heroes="TriggerHero", stacks=1),
    ])
