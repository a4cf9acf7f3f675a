from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_052_Alexandria", "2Rare", "DPS", "Female|Eggheads|Civil Servant",
    name=("Miss Folio", "Мисс Фолио"),
    calling=("Librarian", "Библиотекарь"),
    bio=("She asked them twice to groan more quietly. There is no third warning, only the encyclopedia.",
         "Она дважды просила стонать потише. Вместо третьего замечания — энциклопедия."),
    remarks=[
        ("Shh!", "Тс-с!"),
        ("You are long overdue.", "Ваш срок давно истёк."),
        ("The end.", "Конец."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_HDG_C_02", "W_S_RIF_C_02"),
    favorites=("Handgun", "Rifles"),
    backdrop="#a06ad0",
    tree=[
        ability("Heavy Reading|Тяжёлое чтение", "Hurls a book at the strongest zombie. It deals {VALUE}% of her gun's damage to those it passes, and again where it bursts.", "Швыряет том в сильнейшего зомби. Он наносит {VALUE}% урона её оружия всем на пути и ещё раз — там, где разлетится.", "icon_document", 30, value=(400, 90)),
        tuning(2, "Sequels|Продолжение следует", "{ABILITY} throws more books: {VALUE}, each for {VALUE2}% of her gun's damage.", "Умение «{ABILITY}» бросает ещё тома: {VALUE}, каждый на {VALUE2}% урона её оружия.", "icon_plus", value=(1, 1), value2=(200, 50), levels=3),
        # The ability takes the squad's effect from the node in this place.
        tuning(1, "No Running|Не бегать!", "{ABILITY} has a {VALUE}% chance to give the team's hits a {CHANCE}% chance to slow for {CHANCE} s, until the wave ends.", "Умение «{ABILITY}» с шансом {VALUE}% даёт ударам отряда шанс {CHANCE}% замедлить на {CHANCE} с до конца волны.", "weapfx_Slow", value=(40, 7.5), chance=(10, 2), effect="Slow"),
        "damage",
        tuning(3, "Paper Cuts|Порезы бумагой", "Each hit of a book has a {CHANCE}% chance to cause bleeding.", "Каждое попадание тома с шансом {CHANCE}% вызывает кровотечение.", "weapfx_Bleed", chance=(15, 5)),
        "power", "two_eggheads",
        Perk("Last Word|Последнее слово", "After a teammate's kill, deals {VALUE}% more damage for {TIMER} s, up to {STACK_CAP} times.", "После убийства союзником наносит на {VALUE}% больше урона {TIMER} с, до {STACK_CAP} раз.", "buff_damage", "weapon_dmg", value=(4, 1.5), on="on_other_kill", lasts="timer", timer=6, stacks=3),
        "cooldown", "vs_debuffed", "focus",
    ])
