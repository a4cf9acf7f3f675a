from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_122_Orlando", "1Common", "Tank", "Female|Athletes|Sidekick",
    name=("Popcorn Polly", "Полли Попкорн"),
    calling=("Ballpark vendor", "Разносчица со стадиона"),
    bio=("She can hit row Z with a popcorn ball. These days she leaves the kernels to pop on arrival.",
         "Она добрасывала попкорн до последнего ряда. Теперь зёрна лопаются уже на месте."),
    remarks=[
        ("Get it while it ticks!", "Разбирай, пока тикает!"),
        ("Salted or scorched?", "Солёный или горелый?"),
        ("Exact change only.", "Готовьте без сдачи."),
    ],
    weapons=("W_M_HVM_C_01", "W_R_STG_C_01", "W_S_HVM_C_03"),
    favorites=("Club", "Shotgun"),
    backdrop="#ffd76b",
    tree=[
        ability("Extra Large|Большое ведро", "A popcorn ball bursts over a strong zombie and deals those around {VALUE}% of her melee damage.", "Шар попкорна лопается над одним из сильнейших зомби: всем вокруг — {VALUE}% её урона в ближнем бою.", "icon_target", 30, value=(450, 100)),
        tuning(2, "Make Way|Посторонись", "Each ball has a {VALUE}% chance to knock the zombies back.", "Каждый шар с шансом {VALUE}% отбрасывает зомби.", "weapfx_Knockback", value=(40, 7.5)),
        "health",
        tuning(1, "Free Refill|Добавка", "{ABILITY} has a {VALUE}% chance of a second ball.", "Умение «{ABILITY}» с шансом {VALUE}% бросает второй шар.", "icon_refresh", value=(12, 6)),
        "armor",
        Perk("Tough Crowd|Трудная публика", "When a zombie picks her as its target, she takes {VALUE}% less damage for {TIMER} s, up to {STACK_CAP} times.", "Когда зомби выбирает её целью, она {TIMER} с получает на {VALUE}% меньше урона, до {STACK_CAP} раз.", "icon_shield", "damage_reduction", value=(2, 0.5), on="on_hero_targetted", lasts="timer", timer=10, stacks=4),
        "melee", "shove", "gold", "second_wind", "front_armor",
    ])
