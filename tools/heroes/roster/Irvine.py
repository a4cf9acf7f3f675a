from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_048_Irvine", "2Rare", "Tank", "Male|Space|Outdoorsmen",
    name=("Crater Cal", "Кэл Кратер"),
    calling=("Meteorite hunter", "Охотник за метеоритами"),
    bio=("He searched for a meteorite for twenty years. In the end it found him.",
         "Он двадцать лет искал метеорит. В итоге тот нашёл его сам."),
    remarks=[
        ("Heads up!", "Берегите головы!"),
        ("It is still warm, you know.", "А он ещё тёплый."),
        ("That will leave a crater.", "Останется кратер."),
    ],
    weapons=("W_M_HVM_C_01", "W_R_STG_C_01", "W_S_HVM_C_03"),
    favorites=("Heavy Melee", "Shotgun"),
    backdrop="#e0773a",
    tree=[
        ability("Impact Site|Место падения", "Slams the zombies around him for {VALUE}% of his melee damage, or {VALUE2}% beside Dr. Parsec or Kit Kaboom.", "Бьёт о землю: зомби вокруг получают {VALUE}% его урона в ближнем бою, а рядом с доктором Парсеком или Кит Бабах — {VALUE2}%.", "icon_hammer", 35, value=(300, 75), value2=(450, 110), condition="H_045_Socorro||H_030_Hidalgo"),
        "health",
        tuning(1, "Shaken Loose|Встряска", "{ABILITY} has a {CHANCE}% chance to reload everyone's guns.", "Умение «{ABILITY}» с шансом {CHANCE}% перезаряжает оружие всему отряду.", "buff_reload_speed", chance=(20, 10)),
        "melee",
        tuning(2, "Fault Lines|Трещины", "{ABILITY} has a {CHANCE}% chance to make every zombie vulnerable.", "Умение «{ABILITY}» с шансом {CHANCE}% делает всех зомби уязвимыми.", "weapfx_Vulnerable", chance=(20, 5)),
        "armor", "power",
        Perk("Hard Head|Крепкая голова", "Each melee kill heals him by {VALUE}%.", "Каждое убийство в ближнем бою лечит его на {VALUE}%.", "icon_heart", "Heal", value=(2, 0.5), on="on_own_melee_kill", lasts="once"),
        "magnet", "cooldown", "shove",
    ])
