from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_116_Stanford", "1Common", "Tank", "Female|Eggheads|Athletes",
    name=("Dean Riposte", "Декан Рипост"),
    calling=("Professor of fencing", "Профессор фехтования"),
    bio=("She has never lost an argument. She makes one point, and it goes through the whole room.",
         "Она не проиграла ни одного спора. Довод у неё один, зато пронзает всю аудиторию."),
    remarks=[
        ("You see my point.", "Улавливаете остриё мысли?"),
        ("Expelled!", "Отчислены!"),
        ("See me after class.", "Останьтесь после лекции."),
    ],
    weapons=("W_M_SWD_C_02", "W_R_HDG_C_01", "W_S_HVM_C_03"),
    favorites=("Sword", "Handgun"),
    backdrop="#e8a0a8",
    tree=[
        ability("Expulsion|Отчисление", "Throws an epee down her lane. It deals {VALUE}% of her gun's damage to those it passes, and drags them away.", "Бросает шпагу вдоль своей полосы. Она наносит всем на пути {VALUE}% урона её оружия и утаскивает их прочь.", "icon_sword", 30, value=(550, 120)),
        "health",
        tuning(1, "Red Ink|Красные чернила", "The epee has a {CHANCE}% chance to make each zombie bleed.", "Шпага с шансом {CHANCE}% вызывает у каждого зомби кровотечение.", "weapfx_Bleed", chance=(25, 7.5)),
        "dodge", "melee",
        Perk("Counterargument|Контраргумент", "After a dodge, deals {VALUE}% more damage for {TIMER} s.", "После уклонения в течение {TIMER} с наносит на {VALUE}% больше урона.", "buff_damage", "weapon_dmg", value=(20, 8), on="on_own_dodge", lasts="timer", timer=4, stacks=1),
        "power", "armor", "cooldown", "two_eggheads", "untouchable",
    ])
