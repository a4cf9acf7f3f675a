from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_044_Colorado", "3Epic", "DPS", "Female|Leader|Army",
    name=("Lt. Skye", "Лейтенант Скай"),
    calling=("Air-strike spotter", "Авианаводчица"),
    bio=("She has three planes, one radio, and a forecast: heavy showers, moving east.",
         "У неё три самолёта, одна рация и прогноз: сильные осадки, смещаются на восток."),
    remarks=[
        ("Wind is good. Send it.", "Ветер хороший. Работайте."),
        ("A little to the left. Lovely.", "Чуть левее. Чудесно."),
        ("Bring an umbrella.", "Возьмите зонтик."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_ASS_C_01", "W_S_RIF_C_02"),
    favorites=("Assault", "Rifles"),
    backdrop="#58b6e8",
    tree=[
        ability("Heavy Showers|Сильные осадки", "Bombs sweep the road for {VALUE2} s, each for {VALUE}% of her gun's damage, or {CHANCE}% beside Major Vega or Sarge Flo.", "В течение {VALUE2} с дорогу утюжат бомбы: каждая наносит {VALUE}% урона её оружия, а рядом с майором Вегой или сержантом Фло — {CHANCE}%.", "icon_zeppelin", 50, value=(120, 30), value2=4, chance=(180, 45), condition="H_093_Arlington||H_015_Florence"),
        "power",
        tuning(1, "Potholes|Воронки", "{ABILITY} ends with a {CHANCE}% chance to slow every zombie for {TIMER} s.", "В конце умение «{ABILITY}» с шансом {CHANCE}% замедляет всех зомби на {TIMER} с.", "weapfx_Slow", chance=(40, 7.5), timer=(4, 0.5)),
        "damage", "duration", "horde", "back_damage",
        Perk("Target-Rich|Целей хватает", "When a horde arrives, the team attacks {VALUE}% faster for that wave.", "С приходом орды отряд атакует на {VALUE}% быстрее до конца волны.", "buff_attack_speed", "weapon_att_speed", value=(8, 3), on="on_horde_wave_start", lasts="during_current_wave", heroes="Team", stacks=1),
        "cooldown", "same_squad", "inspire",
    ])
