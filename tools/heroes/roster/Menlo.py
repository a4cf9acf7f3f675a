from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_113_Menlo", "2Rare", "Tank", "Female|Space|Gearheads",
    name=("Olga Ohm", "Ольга Ом"),
    calling=("Launch-pad electrician", "Электрик стартовой площадки"),
    bio=("She fenced in a whole spaceport. The signs say KEEP OUT, but nobody reads any more.",
         "Она обнесла оградой целый космодром. На табличках написано «Не влезай», но кто теперь читает."),
    remarks=[
        ("Resistance is useful.", "Сопротивление полезно."),
        ("Go on, touch it.", "Ну давай, потрогай."),
        ("You are grounded.", "Вы заземлены."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_STG_C_02", "W_S_STG_C_04"),
    favorites=("Shotgun", "Club"),
    backdrop="#f0c83a",
    tree=[
        ability("Live Fence|Не влезай!", "For {VALUE} s, a fence zaps all who come near, {VALUE2} s at a time. Zombies behind it are thrown back out.", "Ограда в течение {VALUE} с бьёт током всех, кто подойдёт, по {VALUE2} с за раз. Зомби за ней отбрасывает наружу.", "weapfx_Zap", 45, value=(5, 0.5), value2=1.5),
        "health",
        tuning(1, "Wider Perimeter|Периметр шире", "The fence stands farther out, and those it throws back take her gun's damage × {VALUE2}.", "Ограда стоит дальше, а отброшенные ею получают урон её оружия × {VALUE2}.", "weapfx_Pushback", value=(4, 2), value2=(2, 0.5)),
        "armor", "zapping", "duration",
        Perk("Insulated|Изоляция", "When any hero closes in for melee, the team takes {VALUE}% less damage for {TIMER} s.", "Когда любой герой вступает в ближний бой, отряд в течение {TIMER} с получает на {VALUE}% меньше урона.", "icon_shield", "damage_reduction", value=(6, 2), on="on_any_melee_combat_start", lasts="timer", timer=4, stacks=1, heroes="Team"),
        "per_gearhead", "cooldown", "shields", "shove",
    ])
