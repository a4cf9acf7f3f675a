from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_058_51", "2Rare", "DPS", "Male|Space|Regulars",
    name=("Foil Phil", "Фил Фольга"),
    calling=("Saucer spotter", "Ловец тарелок"),
    bio=("For thirty years he said they were coming. He was right, and they owe him a favor.",
         "Тридцать лет он твердил, что они прилетят. Он был прав, и за ними должок."),
    remarks=[
        ("I told you so. I told everyone.", "А я говорил. Я всем говорил."),
        ("Shiny side out!", "Блестящей стороной наружу!"),
        ("That's no weather balloon.", "Это вам не метеозонд."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_HDG_C_02", "W_S_STG_C_01"),
    favorites=("Handgun", "Rifles"),
    backdrop="#5b3b8c",
    tree=[
        ability("Friends Upstairs|Связи наверху", "For {VALUE2} s, a saucer beams the weakest zombie each second for {VALUE}% of his gun's damage.", "В течение {VALUE2} с тарелка ежесекундно бьёт лучом слабейшего зомби, нанося {VALUE}% урона его оружия.", "weapfx_Zap", 35, value=(400, 90), value2=8),
        "damage", "power",
        tuning(1, "Wingman|Ведомый", "{ABILITY} has a {CHANCE}% chance to bring a second saucer, and lasts {VALUE} s longer for each other member of the Space Program.", "Умение «{ABILITY}» с шансом {CHANCE}% вызывает вторую тарелку и длится на {VALUE} с дольше за каждого другого участника «Космофлота».", "Space", chance=(20, 6), value=(0.5, 0.125)),
        tuning(2, "Missing Time|Провал в памяти", "Each beam has a {CHANCE}% chance to confuse for 3 s.", "Каждый луч с шансом {CHANCE}% путает зомби на 3 с.", "weapfx_Confuse", chance=(15, 5)),
        Perk("Saw It Coming|Я так и знал", "When a boss arrives, gains {VALUE}% critical chance for that wave.", "С приходом босса получает +{VALUE}% к шансу крита до конца волны.", "buff_crit_chance", "weapon_crit_ch", value=(8, 3), on="on_boss_wave_start", lasts="during_current_wave", stacks=1),
        "ignored", "boss", "cooldown", "crit", "duration",
    ])
