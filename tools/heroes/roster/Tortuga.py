from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_088_Tortuga", "2Rare", "Tank", "Female|Seafarer|Leader",
    name=("Peg Meg", "Мэг Деревяшка"),
    calling=("Pirate captain", "Пиратский капитан"),
    bio=("She could not afford a parrot. The turtle says less, and has never once lost its grip.",
         "На попугая не хватило. Черепаха молчаливее и ещё ни разу не свалилась."),
    remarks=[
        ("Best foot forward. The oak one.", "С лучшей ноги. С дубовой."),
        ("Hold tight, Admiral.", "Держитесь, Адмирал."),
        ("I have scraped better off a hull.", "С днища я соскребала и получше."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_HDG_C_02", "W_S_STG_C_01"),
    favorites=("Sword", "Handgun"),
    backdrop="#6fb1ec",
    tree=[
        ability("Maelstrom|Водоворот", "Spins down the road, kicking each zombie once for {VALUE}% of her melee damage, or {VALUE2}% beside Skipper Moe or Marina Deep.", "Волчком идёт по дороге и наносит каждому зомби {VALUE}% её урона в ближнем бою, а рядом со шкипером Мо или Мариной Глубиной — {VALUE2}%.", "icon_refresh", 35, value=(550, 130), value2=(800, 190), condition="H_004_Baltimore||H_034_Bermuda"),
        tuning(1, "Splinters|Занозы", "Each kick has a {VALUE}% chance to cause bleeding.", "Каждый пинок с шансом {VALUE}% вызывает кровотечение.", "weapfx_Bleed", value=(20, 7.5)),
        # The squad's buff takes its weapons from the node in this place.
        tuning(2, "All Hands|Свистать всех наверх", "During {ABILITY}, the team deals {VALUE}% more weapon damage, and Seafarers another {VALUE2}%.", "Пока действует умение «{ABILITY}», урон оружия отряда выше на {VALUE}%, а у мореходов — ещё на {VALUE2}%.", "Seafarer", value=(15, 5), value2=(15, 5)),
        "health", "melee",
        tuning(3, "Seasick|Морская болезнь", "Those she kicks have a {VALUE}% chance to lose half their damage.", "Получившие пинок с шансом {VALUE}% теряют половину урона.", "weapfx_Incapacitate", value=(20, 7.5)),
        "armor", "power",
        Perk("Boarding Party|На абордаж", "When any hero closes in for melee, the team takes {VALUE}% less damage for {TIMER} s.", "Когда любой герой вступает в ближний бой, отряд в течение {TIMER} с получает на {VALUE}% меньше урона.", "icon_shield", "damage_reduction", value=(8, 2), on="on_any_melee_combat_start", lasts="timer", timer=4, heroes="Team", stacks=1),
        "cooldown", "second_wind",
    ])
