from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_128_SantaClaus", "3Epic", "DPS", "Male|Holiday|Leader",
    name=("Santa Claus", "Санта-Клаус"),
    calling=("The real one", "Тот самый"),
    bio=("He checked the list twice. There was nobody nice on it, so the workshop changed the filling.",
         "Он дважды проверил список. Хороших там не нашлось, и мастерская сменила начинку подарков."),
    remarks=[
        ("Do not open before impact!", "До падения не открывать!"),
        ("I know when you are shambling.", "Я знаю, кто как ковылял в этом году."),
        ("Special delivery, ho ho!", "Срочная доставка, хо-хо!"),
    ],
    weapons=("W_M_AXE_C_01", "W_R_STG_C_01", "W_S_RIF_C_02"),
    favorites=("Shotgun", "Rifles"),
    backdrop="#2f55c0",
    drops=False,
    won_in="Event",
    tree=[
        ability("Sleigh Ride|Подарки с неба", "For {VALUE} s his sleigh drops presents that burst for {VALUE2}% of his gun's damage, or {CHANCE}% beside Mrs. Claus or Krampus.", "В течение {VALUE} с сбрасывает с саней подарки: каждый наносит {VALUE2}% урона его оружия, а рядом с миссис Клаус или Крампусом — {CHANCE}%.", "icon_gift", 50, value=(4, 0.25), value2=(220, 40), chance=(300, 55), condition="H_125_MrsClaus||H_126_Krampus"),
        "damage",
        tuning(1, "Paper Cuts|Острая обёртка", "A present has a {VALUE}% chance to make each zombie near it bleed.", "Подарок с шансом {VALUE}% вызывает кровотечение у каждого зомби рядом.", "weapfx_Bleed", value=(10, 5)),
        "power", "duration",
        Perk("Season of Giving|Время дарить", "After each kill with a special weapon, the team deals {VALUE}% more damage for {TIMER} s.", "После убийства из особого оружия урон отряда в течение {TIMER} с выше на {VALUE}%.", "icon_gift", "weapon_dmg", value=(8, 3), on="on_any_special_kill", lasts="timer", timer=6, heroes="Team", stacks=1),
        "crit", "cooldown", "horde", "gold", "reset",
    ])
