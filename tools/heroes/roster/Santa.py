from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_124_Santa", "2Rare", "Support", "Male|Holiday",
    name=("Mall Santa Stan", "Стэн, Санта на час"),
    calling=("Department-store Santa", "Санта из универмага"),
    bio=("The suit is rented, the beard is on elastic, and the snow globe came from a very odd shop.",
         "Костюм из проката, борода на резинке, а снежный шар — из очень странной лавки."),
    remarks=[
        ("Ho, ho, and so on.", "Хо-хо и так далее."),
        ("No biting Santa.", "Санту не кусать."),
        ("I'm on my break in five.", "У меня через пять минут перерыв."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_HDG_C_01", "W_S_STG_C_01"),
    favorites=("Club", "Handgun"),
    backdrop="#7fd6f5",
    drops=False,
    won_in="Event",
    tree=[
        ability("Snow Globe|Снежный шар", "Freezes every zombie for {VALUE2} s and deals each {VALUE}% of his gun's damage.", "Замораживает всех зомби на {VALUE2} с и наносит каждому {VALUE}% урона его оружия.", "weapfx_Freeze", 45, value=(250, 60), value2=(3, 0.25)),
        "team_health", "duration", "power", "freezing",
        Perk("Holiday Rush|Праздничная суета", "Each kill by the team makes him attack {VALUE}% faster for {TIMER} s, up to {STACK_CAP} times.", "Каждое убийство в отряде на {TIMER} с ускоряет его атаки на {VALUE}%, до {STACK_CAP} раз.", "buff_attack_speed", "weapon_att_speed", value=(2, 1), on="on_any_kill", lasts="timer", timer=6, stacks=5),
        "gold", "cooldown", "team_damage", "discount", "vs_frozen",
    ])
