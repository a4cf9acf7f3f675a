from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_041_SantaFe", "3Epic", "DPS", "Female|Headliners",
    name=("Doña Roja", "Донья Роха"),
    calling=("Flamenco dancer", "Танцовщица фламенко"),
    bio=("Her heels have cracked eleven stages. Nobody in the front row has ever walked home.",
         "Её каблуки проломили одиннадцать сцен. Из первого ряда ещё никто не уходил своими ногами."),
    remarks=[
        ("Olé!", "Оле!"),
        ("You drag your feet.", "Вы волочите ноги."),
        ("Roses later. Duck now.", "Розы потом. Пригнись."),
    ],
    weapons=("W_M_SWD_C_02", "W_R_RIF_C_01", "W_S_RIF_C_02"),
    favorites=("Sword", "Rifles"),
    backdrop="#e5484d",
    tree=[
        ability("Dance of Thorns|Танец шипов", "For {VALUE} s strikes one zombie after another for {VALUE2}% of her gun's damage, with its effects.", "В течение {VALUE} с бьёт всех зомби по очереди: каждому {VALUE2}% урона её оружия со всеми его эффектами.", "icon_music", 45, value=6, value2=(450, 100)),
        "power", "crit", "duration",
        Perk("Thorns|Шипы", "Her gun has a {CHANCE}% chance to cause bleeding.", "Её стрелковое оружие с шансом {CHANCE}% вызывает кровотечение.", "weapfx_Bleed", "weapon_effect", effect="Bleed", chance=(6, 2), weapons="Ranged"),
        "dodge", "per_headliner",
        Perk("Quickening Beat|Ритм нарастает", "Each critical hit makes her attack {VALUE}% faster for {TIMER} s, up to {STACK_CAP} times.", "Каждый крит ускоряет её атаки на {VALUE}% на {TIMER} с, до {STACK_CAP} раз.", "buff_attack_speed", "weapon_att_speed", value=(3, 1), on="on_own_crit", lasts="timer", timer=5, stacks=4),
        "cooldown", "vs_bleeding", "reset",
    ])
