from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_067_AgentY", "3Epic", "DPS", "Male|Agents|Sidekick",
    name=("Agent Yonder", "Агент Перископ"),
    calling=("Surveillance trainee", "Стажёр наружного наблюдения"),
    bio=("He was told to keep a low profile and not to touch the ray gun. One out of two.",
         "Ему велели не высовываться и не трогать лучемёт. С первым он справился."),
    remarks=[
        ("What does this dial do?", "А эта ручка зачем?"),
        ("One each, no pushing.", "Каждому по разу, не толпитесь."),
        ("I can see my house from here.", "Отсюда мой дом видно."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_HDG_C_01", "W_S_RIF_C_02"),
    favorites=("Handgun", "Assault"),
    backdrop="#58b4e0",
    drops=False,
    won_in="ToD",
    tree=[
        ability("One Each|Всем по лучу", "For {VALUE2} s, zaps the zombies in turn, four a second, for {VALUE}% of his gun's damage.", "В течение {VALUE2} с бьёт зомби лучом по очереди, четырежды в секунду, нанося {VALUE}% урона своего оружия.", "icon_crosshair", 45, value=(400, 80), value2=4),
        "damage", "power",
        tuning(1, "Mystery Dial|Загадочная ручка", "{ABILITY} has a {CHANCE}% chance to give its targets random ailments.", "Умение «{ABILITY}» с шансом {CHANCE}% насылает на цели случайные недуги.", "weapfx_Cursed", chance=(20, 8)),
        "crit",
        Perk("Taking Notes|Беру на заметку", "Each kill by a teammate adds {VALUE}% damage for {TIMER} s, up to {STACK_CAP} times.", "Каждое убийство соратника даёт +{VALUE}% урона на {TIMER} с, до {STACK_CAP} раз.", "buff_damage", "weapon_dmg", value=(3, 1.5), on="on_other_kill", lasts="timer", timer=6, stacks=5),
        "duration", "vs_selected", "boss", "cooldown", "reset",
    ])
