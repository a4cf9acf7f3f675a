from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_090_LaGuardia", "2Rare", "Support", "Female|Travelers|Regulars",
    name=("Carousel Carla", "Карла Карусель"),
    calling=("Baggage handler", "Грузчица багажа"),
    bio=("Every bag that an airline ever lost went somewhere. She knows where, and she has the lever.",
         "Весь потерянный багаж куда-то девается. Она знает куда, и рычаг у неё."),
    remarks=[
        ("It said fragile. I laughed.", "Там было «хрупкое». Я посмеялась."),
        ("Did you pack this yourself?", "Вы сами собирали чемодан?"),
        ("Overweight. That will cost you.", "Перевес. Это вам дорого обойдётся."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_HDG_C_01", "W_S_STG_C_01"),
    favorites=("Handgun", "Club"),
    backdrop="#ffd76b",
    tree=[
        ability("Lost Luggage|Потерянный багаж", "Suitcases rain down the road for 5 s. Each deals {VALUE}% of her gun's damage around it and scatters the zombies.", "В течение 5 с на дорогу сыплются чемоданы. Каждый наносит вокруг себя {VALUE}% урона её оружия и расшвыривает зомби.", "icon_chest", 45, value=(60, 15)),
        tuning(1, "Hard Shell|Жёсткий корпус", "During {ABILITY}, the team's hits have a {CHANCE}% chance to stun, and each suitcase as much to stun until it ends.", "Пока действует умение «{ABILITY}», попадания отряда оглушают с шансом {CHANCE}%, а чемоданы с тем же шансом — до его конца.", "weapfx_Stun", chance=(8, 2), effect="Stun"),
        "power", "team_health", "knockback", "vs_stunned",
        Perk("Priority Tag|Срочный груз", "When a teammate's special weapon is ready, the team attacks {VALUE}% faster for {TIMER} s.", "Когда готово особое оружие соратника, отряд в течение {TIMER} с атакует на {VALUE}% быстрее.", "buff_attack_speed", "weapon_att_speed", value=(5, 1.5), on="on_other_special_ready", lasts="timer", timer=4, heroes="Team", stacks=1),
        "cooldown", "magazine", "gold", "duration",
    ])
