from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_101_Tampa", "2Rare", "Support", "Female|Outdoorsmen",
    name=("Gator Gail", "Гейл Аллигатор"),
    calling=("Alligator keeper", "Смотрительница аллигаторов"),
    bio=("Slow, green and always hungry: she does not see what the fuss is about.",
         "Медленные, зелёные и вечно голодные. Она не понимает, из-за чего столько шума."),
    remarks=[
        ("Feeding time!", "Пора кормить!"),
        ("Mind your fingers.", "Берегите пальцы."),
        ("Mine have better manners.", "Мои воспитаны лучше."),
    ],
    weapons=("W_M_AXE_C_02", "W_R_RIF_C_01", "W_S_STG_C_01"),
    favorites=("Rifles", "Axe"),
    backdrop="#e8b84a",
    tree=[
        ability("Feeding Time|Час кормления", "A steak lures every zombie for 3 s. Her special weapon reloads and deals {VALUE}% more damage for 3 s.", "Стейк приманивает всех зомби на 3 с. Её особое оружие перезаряжается и в течение 3 с наносит на {VALUE}% больше урона.", "Taunt", 30, value=(100, 30), weapons="Special"),
        "special",
        tuning(1, "Enough for Everyone|Хватит на всех", "{ABILITY} has a {VALUE}% chance to reload the special weapons of all Outdoorsmen.", "Умение «{ABILITY}» с шансом {VALUE}% перезаряжает особое оружие всем Следопытам.", "Outdoorsmen", value=(30, 7.5)),
        "duration", "health",
        Perk("Snap|Хвать!", "When her special weapon is ready, the team attacks {VALUE}% faster for {TIMER} s.", "Когда её особое оружие готово, отряд в течение {TIMER} с атакует на {VALUE}% быстрее.", "buff_attack_speed", "weapon_att_speed", value=(6, 2), on="on_own_special_ready", lasts="timer", timer=4, stacks=1, heroes="Team"),
        "sticky", "cooldown", "first_aid", "team_damage", "bonus_shot",
    ])
