from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_047_Cornelius", "3Epic", "Support", "Male|Civil Servant",
    name=("Mr. Audit", "Господин Аудит"),
    calling=("Tax inspector", "Налоговый инспектор"),
    bio=("Only two things are certain, and the zombies have already got out of one.",
         "Неизбежны лишь две вещи, и от одной зомби уже отвертелись."),
    remarks=[
        ("Death is not a deduction.", "Смерть — не повод для вычета."),
        ("Did you keep the receipt?", "Чек сохранили?"),
        ("Your file is closed.", "Ваше дело закрыто."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_HDG_C_01", "W_S_RIF_C_02"),
    favorites=("Handgun", "Club"),
    backdrop="#3f9a7a",
    tree=[
        ability("Back Taxes|Недоимка", "The zombies on the screen flee. Each has a {VALUE}% chance to come back; the others die of fright.", "Зомби на экране убегают. Каждый вернётся с шансом {VALUE}%, остальные умрут от страха.", "weapfx_Scared", 60, value=(94, -1)),
        "gold", "discount", "wither", "weaken", "cooldown", "vs_scared",
        Perk("New Fiscal Year|Новый отчётный период", "From each new stage until their next level, heroes deal {VALUE}% more damage.", "С нового этапа и до следующего уровня урон героя выше на {VALUE}%.", "icon_calendar", "weapon_dmg", value=(6, 2), on="on_level_advanced", lasts="until_levelup", heroes="Team", stacks=1),
        "ignored", "night_shift", "last_stand",
    ])
