from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_109_NewOrleans", "2Rare", "DPS", "Male|Seafarer|Travelers",
    name=("Paddles Beau", "Бо Пароход"),
    calling=("Riverboat captain", "Капитан речного парохода"),
    bio=("The cannon was for saluting the shore. He still considers it a greeting.",
         "Пушка была нужна, чтобы салютовать берегу. Он и сейчас считает это приветствием."),
    remarks=[
        ("Full steam, cher!", "Полный вперёд, дружок!"),
        ("With my compliments.", "С наилучшими пожеланиями."),
        ("No ticket, no ride.", "Без билета не возим."),
    ],
    weapons=("W_M_SWD_C_02", "W_R_HDG_C_01", "W_S_STG_C_01"),
    favorites=("Shotgun", "Handgun"),
    backdrop="#58b868",
    tree=[
        ability("Deck Salute|Салют с палубы", "Fires a cannonball that deals {VALUE}% of his special weapon's damage to all around.", "Стреляет ядром, которое наносит всем вокруг {VALUE}% урона его особого оружия.", "icon_fire", 35, value=(140, 30)),
        "special",
        tuning(1, "Ringing Ears|Звон в ушах", "A cannonball has a {VALUE}% chance to stun for 3 s.", "Ядро с шансом {VALUE}% оглушает на 3 с.", "weapfx_Stun", value=(20, 5)),
        "power",
        tuning(2, "Two-Gun Salute|Двойной салют", "{ABILITY} has a {VALUE}% chance of a second shot.", "Умение «{ABILITY}» с шансом {VALUE}% стреляет второй раз.", "icon_refresh", value=(15, 5)),
        Perk("Head of Steam|Под парами", "Drawing his special weapon adds {VALUE}% damage for {TIMER} s.", "Взявшись за особое оружие, он в течение {TIMER} с наносит на {VALUE}% больше урона.", "buff_damage", "weapon_dmg", value=(10, 4), on="on_own_special_ready", lasts="timer", timer=5, stacks=1),
        "damage", "rearm", "cooldown", "horde", "gold",
    ])
