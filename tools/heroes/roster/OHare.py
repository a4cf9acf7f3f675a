from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_118_OHare", "1Common", "Support", "Female|Travelers|Civil Servant",
    name=("Tower Tess", "Тесс с Вышки"),
    calling=("Air-traffic controller", "Авиадиспетчер"),
    bio=("The runways are overrun, so she lands her planes on whatever is long and flat. Mostly this road.",
         "Полосы заняты мертвецами, и она сажает самолёты на всё длинное и ровное. В основном сюда."),
    remarks=[
        ("You are not cleared to cross.", "Пересекать полосу запрещаю."),
        ("Lower. Lower. Perfect.", "Ниже. Ещё ниже. Отлично."),
        ("Expect some delays.", "Ожидаются задержки."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_HDG_C_01", "W_S_STG_C_01"),
    favorites=("Handgun", "SMG"),
    backdrop="#7fd6f5",
    tree=[
        ability("Cleared to Land|Посадку разрешаю", "A low airliner stuns the zombies for {VALUE2} s and deals each {VALUE}% of her gun's damage.", "Лайнер на бреющем оглушает зомби на {VALUE2} с и наносит каждому {VALUE}% урона её оружия.", "icon_zeppelin", 45, value=(300, 70), value2=(2.5, 0.25)),
        "team_health", "vs_stunned",
        tuning(1, "Holding Pattern|Зона ожидания", "After {ABILITY}, there is a {VALUE}% chance that every zombie goes for her instead of the others.", "После умения «{ABILITY}» все зомби с шансом {VALUE}% идут на неё, а не на соратников.", "icon_bell", value=(20, 10)),
        "dodge", "cooldown",
        Perk("Next in Line|Следующий на взлёт", "When a teammate's ability ends, she attacks {VALUE}% faster for {TIMER} s.", "Когда кончается умение соратника, она {TIMER} с атакует на {VALUE}% быстрее.", "buff_attack_speed", "weapon_att_speed", value=(10, 4), on="on_other_ability_end", lasts="timer", timer=8, stacks=1),
        "stun_time", "team_damage", "inspire", "gold",
    ])
