from hero import Hero, ability, tuning

HERO = Hero(
    "H_129_NorthPole", "3Epic", "DPS", "Female|Holiday|Gearheads",
    name=("Tinker Tinsel", "Мишура"),
    calling=("Forewoman of the toy workshop", "Бригадир игрушечного цеха"),
    bio=("Her toy soldiers failed every safety test. She kept the whole batch, just in case.",
         "Её солдатики провалили все проверки на безопасность. Партию она на всякий случай сохранила."),
    remarks=[
        ("Not suitable for any age.", "Не для детей. И не для взрослых."),
        ("Left, right, left, bang!", "Левой, правой, левой, бах!"),
        ("Batteries very much included.", "Батарейки в комплекте. Ещё какие."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_HDG_C_01", "W_S_RIF_C_02"),
    favorites=("SMG", "Handgun"),
    backdrop="#ff8f9f",
    drops=False,
    won_in="Event",
    tree=[
        ability("Toy Parade|Парад игрушек", "Drums {VALUE} toy soldiers down the road. Each blows up near a zombie for {VALUE2}% of her gun's damage.", "Под барабан идут солдатики: {VALUE}. Каждый взрывается рядом с зомби: {VALUE2}% урона её оружия.", "icon_flag", 50, value=(9, 3), value2=(260, 5)),
        tuning(2, "Extra Powder|Больше пороха", "A soldier deals another {VALUE}% of her gun's damage, or {VALUE2}% beside Santa Claus or Mrs. Claus.", "Солдатик наносит ещё {VALUE}% урона её оружия, а рядом с Санта-Клаусом или миссис Клаус — {VALUE2}%.", "icon_fire", value=(15, 8), value2=(30, 16), condition="H_128_SantaClaus||H_125_MrsClaus"),
        "damage",
        tuning(1, "Wet Glue|Свежий клей", "A soldier has a {VALUE}% chance to slow the zombies that set it off.", "Солдатик с шансом {VALUE}% замедляет зомби, из-за которых взорвался.", "weapfx_Slow", value=(20, 7.5)),
        tuning(3, "Small Parts|Мелкие детали", "A soldier's blast reaches {VALUE}% farther.", "Взрыв солдатика достаёт на {VALUE}% дальше.", "icon_target", value=(10, 4)),
        "brace", "cooldown", "per_gearhead", "crit", "horde", "reload",
    ])
