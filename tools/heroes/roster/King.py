from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_081_King", "3Epic", "DPS", "Male|Space|Athletes",
    name=("Hi-Score Hank", "Хэнк Рекордсмен"),
    calling=("Arcade champion", "Король автоматов"),
    bio=("His initials top every space shooter in nine states. He does not do two-player mode.",
         "Его инициалы — первые во всех космических стрелялках девяти штатов. Вдвоём он не играет."),
    remarks=[
        ("Hands off. My turn.", "Руки прочь. Мой ход."),
        ("All this on one coin.", "И всё это на одну монетку."),
        ("I know this pattern.", "Эту волну я наизусть знаю."),
    ],
    weapons=("W_M_SWD_C_02", "W_R_ASS_C_01", "W_S_SMG_C_19"),
    favorites=("Assault", "SMG"),
    backdrop="#5a48c8",
    tree=[
        ability("One-Player Mode|Одиночная игра", "The others hold their fire while he empties a magazine at the healthiest zombies, with {VALUE}% more damage.", "Остальные не стреляют, пока он разряжает магазин в самых крепких зомби. Его урон выше на {VALUE}%.", "icon_crown", 35, value=(300, 50)),
        "magazine",
        tuning(1, "Cheat Code|Чит-код", "{ABILITY} has a {CHANCE}% chance to cut zombies' health by {VALUE}% for each member of the Space Program while it lasts, for {TIMER} s at most.", "Умение «{ABILITY}» с шансом {CHANCE}% на время действия, но не дольше {TIMER} с, снижает здоровье зомби на {VALUE}% за каждого участника «Космофлота».", "Space", chance=(40, 5), value=(6, 1), timer=6, tag="Space", count=0),
        "damage",
        Perk("Attract Mode|Деморежим", "{ABILITY} has a {CHANCE}% chance to start by itself once it is ready.", "Зарядившись, умение «{ABILITY}» с шансом {CHANCE}% срабатывает само.", "icon_play", "Ability", chance=(20, 10), on="on_own_ability_ready", lasts="once"),
        "crit", "boss", "streak", "cooldown", "piercing", "reset",
    ])
