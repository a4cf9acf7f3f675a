from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_071_Regina", "2Rare", "Support", "Female|Army|Gearheads",
    name=("Sgt. Stock", "Сержант Сток"),
    calling=("Quartermaster", "Интендант"),
    bio=("She can get you anything by Tuesday, as long as you sign for it. In triplicate.",
         "Ко вторнику достанет что угодно, только распишитесь. В трёх экземплярах."),
    remarks=[
        ("Sign here, here and here.", "Подпись тут, тут и тут."),
        ("I counted those bullets.", "Патроны, между прочим, подотчётные."),
        ("Written off as damaged.", "Списан как негодный."),
    ],
    weapons=("W_M_AXE_C_01", "W_R_ASS_C_01", "W_S_STG_C_01"),
    favorites=("Assault", "Shotgun"),
    backdrop="#e8c97a",
    tree=[
        ability("Special Issue|Спецпоставка", "Reloads the team's special weapons, which deal {VALUE}% more damage for {VALUE2} s.", "Перезаряжает особое оружие отряда и на {VALUE2} с повышает его урон на {VALUE}%.", "icon_supply_run", 45, value=(100, 20), value2=8),
        "magazine",
        # The ability strengthens the weapons that this node names.
        "special",
        Perk("Fresh Issue|Только со склада", "A hero whose special weapon comes ready gains {VALUE}% critical chance for {TIMER} s.", "Когда особое оружие героя готово, он на {TIMER} с получает +{VALUE}% к шансу крита.", "buff_crit_chance", "weapon_crit_ch", value=(6, 3), on="on_any_special_ready", lasts="timer", timer=4, heroes="TriggerHero", stacks=1),
        "duration", "reload", "discount", "rearm", "back_damage", "cooldown", "per_gearhead",
    ])
