from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_074_Madrid", "3Epic", "Tank", "Female|Leader|Athletes",
    name=("La Brava", "Ла Брава"),
    calling=("Matadora", "Матадор"),
    bio=("She gave up bulls because she grew fond of them. There is no such danger with zombies.",
         "Бросила корриду, потому что полюбила быков. С зомби ей это не грозит."),
    remarks=[
        ("Olé. Next.", "Оле. Следующий."),
        ("The bulls had better posture.", "У быков осанка была лучше."),
        ("Throw roses, not fingers!", "Бросайте розы, а не пальцы!"),
    ],
    weapons=("W_M_SWD_C_01", "W_R_HDG_C_01", "W_S_HVM_C_03"),
    favorites=("Sword", "Handgun"),
    backdrop="#ffd45c",
    tree=[
        ability("Red Rag|Красная тряпка", "Taunts and slightly hastens every zombie for {VALUE2} s. Each second, her cape deals {VALUE}% of her melee damage across the field.", "На {VALUE2} с провоцирует и слегка ускоряет всех зомби. Каждую секунду плащ наносит по всему полю {VALUE}% её урона в ближнем бою.", "Taunt", 40, value=(120, 25), value2=5),
        "dodge",
        tuning(1, "First Blood|Первая кровь", "During {ABILITY}, the team's hits have a {CHANCE}% chance to cause bleeding.", "Пока действует умение «{ABILITY}», попадания отряда с шансом {CHANCE}% вызывают кровотечение.", "weapfx_Bleed", chance=(15, 5), effect="Bleed"),
        "health",
        tuning(2, "Dizzy Bull|Бык в растерянности", "During {ABILITY}, the team's hits have a {CHANCE}% chance to confuse.", "Пока действует умение «{ABILITY}», попадания отряда с шансом {CHANCE}% путают зомби.", "weapfx_Confuse", chance=(6, 2), effect="Confuse"),
        Perk("Olé!|Оле!", "Each dodge adds {VALUE}% to the team's damage for {TIMER} s, up to {STACK_CAP} times.", "Каждое её уклонение даёт отряду +{VALUE}% урона на {TIMER} с, до {STACK_CAP} раз.", "buff_damage", "weapon_dmg", value=(6, 2), on="on_own_dodge", lasts="timer", timer=6, heroes="Team", stacks=3),
        tuning(3, "Full Arena|Полная арена", "{ABILITY} deals {VALUE}% more damage for each Athlete in the team.", "Умение «{ABILITY}» наносит на {VALUE}% больше урона за каждого спортсмена в отряде.", "Athletes", value=(10, 5), tag="Athletes", count=0),
        "brace", "melee", "duration", "untouchable",
    ])
