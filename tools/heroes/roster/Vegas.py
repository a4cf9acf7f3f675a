from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_086_Vegas", "1Common", "Support", "Male|Regulars|Headliners",
    name=("Ace Lenny", "Ленни Туз"),
    calling=("Croupier", "Крупье"),
    bio=("The house always wins. The house is gone, so he has decided that you are the house.",
         "Казино всегда в выигрыше. Казино больше нет, и он решил, что казино теперь вы."),
    remarks=[
        ("Place your bets.", "Делайте ваши ставки."),
        ("Dead man's hand. Literally.", "Рука мертвеца. Буквально."),
        ("Nothing up my sleeve. Any more.", "В рукаве пусто. Уже."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_DHG_C_01", "W_S_STG_C_01"),
    favorites=("Handgun", "Sword"),
    backdrop="#1f9d5c",
    tree=[
        ability("Stacked Deck|Краплёная колода", "For {VALUE2} s, the team has +{VALUE}% critical chance and +{VALUE}% chance to dodge.", "На {VALUE2} с отряд получает +{VALUE}% к шансу крита и +{VALUE}% к шансу уклониться.", "buff_crit_chance", 40, value=(30, 3), value2=9),
        "crit", "luck", "duration", "dodge",
        Perk("Double Down|Удвоить ставку", "When he dodges, the team deals {VALUE}% more damage for {TIMER} s.", "Когда он уклоняется, урон отряда выше на {VALUE}% на {TIMER} с.", "buff_damage", "weapon_dmg", value=(10, 3), on="on_own_dodge", lasts="timer", timer=5, heroes="Team", stacks=1),
        "gold", "cooldown", "fortune", "focus", "team_damage",
    ])
