from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_091_Kunlun", "3Epic", "Support", "Male|Athletes|Outdoorsmen",
    name=("Master Hush", "Мастер Тишь"),
    calling=("Tai chi teacher", "Учитель тайцзи"),
    bio=("He once held a pose so long that a pine took root. He would like the park to be quiet again.",
         "Однажды он так долго держал стойку, что на нём проросла сосна. Он хочет, чтобы в парке снова стало тихо."),
    remarks=[
        ("Breathe out. Oh, you have.", "Выдохните. А, вы уже."),
        ("Slowly is also a speed.", "Медленно — это тоже скорость."),
        ("Mind the tree.", "Осторожно, дерево."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_BOW_C_01", "W_S_RIF_C_02"),
    favorites=("Bow", "Club"),
    backdrop="#ffd6e2",
    tree=[
        ability("Quiet, Please|Прошу тишины", "A jade palm presses on the whole wave, for {VALUE}% of his ranged weapon's damage.", "Нефритовая ладонь придавливает всю волну: {VALUE}% урона его стрелкового оружия.", "icon_tap", 45, value=(600, 140)),
        tuning(1, "Deep Rest|Глубокий покой", "{ABILITY} has a {CHANCE}% chance to put the survivors to sleep until it ends.", "Умение «{ABILITY}» с шансом {CHANCE}% усыпляет уцелевших до своего конца.", "weapfx_Sleep", chance=(40, 7.5)),
        "team_health", "power", "sticky",
        Perk("Yielding Branch|Гибкая ветвь", "When a zombie picks him as its target, he gains a {VALUE}% chance to dodge, until he does.", "Когда зомби выбирает его целью, он получает шанс уклониться {VALUE}% — до первого раза.", "icon_fast", "Dodge", value=(12, 3), on="on_hero_targetted", lasts="until_dodge", stacks=1),
        "duration", "team_damage", "cooldown", "inspire",
        Perk("Second Bloom|Второе цветение", "When a boss or horde arrives, has a {CHANCE}% chance to raise one fallen hero.", "С приходом босса или орды с шансом {CHANCE}% поднимает одного павшего героя.", "icon_level_up", "revive", chance=(30, 8), on="on_boss_or_horde_wave_start", lasts="once", heroes="Random_Dead"),
    ])
