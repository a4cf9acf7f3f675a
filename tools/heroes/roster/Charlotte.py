from hero import Hero, ability

HERO = Hero(
    "H_017_Charlotte", "1Common", "Support", "Female|Civil Servant",
    name=("Nurse Bea", "Сестра Би"),
    calling=("School nurse", "Школьная медсестра"),
    bio=("There is nothing an ice pack and a stern look can't fix. Almost nothing.",
         "Нет такой беды, с которой не справятся лёд и строгий взгляд. Ну, почти нет."),
    remarks=[
        ("Have you tried lying down?", "А прилечь не пробовали?"),
        ("This will sting a lot.", "Сейчас будет очень щипать."),
        ("No note, no going home.", "Без справки домой не отпущу."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_BOW_C_02", "W_S_STG_C_04"),
    favorites=("Bow", "Sword"),
    backdrop="#3fc1b5",
    tree=[
        ability("All Better|До свадьбы заживёт", "Heals every standing hero to full health.", "Полностью лечит всех героев в строю.", "icon_heart", (60, -2)),
        "team_health", "cooldown", "first_aid", "damage", "team_revive", "ignored", "shields", "front_armor", "revive", "team_damage",
    ])
