from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_076_Salem", "3Epic", "DPS", "Female|Eggheads",
    name=("Miss Tabitha", "Мисс Табита"),
    calling=("Cat lady", "Кошатница"),
    bio=("She is not a witch. She merely has forty-one black cats, and they all do as she says.",
         "Она не ведьма. Просто у неё сорок одна чёрная кошка, и все её слушаются."),
    remarks=[
        ("Dinner time, my darlings!", "Кушать, мои хорошие!"),
        ("He only scratches people he dislikes.", "Он царапает только тех, кто ему не нравится."),
        ("Bad luck, dear.", "Не повезло, голубчик."),
    ],
    weapons=("W_M_SWD_C_02", "W_R_HDG_C_01", "W_S_RIF_C_02"),
    favorites=("Handgun", "Bow"),
    backdrop="#c8f06a",
    tree=[
        ability("Forty-One Cats|Сорок одна кошка", "Her cats claw every zombie for {VALUE}% of her gun's damage and leave it bleeding at {VALUE2}% strength.", "Кошки наносят каждому зомби {VALUE}% урона её оружия и вызывают кровотечение силой {VALUE2}%.", "weapfx_Bleed", 40, value=(400, 80), value2=(20, 4)),
        "damage",
        tuning(1, "Underfoot|Под ногами", "{ABILITY} has a {VALUE}% chance to slow every zombie for 75 s.", "Умение «{ABILITY}» с шансом {VALUE}% замедляет всех зомби на 75 с.", "weapfx_Slow", value=(15, 5)),
        "power",
        tuning(2, "Crossed Paths|Дорогу перебежала", "{ABILITY} has a {VALUE}% chance to confuse every zombie for 3 s.", "Умение «{ABILITY}» с шансом {VALUE}% путает всех зомби на 3 с.", "weapfx_Confuse", value=(20, 10)),
        "vs_debuffed",
        Perk("Hackles Up|Шерсть дыбом", "When a hero falls, she has a {CHANCE}% chance to use {ABILITY} for free.", "Когда герой падает, она с шансом {CHANCE}% бесплатно применяет умение «{ABILITY}».", "icon_warning", "Ability", chance=(20, 5), on="on_any_death", lasts="once"),
        "wither", "horde", "cooldown", "reset",
    ])
