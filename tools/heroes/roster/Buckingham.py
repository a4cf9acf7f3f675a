from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_060_Buckingham", "3Epic", "Tank", "Female|Athletes|Travelers",
    name=("Dame Dobbin", "Леди Карусель"),
    calling=("Fairground jouster", "Ярмарочная рыцарша"),
    bio=("After twenty years of going round in circles, she and her horse have discovered the straight line.",
         "Двадцать лет они с лошадкой ходили по кругу, а потом открыли для себя прямую."),
    remarks=[
        ("Onward, Buttercup!", "Вперёд, Лютик!"),
        ("One ride per customer.", "Один билет — одна поездка."),
        ("You must be this alive to ride.", "Аттракцион только для живых."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_STG_C_02", "W_S_HVM_C_03"),
    favorites=("Sword", "Shotgun"),
    backdrop="#7fd6f5",
    tree=[
        ability("Full Tilt|Во весь опор", "Charges down the road. The first zombie on her lance dies outright; the rest take {VALUE}% of her gun's damage.", "Мчится по дороге. Первый зомби на копье гибнет сразу, остальные получают {VALUE}% урона её оружия.", "icon_flag", 180, value=(1200, 300)),
        "health", "armor", "power",
        tuning(1, "Dizzy Spell|Головокружение", "Each thrust of {ABILITY} has a {CHANCE}% chance to stun for {TIMER} s.", "Каждый удар умения «{ABILITY}» с шансом {CHANCE}% оглушает на {TIMER} с.", "weapfx_Stun", chance=(30, 8), timer=(3, 0.25)),
        Perk("Chivalry|Рыцарский долг", "When any hero falls, she takes {VALUE}% less damage for {TIMER} s.", "Когда падает любой герой, она {TIMER} с получает на {VALUE}% меньше урона.", "icon_shield", "damage_reduction", value=(15, 3), on="on_any_death", lasts="timer", timer=8, stacks=1),
        "melee", "front_armor", "bodyguard", "vs_stunned",
        Perk("Brass Ring|Призовой заезд", "As the last hero standing, has a {VALUE}% chance to use {ABILITY} for free, but never twice running.", "Оставшись одна, с шансом {VALUE}% бесплатно применяет умение «{ABILITY}», но не два раза подряд.", "icon_warning", "Ability", value=(10, 2.5), chance=100, on="on_last_hero_standing", lasts="once"),
    ])
