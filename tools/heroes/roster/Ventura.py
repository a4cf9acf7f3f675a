from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_080_Ventura", "1Common", "Support", "Male|Headliners|Sidekick",
    name=("Monsieur Rien", "Месье Рьен"),
    calling=("Mime", "Мим"),
    bio=("He does nothing at all, but so beautifully that everyone else tries harder.",
         "Он не делает ровным счётом ничего, но так красиво, что остальные стараются вдвое."),
    remarks=[
        ("(leans on nothing)", "(опирается на пустоту)"),
        ("(screams, silently)", "(беззвучно кричит)"),
        ("(takes a bow)", "(раскланивается)"),
    ],
    weapons=("W_M_CLB_C_01", "W_R_HDG_C_02", "W_S_STG_C_04"),
    favorites=("Club", "Handgun"),
    backdrop="#e5606a",
    tree=[
        ability("Invisible Box|Невидимая коробка", "He is stuck in a box for 5 s, and the others deal {VALUE2}% more damage to get it over with.", "Он на 5 с застревает в коробке, а остальные, чтобы это поскорее кончилось, наносят на {VALUE2}% больше урона.", "buff_damage", 40, value2=(120, 20), second="weapon_dmg", lasts="while_ability_active", heroes="Others", stacks=1),
        "daze", "brace", "inspire", "shields",
        Perk("Silent Applause|Немые овации", "After {ABILITY}, the team attacks {VALUE}% faster for {TIMER} s.", "После умения «{ABILITY}» отряд в течение {TIMER} с атакует на {VALUE}% быстрее.", "buff_attack_speed", "weapon_att_speed", value=(12, 4), on="on_own_ability_end", lasts="timer", timer=6, heroes="Team", stacks=1),
        "ignored",
        Perk("Copycat|Пересмешник", "When another hero uses an ability, he deals {VALUE}% more damage for {TIMER} s.", "Когда соратник применяет умение, он в течение {TIMER} с наносит на {VALUE}% больше урона.", "icon_swap", "weapon_dmg", value=(20, 10), on="on_other_ability", lasts="timer", timer=8, stacks=1),
        "cooldown", "revive", "per_headliner",
    ])
