from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_083_Medford", "1Common", "Tank", "Male|Army|Sidekick",
    name=("Pvt. Swab", "Рядовой Швабс"),
    calling=("Barracks janitor", "Вечный дневальный"),
    bio=("Six years of punishment duty have made him the deadliest mop in the army.",
         "Шесть лет нарядов вне очереди сделали его самой грозной шваброй в армии."),
    remarks=[
        ("I just mopped that!", "Я же только что помыл!"),
        ("Wipe your feet. Both of them. Wherever they are.", "Ноги вытирай. Обе. Где бы они ни были."),
        ("Missed a spot.", "Тут ещё пятнышко."),
    ],
    weapons=("W_M_HVM_C_01", "W_R_STG_C_01", "W_S_HVM_C_03"),
    favorites=("Heavy Melee", "Club"),
    backdrop="#6fb8d8",
    tree=[
        ability("Mop Up|Зачистка", "Eight sweeps deal his gun's damage to all close by. Each kill by a sweep adds {VALUE}% to his damage until {VALUE2} s are up.", "Восемь взмахов наносят всем вблизи урон его оружия. Каждое убийство взмахом даёт +{VALUE}% урона, пока не пройдёт {VALUE2} с.", "icon_refresh", 25, value=(25, 5), value2=10),
        "health", "magnet",
        Perk("Wet Floor|Мокрый пол", "{ABILITY} has a {CHANCE}% chance to slow each zombie for {VALUE2} s.", "Умение «{ABILITY}» с шансом {CHANCE}% замедляет каждого зомби на {VALUE2} с.", "weapfx_Slow", "zombie_debuff", debuff="Slowed", chance=(20, 10), value2=4, on="on_own_ability", lasts="once"),
        "power", "brace",
        Perk("Inspection!|Проверка!", "When a horde arrives, he deals {VALUE}% more damage for that wave.", "С приходом орды его урон выше на {VALUE}% до конца волны.", "icon_zombie", "weapon_dmg", value=(24, 12), on="on_horde_wave_start", lasts="during_current_wave", stacks=1),
        "melee", "armor", "heckle", "second_wind",
    ])
