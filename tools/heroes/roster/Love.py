from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_084_Love", "3Epic", "Support", "Female|Leader|Regulars",
    name=("Bridie Bliss", "Брайди Блисс"),
    calling=("Wedding planner", "Свадебный распорядитель"),
    bio=("Nine hundred weddings and no delays. \"Till death do us part\" has turned out to be a formality.",
         "Девятьсот свадеб без единой задержки. «Пока смерть не разлучит» оказалось формальностью."),
    remarks=[
        ("You are not on the list.", "Вас нет в списке гостей."),
        ("Something old, something blue. That is you.", "Что-то старое, что-то синее. Это вы."),
        ("Nobody touches the cake!", "Торт не трогать!"),
    ],
    weapons=("W_M_SWD_C_02", "W_R_BOW_C_01", "W_S_RIF_C_02"),
    favorites=("Bow", "Handgun"),
    backdrop="#b890f0",
    tree=[
        ability("Better Half|Вторая половинка", "Halves every zombie's health for {VALUE} s. Then what survivors have left is doubled.", "Вдвое снижает здоровье всех зомби на {VALUE} с. Затем остаток здоровья выживших удваивается.", "icon_heart", 45, value=(6, 0.5)),
        tuning(1, "Weak at the Knees|Ноги подкосились", "{ABILITY} has a {VALUE}% chance to halve the zombies' damage for good.", "Умение «{ABILITY}» с шансом {VALUE}% навсегда вдвое снижает урон зомби.", "weapfx_Incapacitate", value=(20, 7.5)),
        tuning(2, "Catch the Bouquet|Лови букет!", "After {ABILITY}, she has a {VALUE}% chance to throw a bouquet that draws every zombie for 4 s.", "После умения «{ABILITY}» с шансом {VALUE}% бросает букет, который на 4 с приманивает всех зомби.", "Taunt", value=(36, 8)),
        "team_damage",
        tuning(3, "Speechless|Нет слов", "{ABILITY} has a {VALUE}% chance to stun the zombies for 3 s.", "Умение «{ABILITY}» с шансом {VALUE}% оглушает зомби на 3 с.", "weapfx_Stun", value=(20, 7.5)),
        Perk("Best Man|Шафер", "A man who uses his ability deals {VALUE}% more damage for {TIMER} s.", "Герой-мужчина, применивший умение, в течение {TIMER} с наносит на {VALUE}% больше урона.", "buff_damage", "weapon_dmg", value=(20, 10), on="on_other_ability_male", lasts="timer", timer=8, heroes="TriggerHero", stacks=1),
        "duration", "vs_stunned", "team_health", "cooldown", "same_squad",
    ])
