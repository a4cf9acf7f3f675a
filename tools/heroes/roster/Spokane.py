from hero import Hero, ability

HERO = Hero(
    "H_001_Spokane", "2Rare", "DPS", "Male|Leader|Outdoorsmen|Civil Servant",
    name=("Ranger Gus", "Рейнджер Гас"),
    calling=("Park ranger", "Лесничий"),
    bio=("He asked them nicely to stay on the marked trail. He only asks once.",
         "Он вежливо попросил их не сходить с тропы. Дважды он не просит."),
    remarks=[
        ("Please stay on the trail.", "Не сходите с тропы."),
        ("Do not feed the wildlife.", "Животных не кормить."),
        ("Pack out your own limbs.", "Конечности уносите с собой."),
    ],
    weapons=("W_M_AXE_C_01", "W_R_RIF_C_01", "W_S_STG_C_01"),
    favorites=("Rifles", "Axe"),
    backdrop="#ffc53d",
    recruited_in="141_Spokane",
    tree=[
        ability("Warning Shot|Предупредительный", "Fires his special weapon at the nearest zombie, loaded or not.", "Стреляет из особого оружия в ближайшего зомби, не дожидаясь перезарядки.", "icon_target", (24, -1)),
        "special", "damage", "crit", "cooldown", "piercing", "boss", "rearm", "back_damage", "bonus_shot", "horde",
    ])
