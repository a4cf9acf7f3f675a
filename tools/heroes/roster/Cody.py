from hero import Hero, ability

HERO = Hero(
    "H_036_Cody", "1Common", "Tank", "Male|Headliners|Sidekick",
    name=("Bullseye Bo", "Бо Мишень"),
    calling=("Rodeo clown", "Клоун с родео"),
    bio=("Twenty years of being chased by bulls. He finds the zombies restful.",
         "Двадцать лет за ним гонялись быки. С зомби он просто отдыхает."),
    remarks=[
        ("Over here, ugly!", "Эй, страшила, я тут!"),
        ("I have met faster fence posts.", "Видал я заборы и пошустрее."),
        ("Tough crowd. Dead, even.", "Ну и публика. Просто мёртвая."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_DHG_C_01", "W_S_STG_C_01"),
    favorites=("Dual Handgun", "Club"),
    backdrop="#3f8fe0",
    recruited_in="08_NewOrleans",
    tree=[
        ability("Over Here!|А я тут!", "Draws every zombie for {VALUE} s, and fights on meanwhile.", "Приманивает всех зомби на {VALUE} с, не прекращая сражаться.", "icon_target", 30, value=(7, 0.5)),
        "health", "dodge", "brace", "shove", "duration", "heckle", "armor", "per_headliner", "untouchable", "second_wind",
    ])
