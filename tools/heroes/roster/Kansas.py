from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_092_Kansas", "3Epic", "DPS", "Female|Army|Gearheads",
    name=("Dusty Loops", "Дасти Петля"),
    calling=("Barnstormer", "Воздушная лихачка"),
    bio=("The army turned down her biplane as an antique. She delivered her reply from two hundred feet.",
         "Армия забраковала её биплан как антиквариат. Ответ она доставила с высоты в шестьдесят метров."),
    remarks=[
        ("Contact!", "От винта!"),
        ("Wind says east. So do I.", "Ветер на восток. Я тоже."),
        ("That barn had it coming.", "Тот амбар сам напросился."),
    ],
    weapons=("W_M_AXE_C_02", "W_R_HDG_C_02", "W_S_RIF_C_02"),
    favorites=("Handgun", "Axe"),
    backdrop="#f2b632",
    tree=[
        ability("Crop Dusting|Обработка полей", "Flies over the road for {VALUE} s. Each bomb deals {VALUE2}% of her gun's damage to every zombie.", "В течение {VALUE} с кружит над дорогой. Каждая бомба наносит всем зомби {VALUE2}% урона её оружия.", "icon_zeppelin", 50, value=4.5, value2=(130, 30)),
        "power",
        tuning(1, "Headwind|Встречный ветер", "{ABILITY} has a {CHANCE}% chance to slow every zombie while she flies.", "Умение «{ABILITY}» с шансом {CHANCE}% замедляет всех зомби на время полёта.", "weapfx_Slow", chance=(40, 7.5)),
        "damage", "horde",
        Perk("Victory Roll|Победная бочка", "A kill with any special weapon makes her attack {VALUE}% faster for {TIMER} s, up to {STACK_CAP} times.", "Убийство из любого особого оружия ускоряет её атаки на {VALUE}% на {TIMER} с, до {STACK_CAP} раз.", "buff_attack_speed", "weapon_att_speed", value=(5, 1.5), on="on_any_special_kill", lasts="timer", timer=8, stacks=3),
        "dodge", "cooldown", "crit", "per_gearhead", "reset",
    ])
