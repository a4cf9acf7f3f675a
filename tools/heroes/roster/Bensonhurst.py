from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_040_Bensonhurst", "2Rare", "DPS", "Male|Army|Sidekick",
    name=("Private Spud", "Рядовой Клубень"),
    calling=("Mess-hall cook", "Повар полевой кухни"),
    bio=("Three years of peeling potatoes taught him one thing: they fly well.",
         "За три года нарядов по кухне он понял одно: картошка отлично летает."),
    remarks=[
        ("Who wants seconds?", "Кому добавки?"),
        ("Mashed.", "В пюре."),
        ("Nobody leaves the line hungry.", "Голодным никто не уйдёт."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_ASS_C_01", "W_S_STG_C_01"),
    favorites=("Assault", "Club"),
    backdrop="#d9a441",
    tree=[
        ability("Chow Line|Раздача", "For {VALUE} s fires potatoes at one zombie after another, each for {VALUE2}% of his gun's damage.", "В течение {VALUE} с стреляет картошкой по всем зомби по очереди: каждому {VALUE2}% урона его оружия.", "icon_crosshair", 40, value=6, value2=(300, 70)),
        tuning(1, "Hard-Boiled|Недоваренная", "Each shot of {ABILITY} has a {VALUE}% chance to knock back.", "Каждый выстрел умения «{ABILITY}» с шансом {VALUE}% отбрасывает.", "weapfx_Knockback", value=(20, 5)),
        "damage", "power", "duration", "magazine",
        tuning(2, "Real Ordnance|Табельное оружие", "With an assault rifle as his special weapon, {ABILITY} fires that, for {VALUE}% of its damage.", "Если его особое оружие — автомат, умение «{ABILITY}» стреляет из него и наносит {VALUE}% его урона.", "icon_weapons", value=(200, 40)),
        Perk("Yes, Sir!|Есть!", "When a teammate uses an ability, attacks {VALUE}% faster for {TIMER} s.", "Когда союзник применяет умение, атакует на {VALUE}% быстрее {TIMER} с.", "buff_attack_speed", "weapon_att_speed", value=(12, 4), on="on_other_ability", lasts="timer", timer=6, stacks=1),
        "cooldown", "horde", "team_health",
    ])
