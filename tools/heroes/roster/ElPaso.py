from hero import Hero, ability

HERO = Hero(
    "H_012_ElPaso", "1Common", "Support", "Male|Regulars|Sidekick",
    name=("Joe Doble", "Джо Добле"),
    calling=("Truck-stop barista", "Бариста с заправки"),
    bio=("One sip of his quadruple espresso and the whole squad can hear colors.",
         "Один глоток его четверного эспрессо, и весь отряд начинает слышать цвета."),
    remarks=[
        ("I can hear colors!", "Я слышу цвета!"),
        ("Double shot, coming up!", "Двойной, уже несу!"),
        ("Blinking is for quitters!", "Моргают только слабаки!"),
    ],
    weapons=("W_M_SWD_C_01", "W_R_DHG_C_01", "W_S_STG_C_04"),
    favorites=("Dual Handgun", "Handgun"),
    backdrop="#5b8fe0",
    recruited_in="04_Richmond",
    tree=[
        ability("Double Shot|Двойной эспрессо", "The team attacks {VALUE}% faster for {VALUE2} s.", "Отряд атакует на {VALUE}% быстрее в течение {VALUE2} с.", "buff_attack_speed", 40, value=(50, 10), value2=7),
        "speed", "duration", "gold", "reload", "discount", "dodge", "night_shift", "team_revive", "inspire", "team_damage",
    ])
