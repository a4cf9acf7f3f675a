from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_033_Yuma", "1Common", "Support", "Male|Regulars|Sidekick",
    name=("Snoozy Lou", "Соня Лу"),
    calling=("Mattress tester", "Испытатель матрасов"),
    bio=("He slept through the first three weeks of the end of the world, and recommends it.",
         "Проспал первые три недели конца света и всем советует."),
    remarks=[
        ("Five more minutes.", "Ещё пять минуточек."),
        ("Rest in peace. Please.", "Спите спокойно. Пожалуйста."),
        ("Did I miss anything?", "Я что-то пропустил?"),
    ],
    weapons=("W_M_CLB_C_01", "W_R_BOW_C_02", "W_S_STG_C_01"),
    favorites=("Bow", "Club"),
    backdrop="#ff8a3c",
    recruited_in="061_Miami",
    tree=[
        ability("Counting Sheep|Считаем овец", "Puts the zombies to sleep for {VALUE} s.", "Усыпляет зомби на {VALUE} с.", "weapfx_Sleep", 45, value=(3.5, 0.5)),
        "team_health",
        Perk("Monday Morning|Утро понедельника", "When {ABILITY} ends, each zombie has a {VALUE}% chance to be slowed for 3 s.", "После умения «{ABILITY}» каждый зомби с шансом {VALUE}% замедлен на 3 с.", "weapfx_Slow", "yuma_slow", value=(30, 8)),
        "duration", "ignored", "vs_asleep", "night_shift", "cooldown", "team_revive", "first_aid", "team_damage",
    ])
