from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_103_Sarasota", "1Common", "DPS", "Female|Headliners|Travelers",
    name=("Juggling Jo", "Джо Бубенчик"),
    calling=("Street juggler", "Уличная жонглёрша"),
    bio=("She has never dropped a ball by accident.",
         "Она ещё ни разу не уронила мяч случайно."),
    remarks=[
        ("Catch!", "Лови!"),
        ("Tough crowd.", "Публика нынче вялая."),
        ("Tips go in the hat.", "Монетки — в колпак."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_HDG_C_01", "W_S_RIF_C_02"),
    favorites=("Handgun", "Dual Handgun"),
    backdrop="#f0c040",
    tree=[
        ability("Cascade|Каскад", "For {VALUE2} s, lobs balls at random zombies, each for {VALUE}% of her gun's damage.", "В течение {VALUE2} с бросает мячи в случайных зомби, каждый на {VALUE}% урона её оружия.", "icon_target", 30, value=(350, 80), value2=4),
        "speed",
        tuning(1, "Watch the Red One|Следите за красным", "{ABILITY} has a {CHANCE}% chance to confuse all that it hits.", "Умение «{ABILITY}» с шансом {CHANCE}% сбивает с толку всех, в кого попадёт.", "weapfx_Confuse", chance=(20, 7.5)),
        "duration", "dodge",
        Perk("One More Ball|Ещё один мяч", "Each critical hit makes her attack {VALUE}% faster for {TIMER} s, up to {STACK_CAP} times.", "Каждый критический удар ускоряет её атаки на {VALUE}% на {TIMER} с, до {STACK_CAP} раз.", "buff_attack_speed", "weapon_att_speed", value=(3, 1), on="on_own_crit", lasts="timer", timer=6, stacks=3),
        "power", "crit", "per_headliner", "cooldown", "gold",
    ])
