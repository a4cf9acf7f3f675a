from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_120_Sacramento", "1Common", "DPS", "Female|Space|Gearheads",
    name=("Sunny Ray", "Санни Рэй"),
    calling=("Solar farmer", "Хозяйка солнечной фермы"),
    bio=("She put a mirror in orbit to ripen her tomatoes. The tomatoes are a crater now.",
         "Она вывела на орбиту зеркало, чтобы помидоры зрели быстрее. На месте помидоров теперь воронка."),
    remarks=[
        ("You look like you need some sun.", "Что-то ты бледный. Позагорай."),
        ("Clean, green and very, very hot.", "Чисто, экологично и очень горячо."),
        ("Rise and shine!", "Проснись и пой!"),
    ],
    weapons=("W_M_AXE_C_01", "W_R_HDG_C_01", "W_S_RIF_C_02"),
    favorites=("Handgun", "Rifles"),
    backdrop="#58b4e0",
    tree=[
        ability("High Noon|Солнцепёк", "A sunbeam burns the zombies around a strong one for {VALUE}% of her gun's damage.", "Солнечный луч жжёт зомби вокруг одного из сильнейших: {VALUE}% урона её оружия.", "icon_fire", 35, value=(700, 150)),
        tuning(1, "Sunspots|Солнечные зайчики", "Small beams follow {ABILITY} at random: {VALUE}. Each deals {VALUE2} times her gun's damage.", "За умением «{ABILITY}» наугад бьют малые лучи: {VALUE}. Урон каждого — урон её оружия ×{VALUE2}.", "icon_plus", value=(1, 1), value2=(3, 0.5), levels=5),
        "damage",
        tuning(2, "Glare|Блики", "Each beam of {ABILITY} has a {CHANCE}% chance to blind every zombie for 20 s.", "Каждый луч умения «{ABILITY}» с шансом {CHANCE}% ослепляет всех зомби на 20 с.", "weapfx_Blind", chance=(4, 1)),
        "power", "speed",
        Perk("Fully Charged|Полный заряд", "When her special weapon is ready, she deals {VALUE}% more damage for {TIMER} s.", "Когда её особое оружие готово, урон в течение {TIMER} с выше на {VALUE}%.", "icon_battery", "weapon_dmg", value=(15, 5), on="on_own_special_ready", lasts="timer", timer=5, stacks=1),
        "cooldown", "crit", "per_gearhead", "vs_debuffed",
    ])
