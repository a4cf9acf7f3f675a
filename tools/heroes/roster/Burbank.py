from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_046_Burbank", "2Rare", "Support", "Female|Headliners",
    name=("Lola Lens", "Лола Блиц"),
    calling=("Paparazza", "Папарацци"),
    bio=("She has hidden in the hedges of every star in town. They groaned and covered their faces too.",
         "Она сидела в кустах у каждой звезды города. Те тоже стонали и закрывали лица."),
    remarks=[
        ("Say brains!", "Скажите «мозги-и»!"),
        ("That is your good side?", "И это ваш лучший ракурс?"),
        ("Front page!", "На первую полосу!"),
    ],
    weapons=("W_M_CLB_C_01", "W_R_HDG_C_02", "W_S_STG_C_04"),
    favorites=("Handgun", "SMG"),
    backdrop="#f08ac0",
    tree=[
        ability("Flashbulb|Вспышка", "Hits every zombie for {VALUE}% of her gun's damage, and blinds those on the screen for good.", "Наносит всем зомби {VALUE}% урона её оружия и навсегда ослепляет тех, кто на экране.", "weapfx_Blind", 50, value=(250, 70), value2=1),
        "power", "ignored", "vs_blinded", "gold", "cooldown", "dodge",
        Perk("Exclusive|Эксклюзив", "When another woman in the team uses her ability, the team has +{VALUE}% critical chance for {TIMER} s.", "Когда союзница применяет умение, шанс крита отряда выше на {VALUE}% на {TIMER} с.", "buff_crit_chance", "weapon_crit_ch", value=(6, 2), on="on_other_ability_female", lasts="timer", timer=8, heroes="Team", stacks=1),
        "per_headliner", "team_damage", "inspire",
    ])
