from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_063_AgentInsect", "3Epic", "Support", "Male|Agents|Space",
    name=("Agent Mantis", "Агент Богомол"),
    calling=("Perfectly ordinary human", "Самый обычный человек"),
    bio=("His papers say he was born in Ohio, like all humans, from an egg.",
         "По документам он родился в Огайо. Из яйца, как и все люди."),
    remarks=[
        ("I too enjoy having bones.", "Я тоже люблю иметь кости."),
        ("Your mind is very roomy.", "В вашем разуме так просторно."),
        ("This room is not bugged.", "Жучков здесь нет."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_HDG_C_02", "W_S_RIF_C_02"),
    favorites=("Handgun", "Sword"),
    backdrop="#5b3b8c",
    drops=False,
    won_in="ToD",
    tree=[
        ability("Hive Mind|Разум роя", "Confuses every zombie for {VALUE} s, and those that arrive meanwhile too.", "Путает всех зомби на {VALUE} с, и тех, кто подойдёт за это время, тоже.", "weapfx_Confuse", 40, value=(5, 0.5)),
        tuning(1, "Splitting Headache|Раскалывается голова", "{ABILITY} also deals {VALUE}% of his special weapon's damage to each zombie, or {VALUE2}% beside Agent Valet or Foil Phil.", "Умение «{ABILITY}» также наносит каждому зомби {VALUE}% урона особого оружия, а рядом с агентом Парковщиком или Филом Фольгой — {VALUE2}%.", "icon_skull", value=(80, 15), value2=(120, 22.5), condition="H_064_AgentV||H_058_51"),
        "special", "vs_debuffed", "dodge",
        Perk("Moulting|Линька", "When his ability is ready again, he heals by {VALUE}%.", "Когда умение снова заряжено, лечится на {VALUE}%.", "icon_heart", "Heal", value=(20, 5), on="on_own_ability_ready", lasts="once"),
        "team_damage", "duration", "wither", "cooldown", "inspire",
    ])
