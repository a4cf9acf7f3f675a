from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_061_Darrington", "1Common", "DPS", "Male|Army|Outdoorsmen",
    name=("Sgt. Fletch", "Сержант Флетч"),
    calling=("Survival instructor", "Инструктор по выживанию"),
    bio=("He hid so well on an exercise that an owl moved in. The owl now outranks him.",
         "На учениях он так замаскировался, что на нём поселилась сова. Теперь она старше его по званию."),
    remarks=[
        ("Single file, please.", "В колонну по одному!"),
        ("The owl says fire.", "Сова дала добро."),
        ("Lesson one: stay alive. You fail.", "Урок первый: выжить. Незачёт."),
    ],
    weapons=("W_M_SWD_C_02", "W_R_BOW_C_01", "W_S_STG_C_04"),
    favorites=("Bow", "Sword"),
    backdrop="#f08a3c",
    tree=[
        ability("Through and Through|Навылет", "Shoots at a random zombie. The arrow deals {VALUE}% of his ranged damage to all that it passes.", "Стреляет в случайного зомби. Стрела наносит всем на своём пути {VALUE}% урона его оружия.", "weapfx_Pierce", 25, value=(650, 150), value2=5),
        "damage", "piercing",
        tuning(1, "Volunteer|Доброволец", "{ABILITY} has a {CHANCE}% chance to set every zombie on a random teammate for a few seconds.", "Умение «{ABILITY}» с шансом {CHANCE}% на несколько секунд натравливает всех зомби на случайного соратника.", "Taunt", chance=(20, 8)),
        tuning(2, "Nettle Tips|Крапивные наконечники", "{ABILITY} has a {CHANCE}% chance to slightly weaken every zombie's blows.", "Умение «{ABILITY}» с шансом {CHANCE}% слегка ослабляет удары всех зомби.", "weapfx_Incapacitate", chance=(30, 8)),
        "crit", "power",
        Perk("Owl's Eye|Совиный глаз", "A critical hit makes him attack {VALUE}% faster for {TIMER} s.", "После крита в течение {TIMER} с атакует на {VALUE}% быстрее.", "buff_attack_speed", "weapon_att_speed", value=(10, 3), on="on_own_crit", lasts="timer", timer=3, stacks=1),
        "ignored", "boss_crit", "cooldown",
    ])
