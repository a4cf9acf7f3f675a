from hero import Hero, ability, tuning

HERO = Hero(
    "H_011_Edison", "3Epic", "DPS", "Male|Eggheads|Space",
    name=("Prof. Ohm", "Проф. Ом"),
    calling=("Physics teacher", "Учитель физики"),
    bio=("Today's lesson is conductivity, and for once the whole class has turned up.",
         "Тема урока — проводимость. И в кои-то веки явился весь класс."),
    remarks=[
        ("This will be on the test!", "Это будет в контрольной!"),
        ("Resistance is measurable!", "Сопротивление измеримо!"),
        ("A body in motion... there, at rest.", "Тело в движении... а теперь в покое."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_ASS_C_01", "W_S_RIF_C_02"),
    favorites=("Assault", "Handgun"),
    backdrop="#ff9a5c",
    recruited_in="24_LosAngeles",
    tree=[
        ability("Pop Quiz|Контрольная", "Zaps the weakest zombie and all in line with it for {VALUE} s.", "Бьёт током слабейшего зомби и всех на линии на {VALUE} с.", "weapfx_Zap", 30, value=(4, 0.5)),
        "damage", "zapping",
        tuning(1, "Series Circuit|Последовательная цепь", "{ABILITY} has a {CHANCE}% chance of {VALUE} more zaps.", "Умение «{ABILITY}» с шансом {CHANCE}% даёт ещё {VALUE} разряда.", "icon_refresh", chance=(20, 10), value=2),
        "vs_zapped", "duration",
        tuning(2, "Parallel Circuit|Параллельная цепь", "{ABILITY} has a {CHANCE}% chance to fork each zap into three.", "Умение «{ABILITY}» с шансом {CHANCE}% делит каждый разряд на три.", "weapfx_Zap", chance=(20, 10)),
        "two_eggheads", "crit", "streak", "last_stand",
    ])
