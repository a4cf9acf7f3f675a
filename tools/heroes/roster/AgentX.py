from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_066_AgentX", "2Rare", "Tank", "Female|Agents|Army",
    name=("Agent Xero", "Агент Ноль"),
    calling=("Cold case officer", "Спец по замороженным делам"),
    bio=("She keeps her cases cold and the most secret one on her mind at all times.",
         "Все её дела заморожены, а самое секретное не выходит у неё из головы."),
    remarks=[
        ("Freeze. I mean it.", "Замри. Я серьёзно."),
        ("Your assets are frozen.", "Ваши активы заморожены."),
        ("Case closed. Mind the draught.", "Дело закрыто. Не напустите тепла."),
    ],
    weapons=("W_M_HVM_C_01", "W_R_SMG_C_01", "W_S_STG_C_04"),
    favorites=("SMG", "Heavy Melee"),
    backdrop="#e65cb0",
    drops=False,
    won_in="ToD",
    tree=[
        ability("Cold Case|Дело заморожено", "A wave of frost freezes every zombie for {VALUE} s.", "Волна стужи замораживает всех зомби на {VALUE} с.", "weapfx_Freeze", 45, value=(4, 0.4)),
        tuning(1, "Frostbite|Обморожение", "{ABILITY} also deals {VALUE}% of her gun's damage to each zombie, or {VALUE2}% beside Agent Wiggle or Agent Yonder.", "Умение «{ABILITY}» также наносит каждому зомби {VALUE}% урона её оружия, а рядом с агентом Тенью или агентом Перископом — {VALUE2}%.", "icon_skull", value=(200, 50), value2=(300, 75), condition="H_065_AgentW||H_067_AgentY"),
        "health", "armor", "freezing",
        Perk("Cool Head|Холодная голова", "When healed, she takes {VALUE}% less damage for {TIMER} s.", "После лечения в течение {TIMER} с получает на {VALUE}% меньше урона.", "icon_shield", "damage_reduction", value=(12, 3), on="on_self_healed", lasts="timer", timer=6, stacks=1),
        "freeze_time", "sticky", "vs_debuffed", "cooldown", "second_wind",
    ])
