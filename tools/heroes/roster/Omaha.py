from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_049_Omaha", "2Rare", "DPS", "Female|Army|Gearheads",
    name=("Sapper Sue", "Сапёр Сью"),
    calling=("Combat engineer", "Военный инженер"),
    bio=("She keeps a careful map of every mine that she has laid. It is around here somewhere.",
         "Она аккуратно наносит каждую мину на карту. Карта где-то тут была."),
    remarks=[
        ("Mind your step.", "Смотрите под ноги."),
        ("So that is where it was.", "Так вот где она была."),
        ("I am a shrub. Carry on.", "Я куст. Идите мимо."),
    ],
    weapons=("W_M_AXE_C_02", "W_R_STG_C_02", "W_S_STG_C_04"),
    favorites=("Shotgun", "Axe"),
    backdrop="#7d9a45",
    tree=[
        ability("Keep Off the Grass|По газону не ходить", "Plants two mines that arm in 3 s and lie for 15 s. Each deals {VALUE2}% of her gun's damage.", "Ставит две мины: они взводятся за 3 с и лежат 15 с. Каждая наносит {VALUE2}% урона её оружия.", "icon_warning", 35, value=100, value2=(350, 80)),
        tuning(2, "One for Luck|Ещё одну на счастье", "{ABILITY} has a {VALUE}% chance to plant another mine.", "Умение «{ABILITY}» с шансом {VALUE}% ставит ещё одну мину.", "icon_plus", value=(20, 5)),
        "damage",
        tuning(1, "Overpacked|Двойной заряд", "Adds {VALUE} times its damage to each mine.", "К урону каждой мины добавляется он же ×{VALUE}.", "icon_fire", value=(0.25, 0.25), levels=6),
        "ignored",
        tuning(3, "Covering Fire|Прикрой меня", "With another Fighter in the team, {ABILITY} has a {VALUE2}% chance to plant another mine.", "Если в отряде есть другой боец, умение «{ABILITY}» с шансом {VALUE2}% ставит ещё одну мину.", "icon_members", value2=(20, 5)),
        "per_gearhead",
        Perk("Seedlings|Рассада", "A mine has a {VALUE}% chance to scatter {VALUE2} more as it goes off.", "Взрываясь, мина с шансом {VALUE}% разбрасывает ещё {VALUE2}.", "icon_refresh", "ability_enhancement4", value=(10, 2.5), value2=2),
        "cooldown", "horde", "crit",
    ])
