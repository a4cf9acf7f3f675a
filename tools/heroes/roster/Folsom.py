from hero import Hero, ability

HERO = Hero(
    "H_021_Folsom", "1Common", "Support", "Female|Civil Servant",
    name=("Miss Pearl", "Мисс Перл"),
    calling=("Crossing guard", "Регулировщица"),
    bio=("Nobody crosses until she says so. Being dead is no excuse.",
         "Никто не перейдёт дорогу, пока она не разрешит. Смерть — не оправдание."),
    remarks=[
        ("Look both ways, dear.", "Смотри по сторонам, милок."),
        ("No shuffling in my crosswalk.", "На моём переходе не шаркать."),
        ("Wait for the green!", "Жди зелёного!"),
    ],
    weapons=("W_M_CLB_C_02", "W_R_HDG_C_02", "W_S_STG_C_01"),
    favorites=("Handgun", "Club"),
    backdrop="#e5686c",
    recruited_in="041_Pitsburgh",
    tree=[
        ability("Stop Right There|Стоп, переход!", "Holds up the zombies for {VALUE} s.", "Останавливает зомби на {VALUE} с.", "weapfx_Holdup", 45, value=(4, 0.5)),
        "team_health", "duration", "sticky", "cooldown", "front_armor", "vs_held_up", "first_aid", "ignored", "inspire", "team_damage",
    ])
