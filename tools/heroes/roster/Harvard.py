from hero import Hero, ability

HERO = Hero(
    "H_016_Harvard", "3Epic", "Tank", "Male|Leader|Civil Servant",
    name=("Judge Amos", "Судья Амос"),
    calling=("Traffic-court judge", "Судья по дорожным делам"),
    bio=("Jaywalking, loitering, biting. The court finds the entire horde guilty.",
         "Переход не там, бродяжничество, укусы. Суд признаёт виновной всю орду."),
    remarks=[
        ("Overruled!", "Отклонено!"),
        ("Jaywalking. All of you.", "Переход в неположенном месте. Все."),
        ("I find you in contempt. And in pieces.", "Виновен по всем частям."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_HDG_C_01", "W_S_HVM_C_03"),
    favorites=("Club", "Heavy Melee"),
    backdrop="#8f6ad0",
    recruited_in="161_Omaha",
    tree=[
        ability("Contempt of Court|Неуважение к суду", "Stuns every zombie for {CHANCE} s, while the team deals {VALUE}% more damage and Civil Servants another {VALUE2}%.", "Оглушает всех зомби на {CHANCE} с. Урон отряда выше на {VALUE}%, а у госслужащих — ещё на {VALUE2}%.", "icon_hammer", 50, value=(30, 10), value2=(20, 5), chance=4),
        "health", "weaken", "stun_time", "armor", "vs_stunned", "bodyguard", "magnet", "cooldown", "front_armor", "second_wind",
    ])
