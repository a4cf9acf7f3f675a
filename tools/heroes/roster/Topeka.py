from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_003_Topeka", "3Epic", "DPS", "Female|Eggheads|Outdoorsmen",
    name=("June Gale", "Джун Гейл"),
    calling=("Storm chaser", "Охотница за торнадо"),
    bio=("After allowing for wind in a tornado, a shuffling target feels like cheating.",
         "После поправок на ветер внутри торнадо стрелять по ковыляющей мишени даже неловко."),
    remarks=[
        ("Cloudy, with a chance of elbows!", "Облачно, местами локти!"),
        ("Ooh, this one's rotating!", "Ух, этого закрутило!"),
        ("Closer! We have to get closer!", "Ближе! Надо подойти ближе!"),
    ],
    weapons=("W_M_SWD_C_01", "W_R_RIF_C_01", "W_S_RIF_C_02"),
    favorites=("Rifles", "Assault"),
    backdrop="#8f6ad0",
    tree=[
        ability("Eye of the Storm|Око бури", "Deals 2000% more damage for {VALUE} s. With a rifle, snipes the strongest zombie with +{VALUE2}% critical chance.", "Урон выше на 2000% на {VALUE} с. Из винтовки бьёт сильнейшего зомби с +{VALUE2}% к шансу крита.", "icon_crosshair", 45, value=(1.5, 0.25), value2=(10, 5)),
        "damage", "crit", "boss",
        Perk("Strikes Twice|Молния бьёт дважды", "{ABILITY} fires a second shot, with a {VALUE}% chance of a third.", "Умение «{ABILITY}» даёт второй выстрел и с шансом {VALUE}% — третий.", "weapfx_Zap", "aim_improvement", value=(20, 10)),
        "focus", "boss_crit", "two_eggheads", "dodge", "reset", "streak",
    ])
