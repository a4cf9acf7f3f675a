from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_127_SnowTrooper", "2Rare", "DPS", "Female|Holiday|Army",
    name=("Private Flurry", "Рядовая Позёмка"),
    calling=("Winter sniper", "Зимний снайпер"),
    bio=("She once spent three weeks disguised as a snowman. Two children still send her scarves.",
         "Однажды она три недели простояла снеговиком. Двое детей до сих пор шлют ей шарфы."),
    remarks=[
        ("You never saw this snowman.", "Этого снеговика вы не видели."),
        ("Cold hands, steady aim.", "Руки холодные, прицел верный."),
        ("The carrot is a rangefinder.", "Морковка — это дальномер."),
    ],
    weapons=("W_M_AXE_C_01", "W_R_RIF_C_01", "W_S_RIF_C_02"),
    favorites=("Rifles", "Bow"),
    backdrop="#3f7fe0",
    drops=False,
    won_in="Event",
    tree=[
        ability("Cold Shot|Холодный расчёт", "With a rifle, shoots the strongest zombie with +{VALUE}% critical chance. Beside Santa Claus or Tinker Tinsel, also +100% damage.", "Из винтовки бьёт сильнейшего зомби с +{VALUE}% к шансу крита. Рядом с Санта-Клаусом или Мишурой — ещё и +100% урона.", "icon_crosshair", 12, value=(55, 5), value2=(55, 5), condition="H_128_SantaClaus||H_129_NorthPole"),
        Perk("Icicle Rounds|Пули-сосульки", "Deals {VALUE}% more damage during {ABILITY}.", "Пока действует умение «{ABILITY}», урон выше на {VALUE}%.", "buff_damage", "weapon_dmg", value=(150, 50), lasts="while_ability_active", stacks=1),
        tuning(1, "Snowball Effect|Снежный ком", "{ABILITY} fires a second shot, with a {VALUE}% chance of a third.", "Умение «{ABILITY}» даёт второй выстрел и с шансом {VALUE}% — третий.", "icon_plus", value=(20, 10)),
        "damage", "crit", "freezing", "boss", "boss_crit", "piercing", "cooldown", "back_damage",
    ])
