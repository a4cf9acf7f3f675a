from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_099_Moscow", "3Epic", "DPS", "Female|Space|Army",
    name=("Major Orbita", "Майор Орбита"),
    calling=("Orbital sweeper", "Чистильщица орбиты"),
    bio=("Her orders were to clear the sky of dead satellites. They did not say where to put them.",
         "Ей приказали очистить небо от мёртвых спутников. Куда их девать, в приказе не сказано."),
    remarks=[
        ("What goes up is mine.", "Что взлетело, то моё."),
        ("Beep. Beep. Boom.", "Бип. Бип. Бум."),
        ("A soft landing, by our standards.", "По нашим меркам посадка мягкая."),
    ],
    weapons=("W_M_SWD_C_02", "W_R_ASS_C_01", "W_S_STG_C_01"),
    favorites=("Assault", "Shotgun"),
    backdrop="#4a3d8e",
    tree=[
        ability("Space Junk|Космический мусор", "Dead satellites sweep the road for {VALUE2} s, ten a second, each for {VALUE}% of her special weapon's damage.", "В течение {VALUE2} с на дорогу падают старые спутники, по десять в секунду: каждый наносит {VALUE}% урона её особого оружия.", "icon_globe", 50, value=(16, 4), value2=4),
        tuning(1, "Static|Помехи", "During {ABILITY}, the team's hits have a {CHANCE}% chance to zap.", "Пока действует умение «{ABILITY}», попадания отряда с шансом {CHANCE}% бьют током.", "weapfx_Zap", chance=(12, 3), effect="Zap"),
        "special",
        tuning(3, "Ground Control|Центр управления", "{ABILITY} deals {VALUE}% more damage for each Space hero in the team.", "Умение «{ABILITY}» наносит на {VALUE}% больше урона за каждого космического героя в отряде.", "Space", value=(8, 3), tag="Space", count=0),
        "damage",
        tuning(2, "Shrapnel|Обломки", "During {ABILITY}, the team's hits have a {CHANCE}% chance to cause bleeding.", "Пока действует умение «{ABILITY}», попадания отряда с шансом {CHANCE}% вызывают кровотечение.", "weapfx_Bleed", chance=(12, 3), effect="Bleed"),
        "duration",
        Perk("Second Stage|Вторая ступень", "When her special weapon is ready, she deals {VALUE}% more damage for {TIMER} s.", "Когда её особое оружие готово, она {TIMER} с наносит на {VALUE}% больше урона.", "buff_damage", "weapon_dmg", value=(15, 5), on="on_own_special_ready", lasts="timer", timer=5, stacks=1),
        "cooldown", "rearm", "horde",
    ])
