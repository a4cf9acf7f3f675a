from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_077_Waikiki", "1Common", "Tank", "Male|Seafarer|Athletes",
    name=("Swell Keoni", "Кеони Прибой"),
    calling=("Surfer", "Сёрфер"),
    bio=("He is two thousand miles from the sea, but the surf has always come to him.",
         "До моря две тысячи миль, но волна всегда приходила к нему сама."),
    remarks=[
        ("Wipeout, dude.", "Смыло, чувак."),
        ("They come in sets of three.", "Волны ходят по три."),
        ("Gnarly. Like, literally.", "Жуть. В смысле, буквально."),
    ],
    weapons=("W_M_HVM_C_01", "W_R_STG_C_01", "W_S_STG_C_04"),
    favorites=("Heavy Melee", "Shotgun"),
    backdrop="#ffcf70",
    tree=[
        ability("Big Set|Большая волна", "Three breakers wash every zombie back, each dealing {VALUE}% of his melee damage.", "Три волны отбрасывают всех зомби, и каждая наносит {VALUE}% его урона в ближнем бою.", "weapfx_Knockback", 40, value=(80, 20)),
        "health",
        tuning(1, "Undertow|Обратное течение", "Each breaker of {ABILITY} has a {VALUE}% chance to slow every zombie for 3 s.", "Каждая волна умения «{ABILITY}» с шансом {VALUE}% замедляет всех зомби на 3 с.", "weapfx_Slow", value=(20, 10)),
        "melee",
        tuning(2, "Locals Only|Пляж для своих", "After {ABILITY}, every zombie turns on him with a {VALUE}% chance.", "После умения «{ABILITY}» с шансом {VALUE}% все зомби идут на него.", "Taunt", value=(20, 10)),
        Perk("Stoked|На гребне", "Each melee kill heals him by {VALUE}%.", "Каждое убийство в ближнем бою лечит его на {VALUE}%.", "buff_health_up", "Heal", value=(2, 1), on="on_own_melee_kill", lasts="once"),
        Perk("Wipeout|Накрыло", "A zombie that he knocks back has a {CHANCE}% chance to be stunned for {VALUE2} s.", "Отброшенный им зомби с шансом {CHANCE}% оглушён на {VALUE2} с.", "weapfx_Stun", "zombie_debuff", debuff="Stunned", chance=(10, 2.5), value2=2, on="on_zombie_knockback", lasts="once"),
        "shove", "power", "armor", "second_wind",
    ])
