from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_111_Malibu", "2Rare", "Support", "Male|Headliners|Leader",
    name=("Rex Retake", "Рекс Дубль"),
    calling=("Film director", "Кинорежиссёр"),
    bio=("He believes they are extras, and the worst he has ever worked with.",
         "Он уверен, что это массовка, причём худшая в его жизни."),
    remarks=[
        ("Cut! Cut! Cut!", "Стоп! Стоп! Стоп!"),
        ("I don't believe you are dead.", "Не верю, что вы мёртвый."),
        ("That's a wrap.", "Снято."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_SMG_C_01", "W_S_STG_C_04"),
    favorites=("SMG", "Handgun"),
    backdrop="#f08a5a",
    tree=[
        ability("Freeze Frame|Стоп-кадр", "Keeps every zombie stunned for {VALUE} s, or {VALUE2} s beside Lola Lens or Juggling Jo.", "Держит всех зомби оглушёнными {VALUE} с, а рядом с Лолой Блиц или Джо Бубенчик — {VALUE2} с.", "weapfx_Stun", 45, value=(4, 0.25), value2=(5, 0.5), condition="H_046_Burbank||H_103_Sarasota"),
        "vs_stunned",
        tuning(1, "Harsh Review|Разгромная рецензия", "{ABILITY} has a {CHANCE}% chance to leave the zombies slightly vulnerable.", "Умение «{ABILITY}» с шансом {CHANCE}% делает зомби немного уязвимее.", "weapfx_Vulnerable", chance=(40, 7.5)),
        "duration", "health",
        Perk("Action!|Мотор!", "When a teammate's ability ends, one of the heroes deals {VALUE}% more damage for {TIMER} s.", "Когда кончается умение соратника, урон одного из героев в течение {TIMER} с выше на {VALUE}%.", "buff_damage", "weapon_dmg", value=(20, 7), on="on_other_ability_end", lasts="timer", timer=5, stacks=1, heroes="Random"),
        "per_headliner", "cooldown", "back_damage", "inspire", "discount",
    ])
