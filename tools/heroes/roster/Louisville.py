from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_121_Louisville", "1Common", "DPS", "Male|Athletes",
    name=("Slugger Lou", "Подающий Лу"),
    calling=("Minor-league pitcher", "Питчер низшей лиги"),
    bio=("He was banned for life for tampering with the ball. Nobody had asked what he put in it.",
         "Его пожизненно отстранили за махинации с мячом. Что он туда положил, спросить не успели."),
    remarks=[
        ("You're out!", "Аут!"),
        ("That one had a little extra on it.", "Этот был с сюрпризом."),
        ("Heads up. Heads off.", "Выше голову. Ещё выше."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_HDG_C_01", "W_S_STG_C_01"),
    favorites=("Club", "Handgun"),
    backdrop="#6cc24a",
    tree=[
        ability("Fastball|Взрывная подача", "A ball bursts over a strong zombie and deals those around {VALUE}% of his melee damage.", "Мяч взрывается над одним из сильнейших зомби: всем вокруг — {VALUE}% его урона в ближнем бою.", "icon_target", 35, value=(650, 140)),
        "damage",
        tuning(1, "Doubleheader|Двойная подача", "{ABILITY} has a {VALUE}% chance of a second ball.", "Умение «{ABILITY}» с шансом {VALUE}% бросает второй мяч.", "icon_refresh", value=(12, 6)),
        tuning(2, "Out of the Park|За ограду", "Each ball has a {VALUE}% chance to knock the zombies back.", "Каждый мяч с шансом {VALUE}% отбрасывает зомби.", "weapfx_Knockback", value=(20, 10)),
        "melee", "crit",
        Perk("Batter Up|К бите!", "On taking up his melee weapon, he attacks {VALUE}% faster for {TIMER} s.", "Вступив в ближний бой, в течение {TIMER} с атакует на {VALUE}% быстрее.", "buff_attack_speed", "weapon_att_speed", value=(15, 5), on="on_own_melee_combat_start", lasts="timer", timer=6, stacks=1),
        "power", "cooldown", "streak", "boss",
    ])
