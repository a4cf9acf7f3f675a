from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_107_Norfolk", "3Epic", "Tank", "Male|Seafarer|Army",
    name=("Beacon Bart", "Барт Маяк"),
    calling=("Lighthouse keeper", "Смотритель маяка"),
    bio=("For thirty years he warned everyone off the rocks. Now he brings the rocks to them.",
         "Тридцать лет он всех отводил от скал. Теперь доставляет скалы на дом."),
    remarks=[
        ("Anchors aweigh!", "Отдать якорь!"),
        ("Steer clear.", "Держитесь подальше."),
        ("I leave the light on.", "Свет я не выключаю."),
    ],
    weapons=("W_M_HVM_C_01", "W_R_STG_C_02", "W_S_HVM_C_03"),
    favorites=("Heavy Melee", "Shotgun"),
    backdrop="#2f5a9a",
    tree=[
        ability("Drag Anchor|Якорь за борт", "For {VALUE2} s, sweeps the road with an anchor once a second, for {VALUE}% of his gun's damage to all it passes.", "В течение {VALUE2} с раз в секунду проносит якорь над дорогой: все на пути получают {VALUE}% урона его оружия.", "icon_hammer", 45, value=(200, 50), value2=4),
        "health",
        tuning(1, "Seasick|Морская болезнь", "Each blow of the anchor has a {CHANCE}% chance to confuse.", "Каждый удар якоря с шансом {CHANCE}% сбивает с толку.", "weapfx_Confuse", chance=(10, 4)),
        "brace", "power", "armor",
        Perk("Guiding Light|Путеводный свет", "When a hero gets back up, the team takes {VALUE}% less damage for {TIMER} s.", "Когда герой снова встаёт, отряд в течение {TIMER} с получает на {VALUE}% меньше урона.", "icon_shield", "damage_reduction", value=(12, 3), on="on_hero_revive", lasts="timer", timer=8, stacks=1, heroes="Team"),
        "duration", "magnet", "cooldown", "bodyguard",
    ])
