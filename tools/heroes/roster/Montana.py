from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_117_Montana", "3Epic", "Support", "Female|Space|Gearheads",
    name=("Rocket Rosa", "Роза Ракета"),
    calling=("Fireworks maker", "Мастерица фейерверков"),
    bio=("The space agency let her go because her rockets blew up. She maintains that they did so beautifully.",
         "Из космического агентства её уволили за то, что ракеты взрывались. Зато как красиво!"),
    remarks=[
        ("Ooh! Aah!", "Ух! Ах!"),
        ("Light it and run.", "Поджигай и беги."),
        ("Eyebrows grow back.", "Брови отрастут."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_RIF_C_01", "W_S_RIF_C_02"),
    favorites=("Rifles", "Shotgun"),
    backdrop="#f0906a",
    tree=[
        ability("Sky Full of Stars|Небо в алмазах", "For {VALUE2} s, fireworks deal her gun's damage to every zombie once a second.", "В течение {VALUE2} с фейерверк раз в секунду наносит каждому зомби урон её оружия.", "icon_events", 50, value2=(6.5, 0.5)),
        "power",
        tuning(1, "Dazzled|Глаз не оторвать", "{ABILITY} has a {VALUE}% chance to confuse the zombies for the whole show.", "Умение «{ABILITY}» с шансом {VALUE}% сбивает зомби с толку на всё представление.", "weapfx_Confuse", value=(10, 2.5)),
        "damage", "duration",
        Perk("Festive Mood|Праздничное настроение", "When any hero uses an ability, the team reloads in {VALUE}% less time for {TIMER} s.", "Когда любой герой применяет умение, отряд в течение {TIMER} с перезаряжается на {VALUE}% быстрее.", "buff_reload_speed", "weapon_reload", value=(10, 3), on="on_any_ability", lasts="timer", timer=6, stacks=1, heroes="Team"),
        "team_damage", "per_gearhead", "cooldown", "rally", "gold",
    ])
