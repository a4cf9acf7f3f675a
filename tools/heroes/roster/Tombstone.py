from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_115_Tombstone", "2Rare", "DPS", "Male|Civil Servant",
    name=("Digger Mort", "Морт Могильщик"),
    calling=("Town gravedigger", "Городской могильщик"),
    bio=("He buried every one of them properly, and takes this as a complaint about his work.",
         "Он похоронил каждого как положено и воспринимает происходящее как жалобу на свою работу."),
    remarks=[
        ("Haven't I buried you?", "Я вас разве не закапывал?"),
        ("Everything comes back.", "Всё возвращается."),
        ("Eight feet this time.", "На этот раз копаю глубже."),
    ],
    weapons=("W_M_HVM_C_01", "W_R_STG_C_01", "W_S_HVM_C_03"),
    favorites=("Heavy Melee", "Axe"),
    backdrop="#78a890",
    tree=[
        ability("What Goes Around|С возвратом", "His melee weapon flies a loop and deals {VALUE}% of its damage to all it passes. A scythe deals another {VALUE2}%.", "Его оружие ближнего боя летит по дуге и наносит всем на пути {VALUE}% своего урона. Коса — ещё {VALUE2}%.", "icon_swap", 30, value=(650, 140), value2=(200, 50)),
        "melee", "power", "health",
        Perk("Professional Interest|Профессиональный интерес", "After a teammate's melee kill, deals {VALUE}% more damage until his own next kill, up to {STACK_CAP} times.", "После убийства соратником в ближнем бою его урон выше на {VALUE}% до его следующего убийства, до {STACK_CAP} раз.", "buff_damage", "weapon_dmg", value=(12, 4), on="on_other_melee_kill", lasts="until_kill", stacks=3),
        "damage", "wither", "crit", "cooldown", "night_shift", "last_stand",
    ])
