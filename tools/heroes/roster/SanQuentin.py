from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_094_SanQuentin", "1Common", "Tank", "Male|Gearheads|Sidekick",
    name=("Tumbler Tom", "Том Отмычка"),
    calling=("Reformed safecracker", "Медвежатник в завязке"),
    bio=("He promised the parole board to give it all back. He never said to whom, or how fast.",
         "Он обещал комиссии всё вернуть. Кому и с какой скоростью, не уточнял."),
    remarks=[
        ("It was open when I got here.", "Оно уже было открыто."),
        ("Keep the change.", "Сдачи не надо."),
        ("Left, right, left, duck.", "Влево, вправо, влево, пригнись."),
    ],
    weapons=("W_M_HVM_C_01", "W_R_HDG_C_01", "W_S_STG_C_01"),
    favorites=("Club", "Handgun"),
    backdrop="#ffc53d",
    tree=[
        ability("Withdrawal|Выдача наличных", "Opens a vault for 5 s. Its gold hits each zombie in front of it once, for {VALUE}% of his gun's damage.", "На 5 с открывает хранилище. Золото бьёт каждого зомби перед ним один раз: {VALUE}% урона его оружия.", "icon_gold", 40, value=(700, 160)),
        "health",
        tuning(1, "Gold Fever|Золотая лихорадка", "{ABILITY} has a {VALUE}% chance to confuse for 3 s, or {VALUE2}% beside Judge Amos or Mr. Audit.", "Умение «{ABILITY}» с шансом {VALUE}% путает на 3 с, а рядом с судьёй Амосом или господином Аудитом — с шансом {VALUE2}%.", "weapfx_Confuse", value=(25, 5), value2=(50, 6), condition="H_016_Harvard||H_047_Cornelius"),
        "gold", "armor", "brace", "power",
        Perk("Lockdown|Под замок", "When a teammate closes in for melee, he takes {VALUE}% less damage for {TIMER} s.", "Когда соратник вступает в ближний бой, он в течение {TIMER} с получает на {VALUE}% меньше урона.", "icon_lock", "damage_reduction", value=(10, 3), on="on_other_melee_combat_start", lasts="timer", timer=6, stacks=1),
        "cooldown", "per_gearhead", "bodyguard",
    ])
