from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_064_AgentV", "2Rare", "Tank", "Male|Agents|Space",
    name=("Agent Valet", "Агент Парковщик"),
    calling=("Keeper of the impound lot", "Смотритель штрафстоянки"),
    bio=("He parks the saucers that the government does not have. Rarely between the lines.",
         "Паркует тарелки, которых у правительства нет. В разметку попадает редко."),
    remarks=[
        ("That dent was already there.", "Эта вмятина уже была."),
        ("You can't stand here, sir.", "Здесь стоять нельзя, сэр."),
        ("Keep your ticket.", "Талончик сохраняйте."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_STG_C_01", "W_S_RIF_C_02"),
    favorites=("Shotgun", "Club"),
    backdrop="#7fe0b0",
    drops=False,
    won_in="ToB",
    tree=[
        ability("Double Parking|Жёсткая парковка", "Drops a saucer that throws the zombies back and deals each {VALUE}% of his gun's damage, or {VALUE2}% beside Agent Mantis or Agent Yonder.", "Роняет тарелку: она отбрасывает зомби и наносит каждому {VALUE}% урона его оружия, а рядом с агентом Богомолом или агентом Перископом — {VALUE2}%.", "weapfx_Pushback", 45, value=(600, 140), value2=(900, 210), condition="H_063_AgentInsect||H_067_AgentY"),
        "health", "power",
        tuning(1, "Glove Box|Бардачок", "{ABILITY} has a {CHANCE}% chance to reload everyone's guns.", "Умение «{ABILITY}» с шансом {CHANCE}% перезаряжает оружие всему отряду.", "buff_reload_speed", chance=(20, 10)),
        "armor",
        Perk("Rush Hour|Час пик", "When a horde arrives, he takes {VALUE}% less damage for that wave.", "С приходом орды получает на {VALUE}% меньше урона до конца волны.", "icon_shield", "damage_reduction", value=(12, 3), on="on_horde_wave_start", lasts="during_current_wave", stacks=1),
        "knockback", "gold", "shove", "cooldown", "front_armor",
    ])
