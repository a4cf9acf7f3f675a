from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_097_StPatrick", "3Epic", "Tank", "Male|Holiday",
    name=("Piper Pat", "Дудочник Пэт"),
    calling=("Parade piper", "Парадный дудочник"),
    bio=("Every March he pipes the snakes out of town. Nobody ever asked where he keeps them.",
         "Каждый март он уводит змей из города. Где он их держит, никто не спрашивал."),
    remarks=[
        ("Mind your ankles.", "Берегите лодыжки."),
        ("They only know the one jig.", "Они знают только одну джигу."),
        ("She is not a hat. She is a colleague.", "Это не шапка, а коллега."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_STG_C_02", "W_S_RIF_C_02"),
    favorites=("Club", "Shotgun"),
    backdrop="#ffab6b",
    drops=False,
    won_in="Event",
    tree=[
        ability("Snake Parade|Змеиный парад", "For {VALUE2} s, snakes bite every zombie each second for {VALUE}% of his melee damage, or {CHANCE}% beside Clover Gus.", "В течение {VALUE2} с змеи каждую секунду кусают всех зомби на {VALUE}% его урона в ближнем бою, а рядом с Гасом Клевером — на {CHANCE}%.", "icon_music", 45, value=(170, 40), value2=3.5, chance=(250, 60), condition="H_098_LepSpokane"),
        tuning(1, "Venom|Яд", "Each round of bites has a {CHANCE}% chance to leave the zombies slightly vulnerable.", "Каждая волна укусов с шансом {CHANCE}% делает зомби немного уязвимее.", "weapfx_Vulnerable", chance=(25, 7.5)),
        tuning(2, "Long Fangs|Длинные клыки", "Each round of bites has a {CHANCE}% chance to cause light bleeding.", "Каждая волна укусов с шансом {CHANCE}% вызывает лёгкое кровотечение.", "weapfx_Bleed", chance=(25, 7.5)),
        "health", "melee", "brace", "duration",
        Perk("A Round for All|Угощаю всех", "When any hero kills in melee, the team heals by {VALUE}%.", "Когда любой герой убивает в ближнем бою, отряд лечится на {VALUE}%.", "icon_heart", "Heal", value=(1, 0.25), on="on_any_melee_kill", lasts="once", heroes="Team"),
        "power", "armor", "jingle",
    ])
