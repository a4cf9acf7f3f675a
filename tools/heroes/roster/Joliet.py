from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_056_Joliet", "3Epic", "Tank", "Female|Headliners|Leader",
    name=("Sister Soul", "Сестра Соул"),
    calling=("Convent trumpeter", "Монастырская трубачка"),
    bio=("She took a vow of silence. It said nothing about the trumpet.",
         "Она дала обет молчания. Про трубу там ничего не было."),
    remarks=[
        ("Pick up the tempo, children!", "Прибавим темп, дети мои!"),
        ("I said rest in peace.", "Сказано же: покойтесь с миром."),
        ("Once more, with feeling.", "Ещё раз, и с душой."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_HDG_C_01", "W_S_HVM_C_03"),
    favorites=("Handgun", "Club"),
    backdrop="#f2b632",
    tree=[
        ability("Double Time|Двойной темп", "For {VALUE} s, the team attacks 100% faster and every zombie comes for her.", "В течение {VALUE} с отряд атакует на 100% быстрее, а все зомби идут на неё.", "icon_music", 45, value=(6, 0.4)),
        "health", "armor", "brace",
        Perk("Call and Response|Перекличка", "When she is hit, the team deals {VALUE}% more damage for {TIMER} s, up to {STACK_CAP} times.", "Когда её бьют, урон отряда растёт на {VALUE}% на {TIMER} с, до {STACK_CAP} раз.", "buff_damage", "weapon_dmg", value=(2, 1), on="on_self_hit", lasts="timer", timer=4, heroes="Team", stacks=3),
        "team_health", "duration", "revive", "cooldown", "shields", "second_wind",
    ])
