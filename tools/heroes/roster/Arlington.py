from hero import Hero, ability, tuning

HERO = Hero(
    "H_093_Arlington", "3Epic", "Support", "Female|Leader|Army|Space",
    name=("Major Vega", "Майор Вега"),
    calling=("Drone commander", "Командир дронов"),
    bio=("Her drones are classified, her mission is classified, and her chili recipe is top secret.",
         "Её дроны засекречены, её задание засекречено, а рецепт чили и вовсе особой важности."),
    remarks=[
        ("Target acquired. Target embarrassing.", "Цель найдена. Цель позорная."),
        ("I have eyes everywhere. So do they.", "У меня везде глаза. У них тоже."),
        ("All according to plan C.", "Всё идёт по плану «В»."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_ASS_C_01", "W_S_RIF_C_02"),
    favorites=("Assault", "SMG"),
    backdrop="#ff8fb1",
    recruited_in="26_SaltLakeCity",
    drops=False,
    won_in="Market_Raid",
    columns={"is_super_hero": "TRUE", "Ribbon": "Raid"},
    tree=[
        ability("Laser Grid|Лазерная сеть", "For {CHANCE} s, every zombie takes {VALUE}% of her gun's damage each second.", "В течение {CHANCE} с все зомби ежесекундно получают {VALUE}% урона её оружия.", "weapfx_Zap", 50, value=(200, 50), chance=5),
        "power", "team_damage",
        tuning(1, "Supply Drop|Сброс припасов", "{ABILITY} has a {VALUE}% chance to reload everyone's guns.", "Умение «{ABILITY}» с шансом {VALUE}% перезаряжает оружие всему отряду.", "buff_reload_speed", value=(20, 10)),
        tuning(2, "Signal Jam|Глушилка", "{ABILITY} has a {CHANCE}% chance to confuse the zombies.", "Умение «{ABILITY}» с шансом {CHANCE}% путает зомби.", "weapfx_Confuse", chance=(20, 5)),
        "raider", "rally",
        tuning(3, "Spare Cells|Запасные батареи", "{ABILITY} has a {CHANCE}% chance to last twice as long.", "Умение «{ABILITY}» с шансом {CHANCE}% действует вдвое дольше.", "icon_battery", chance=(10, 5)),
        "inspire", "back_damage", "same_squad",
    ])
