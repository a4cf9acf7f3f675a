from hero import Hero, ability, tuning

HERO = Hero(
    "H_014_Houston", "1Common", "DPS", "Female|Regulars",
    name=("Dottie", "Дотти"),
    calling=("Night-shift waitress", "Официантка ночной смены"),
    bio=("She has handled worse crowds at three in the morning, and those didn't tip either.",
         "В три часа ночи она видала публику и похуже. Те тоже не оставляли чаевых."),
    remarks=[
        ("Kitchen's closed, hon.", "Кухня закрыта, милый."),
        ("Who ordered the buckshot?", "Кто заказывал картечь?"),
        ("No shirt, no pulse, no service.", "Без рубашки и пульса не обслуживаем."),
        ("Still nicer than the brunch crowd.", "И всё же приятнее утренних клиентов."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_STG_C_01", "W_S_RIF_C_02"),
    favorites=("Shotgun", "Club"),
    backdrop="#5b8fe0",
    columns={"stars": "1"},
    tree=[
        ability("Order Up!|Заказ готов!", "Serves a grenade that deals {VALUE}% of her gun's damage to all around.", "Подаёт гранату: {VALUE}% урона её ружья всем вокруг.", "icon_fire", 30, value=(500, 100)),
        "damage", "reload", "power",
        tuning(1, "Extra Syrup|Побольше сиропа", "{ABILITY} slows zombies for {VALUE} s.", "Умение «{ABILITY}» замедляет зомби на {VALUE} с.", "weapfx_Slow", value=(2, 0.5)),
        "gold", "with_walt", "double", "horde", "streak", "night_shift",
    ])
