from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_130_TomTurkey", "3Epic", "Support", "Male|Holiday|Army",
    name=("Tom Turkey", "Индюк Том"),
    calling=("Pardoned, and promoted", "Помилован и повышен в звании"),
    bio=("He was pardoned one November and enlisted the next day. He knows how it feels to be on the menu.",
         "В ноябре его помиловали, и наутро он пошёл в армию. Он знает, каково быть в меню."),
    remarks=[
        ("Nobody gets eaten on my watch!", "В мою смену никого не съедят!"),
        ("Gobble. That is an order.", "Кулдык. Это приказ."),
        ("Who is stuffed now?", "Ну и кто теперь фаршированный?"),
    ],
    weapons=("W_M_AXE_C_01", "W_R_ASS_C_01", "W_S_STG_C_01"),
    favorites=("Assault", "Axe"),
    backdrop="#58b4e0",
    drops=False,
    won_in="Event",
    tree=[
        ability("Battle Gobble|Боевое кулдыканье", "The team deals {VALUE}% more weapon damage for {VALUE2} s.", "Урон оружия всего отряда выше на {VALUE}% на {VALUE2} с.", "buff_damage", 45, value=(50, 12), value2=(8, 0.25)),
        tuning(1, "Ruffled Feathers|Перья дыбом", "{ABILITY} throws the zombies back and deals each {VALUE}% of his gun's damage, doubled with two Holiday heroes in the team.", "Умение «{ABILITY}» отбрасывает зомби и наносит каждому {VALUE}% урона его оружия, а с двумя праздничными героями в отряде — вдвое больше.", "weapfx_Knockback", value=(200, 60), tag="Holiday", count=2),
        "team_damage",
        tuning(2, "Food Coma|Тяжесть после обеда", "{ABILITY} has a {CHANCE}% chance to slow every zombie for {TIMER} s.", "Умение «{ABILITY}» с шансом {CHANCE}% замедляет всех зомби на {TIMER} с.", "weapfx_Slow", chance=(30, 7.5), timer=5),
        "team_health", "duration",
        Perk("Wishbone|Последнее желание", "When he falls, the others deal {VALUE}% more damage until the stage is over.", "Когда он падает, урон соратников выше на {VALUE}% до конца этапа.", "icon_skull", "weapon_dmg", value=(20, 6), on="on_hero_death", lasts="during_current_stage", heroes="Others", stacks=1),
        "cooldown", "dodge", "rally", "revive",
    ])
