from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_062_CupidShreve", "3Epic", "Support", "Female|Holiday",
    name=("Cupid Roux", "Купидон Ру"),
    calling=("Matchmaker", "Сваха"),
    bio=("Every February, Mama Roux decides that everyone has been single long enough. Dead is no excuse.",
         "Каждый февраль Мама Ру решает, что хватит всем ходить в холостяках. Смерть — не оправдание."),
    remarks=[
        ("He only wants you for your brains, cher.", "Ему нужны только твои мозги, дорогуша."),
        ("Till death do you... well.", "Пока смерть не… а, ну да."),
        ("Such a lovely couple of dozen.", "Какая чудная пара дюжин."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_BOW_C_02", "W_S_STG_C_01"),
    favorites=("Bow", "Club"),
    backdrop="#ffd6e2",
    drops=False,
    won_in="Event",
    tree=[
        ability("Lovestruck|Стрела амура", "The farthest zombie swoons for {VALUE} s. The others flock to it and swoon too, as long as it lives.", "Самый дальний зомби очарован {VALUE} с. Остальные идут к нему и тоже очарованы, пока он жив.", "weapfx_Swoon", 35, value=(6, 0.5)),
        "team_health", "vs_charmed", "duration",
        Perk("Sweethearts|Сладкая парочка", "When another hero uses an ability, the team heals by {VALUE}%.", "Когда другой герой применяет умение, отряд лечится на {VALUE}%.", "icon_heart", "Heal", value=(3, 1), on="on_other_ability", lasts="once", heroes="Team"),
        "team_damage", "cooldown", "weaken", "first_aid", "inspire",
        Perk("All Is Forgiven|Всё прощено", "When a boss falls, each hero has a {CHANCE}% chance to be on their feet in full health.", "После победы над боссом каждый герой с шансом {CHANCE}% оказывается на ногах и полностью здоров.", "icon_level_up", "revive", chance=(20, 10), on="on_boss_kill", lasts="once", heroes="AllIncludingDead"),
    ])
