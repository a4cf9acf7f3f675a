from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_079_Yellowstone", "2Rare", "Tank", "Female|Outdoorsmen|Eggheads",
    name=("Geyser Gert", "Герта Гейзер"),
    calling=("Geologist", "Геолог"),
    bio=("She took a geyser home to study it. Now both of them blow their tops on schedule.",
         "Взяла гейзер домой для изучения. Теперь оба вскипают по расписанию."),
    remarks=[
        ("Stay on the boardwalk!", "С настила не сходить!"),
        ("Right on schedule.", "Точно по расписанию."),
        ("That smell is sulfur. Mostly.", "Это пахнет серой. В основном."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_STG_C_02", "W_S_HVM_C_03"),
    favorites=("Club", "Shotgun"),
    backdrop="#f0a050",
    tree=[
        ability("Steam Bath|Парилка", "Halves every zombie's health for {VALUE} s, or {VALUE2} s beside Ranger Gus or June Gale. Then what is left doubles.", "Вдвое снижает здоровье всех зомби на {VALUE} с, а рядом с рейнджером Гасом или Джун Гейл — на {VALUE2} с. Затем остаток здоровья выживших удваивается.", "icon_fire", 45, value=(4, 0.5), value2=(6, 0.75), condition="H_001_Spokane||H_003_Topeka"),
        "health", "brace",
        Perk("Under Pressure|Под давлением", "Each hit that she takes cuts what is left of her recharge by {VALUE}%, once in {TIMER} s.", "Полученный удар сокращает остаток её зарядки на {VALUE}%. Раз в {TIMER} с.", "icon_clock", "Ability_Remaining_Time", value=(2, 0.5), on="on_self_hit", lasts="once", timer=2, stacks=1),
        "armor", "duration", "two_eggheads", "magnet", "sticky", "wither", "second_wind",
    ])
