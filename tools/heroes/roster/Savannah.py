from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_087_Savannah", "1Common", "Support", "Female|Space|Sidekick",
    name=("Cadet Crumb", "Кадет Крошка"),
    calling=("Space-camp fundraiser", "Казначей космолагеря"),
    bio=("Nine hundred more boxes and her troop can afford the rocket. The apocalypse is no reason not to buy one.",
         "Ещё девятьсот коробок печенья — и её отряду хватит на ракету. Конец света не повод отказываться."),
    remarks=[
        ("How many boxes shall I put you down for?", "Сколько коробок вам записать?"),
        ("There is a badge for this.", "За это дают значок."),
        ("No teeth, no refund.", "Нет зубов — нет возврата."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_SMG_C_01", "W_S_RIF_C_02"),
    favorites=("SMG", "Club"),
    backdrop="#a797f5",
    tree=[
        ability("Sugar Rush|Сахарный заряд", "Cookies for all: for {CHANCE} s the team deals {VALUE}% more weapon damage, or {VALUE2}% beside Major Vega or Major Orbita.", "Печенье всем: {CHANCE} с урон оружия отряда выше на {VALUE}%, а рядом с майором Вегой или майором Орбитой — на {VALUE2}%.", "buff_damage", 40, value=(40, 10), value2=(60, 15), chance=8, condition="H_093_Arlington||H_099_Moscow"),
        "team_health", "gold", "duration",
        Perk("Free Sample|На пробу", "When another heroine uses an ability, the team heals by {VALUE}%.", "Когда другая героиня применяет умение, отряд лечится на {VALUE}%.", "icon_heart", "Heal", value=(2, 1), on="on_other_ability_female", lasts="once", heroes="Team"),
        "discount", "ignored", "cooldown", "speed", "inspire", "first_aid",
    ])
