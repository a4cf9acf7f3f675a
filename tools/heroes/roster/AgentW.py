from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_065_AgentW", "2Rare", "Support", "Female|Agents|Headliners",
    name=("Agent Wiggle", "Агент Тень"),
    calling=("Interrogator", "Мастер допроса"),
    bio=("One lamp, two hands, and nobody has ever held out past the bunny.",
         "Одна лампа, две руки — и никто ещё не продержался дольше зайчика."),
    remarks=[
        ("Where were you on the night you died?", "Где вы были в ночь своей смерти?"),
        ("Talk to the hand.", "Отвечайте зайчику."),
        ("Don't make me do the goose.", "Не вынуждайте показывать гуся."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_DHG_C_01", "W_S_STG_C_04"),
    favorites=("Dual Handgun", "Handgun"),
    backdrop="#f2b632",
    drops=False,
    won_in="ToB",
    tree=[
        ability("Shadow Play|Театр теней", "A giant shadow keeps every zombie confused for {VALUE} s while she fights on.", "Огромная тень в течение {VALUE} с путает всех зомби, а героиня продолжает бой.", "weapfx_Confuse", 40, value=(4, 0.5)),
        "vs_debuffed",
        tuning(1, "Full Confession|Чистосердечное", "{ABILITY} has a {VALUE}% chance to leave each zombie slightly vulnerable.", "Умение «{ABILITY}» с шансом {VALUE}% делает каждого зомби слегка уязвимым.", "weapfx_Vulnerable", value=(30, 8)),
        "ignored", "speed",
        Perk("Good Cop|Добрый следователь", "When another hero uses an ability, one of the Fighters deals {VALUE}% more damage for {TIMER} s.", "Когда другой герой применяет умение, урон одного из бойцов в течение {TIMER} с выше на {VALUE}%.", "buff_damage", "weapon_dmg", value=(20, 8), on="on_other_ability", lasts="timer", timer=6, heroes="Random_DPS", stacks=1),
        "duration", "team_damage", "weaken", "cooldown", "back_damage",
    ])
