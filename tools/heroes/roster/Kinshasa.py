from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_114_Kinshasa", "1Common", "DPS", "Male|Army|Travelers",
    name=("Corporal Melon", "Капрал Арбуз"),
    calling=("Mess grocer", "Снабженец столовой"),
    bio=("One wrong tick on a form, and the base got nine tons of watermelon in place of shells. He made do.",
         "Одна галочка не в той графе — и вместо снарядов пришло девять тонн арбузов. Он выкрутился."),
    remarks=[
        ("Fruit in the hole!", "Ложись, арбуз!"),
        ("This one sounds ripe.", "Этот, судя по звуку, спелый."),
        ("Mind the seeds.", "Осторожно, косточки."),
    ],
    weapons=("W_M_SWD_C_02", "W_R_HDG_C_01", "W_S_STG_C_01"),
    favorites=("Handgun", "Assault"),
    backdrop="#f07a8a",
    tree=[
        ability("Melon Mortar|Бахчевая артиллерия", "Lobs a watermelon that deals {VALUE}% of his gun's damage to all around.", "Бросает арбуз, который наносит всем вокруг {VALUE}% урона его оружия.", "icon_fire", 30, value=(550, 110)),
        "damage",
        tuning(1, "Two for One|Два по цене одного", "{ABILITY} has a {VALUE}% chance of a second melon.", "Умение «{ABILITY}» с шансом {VALUE}% бросает второй арбуз.", "icon_refresh", value=(15, 5)),
        "power",
        tuning(2, "Unripe|Недозрелый", "A melon has a {VALUE}% chance to stun for {VALUE2} s.", "Арбуз с шансом {VALUE}% оглушает на {VALUE2} с.", "weapfx_Stun", value=(20, 5), value2=(2, 0.25)),
        "magazine",
        Perk("Summer Rations|Летний паёк", "Each kill with {ABILITY} heals the team by {VALUE}%.", "Каждое убийство умением «{ABILITY}» лечит отряд на {VALUE}%.", "icon_heart", "Heal", value=(1, 0.5), on="on_self_ability_kill", lasts="once", heroes="Team"),
        "horde", "cooldown", "reload", "streak",
    ])
