from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_105_Paris", "3Epic", "Support", "Female|Army|Leader",
    name=("Major Brioche", "Майор Бриошь"),
    calling=("Army baker", "Начальница полевой пекарни"),
    bio=("An army marches on its stomach. Hers charges, and asks for seconds.",
         "Армия марширует, пока сыта. Её армия бежит в атаку и просит добавки."),
    remarks=[
        ("Rise, like the dough!", "Поднимайтесь, как тесто!"),
        ("More butter!", "Больше масла!"),
        ("Crumbs. Nothing but crumbs.", "Одни крошки остались."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_HDG_C_02", "W_S_STG_C_04"),
    favorites=("Sword", "Handgun"),
    backdrop="#5a8ae8",
    tree=[
        ability("Breakfast Is Served|Завтрак подан", "The team deals 100% more weapon damage for {VALUE} s.", "Отряд в течение {VALUE} с наносит на 100% больше урона оружием.", "buff_damage", 45, value=(6, 0.5)),
        "team_health",
        tuning(1, "Stale Crusts|Чёрствые корки", "During {ABILITY}, the team's hits have a {CHANCE}% chance to knock zombies back.", "Пока действует умение «{ABILITY}», попадания отряда с шансом {CHANCE}% отбрасывают зомби.", "weapfx_Knockback", chance=(10, 2.5), effect="Knockback"),
        "duration", "team_damage",
        Perk("Second Helping|Добавка", "Each kill with a special weapon heals the team by {VALUE}%.", "Каждое убийство особым оружием лечит отряд на {VALUE}%.", "icon_heart", "Heal", value=(1, 0.25), on="on_any_special_kill", lasts="once", heroes="Team"),
        "shields", "cooldown", "rally", "same_squad", "team_revive",
    ])
