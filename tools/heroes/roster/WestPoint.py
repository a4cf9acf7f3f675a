from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_053_WestPoint", "1Common", "Support", "Male|Army|Headliners",
    name=("Cpl. Oompah", "Капрал Умпа"),
    calling=("Army bandsman", "Военный музыкант"),
    bio=("The rest of the band ran. He knows only the bass line, but he plays it with feeling.",
         "Остальной оркестр разбежался. Он знает только партию баса, зато играет с душой."),
    remarks=[
        ("And a one, and a two!", "И раз, и два!"),
        ("You are out of step.", "Идёте не в ногу."),
        ("From the top!", "С первой цифры!"),
    ],
    weapons=("W_M_CLB_C_01", "W_R_SMG_C_02", "W_S_STG_C_04"),
    favorites=("SMG", "Club"),
    backdrop="#c2414a",
    tree=[
        ability("Sound the Charge|Сигнал к атаке", "The team deals {VALUE}% more weapon damage for {VALUE2} s.", "Урон оружия отряда выше на {VALUE}% на {VALUE2} с.", "icon_music", 40, value=(35, 10), value2=10),
        "team_damage", "duration", "health", "shields", "cooldown", "rally",
        Perk("Reveille|Побудка", "When a hero gets up again, the team attacks {VALUE}% faster for {TIMER} s.", "Когда герой снова встаёт, отряд атакует на {VALUE}% быстрее {TIMER} с.", "buff_attack_speed", "weapon_att_speed", value=(15, 5), on="on_hero_revive", lasts="timer", timer=10, heroes="Team", stacks=1),
        "team_revive", "same_squad", "jingle",
    ])
