from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_082_Miami", "2Rare", "DPS", "Female|Seafarer|Travelers",
    name=("Flamingo Faye", "Фэй Фламинго"),
    calling=("Cruise director", "Аниматор с лайнера"),
    bio=("Fun is at nine, more fun is at ten, and attendance is not optional.",
         "В девять веселье, в десять ещё веселье, явка обязательна."),
    remarks=[
        ("Everybody gets a turn!", "Достанется каждому!"),
        ("The buffet is closed, sweetie.", "Шведский стол закрыт, лапуля."),
        ("Are we having fun yet?", "Ну что, нам уже весело?"),
    ],
    weapons=("W_M_CLB_C_01", "W_R_SMG_C_01", "W_S_STG_C_04"),
    favorites=("SMG", "Dual Handgun"),
    backdrop="#4fdcd0",
    tree=[
        ability("All Inclusive|Всё включено", "After a twirl, sprays the wave without reloading, each shot at {VALUE}% damage. Lasts {CHANCE} s.", "После пируэта поливает волну огнём без перезарядки. Урон выстрела: {VALUE}%. Действует {CHANCE} с.", "buff_attack_speed", 40, value=(300, 40), chance=7),
        "speed",
        tuning(1, "Vacation Romance|Курортный роман", "{ABILITY} has a {CHANCE}% chance to make the zombies swoon until it ends.", "Умение «{ABILITY}» с шансом {CHANCE}% очаровывает зомби до конца действия.", "weapfx_Swoon", chance=(20, 7.5)),
        "damage",
        Perk("Conga Line|Паровозик", "Each teammate's kill makes her attack {VALUE}% faster for {TIMER} s, up to {STACK_CAP} times.", "Каждое убийство соратника на {TIMER} с ускоряет её атаки на {VALUE}%, до {STACK_CAP} раз.", "buff_attack_speed", "weapon_att_speed", value=(2, 1), on="on_other_kill", lasts="timer", timer=5, stacks=5),
        "duration", "horde", "vs_charmed", "crit", "cooldown", "gold",
    ])
