from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_069_Tucson", "2Rare", "Support", "Female|Travelers|Outdoorsmen",
    name=("Auntie Aloe", "Тётушка Алоэ"),
    calling=("Desert tonic seller", "Торговка пустынным тоником"),
    bio=("Her cactus tonic cures everything. The side effects are on the label, and the label fell off.",
         "Её кактусовый тоник лечит всё. Побочные эффекты указаны на этикетке, а этикетка отклеилась."),
    remarks=[
        ("Swallow first, ask later.", "Сначала глотай, потом спрашивай."),
        ("The prickles mean it is working.", "Колется — значит, действует."),
        ("No refunds for the undead.", "Нежити деньги не возвращаем."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_STG_C_02", "W_S_RIF_C_02"),
    favorites=("Shotgun", "Club"),
    backdrop="#ffb35c",
    tree=[
        ability("Cactus Cure-All|Кактусовая панацея", "Heals the team fully. Half of all waves are unlucky: then it also enrages the zombies and halves the team's attack speed for the wave.", "Полностью лечит отряд. Половина волн — несчастливые: в них тоник злит зомби и до конца волны вдвое снижает скорость атаки отряда.", "icon_heart", (25, -1)),
        "luck",
        tuning(1, "Extra Mint|Больше мяты", "In a lucky wave, {ABILITY} freezes every zombie for {VALUE} s.", "В счастливую волну умение «{ABILITY}» замораживает всех зомби на {VALUE} с.", "weapfx_Freeze", value=(3, 0.5)),
        "fortune",
        Perk("Kick Like a Mule|Бодрит!", "A hero who is healed deals {VALUE}% more damage for {TIMER} s.", "Вылеченный герой в течение {TIMER} с наносит на {VALUE}% больше урона.", "buff_damage", "weapon_dmg", value=(16, 8), on="on_hero_healed", lasts="timer", timer=6, heroes="TriggerHero", stacks=1),
        "freeze_time", "team_health", "gamble", "cooldown", "revive", "gold",
    ])
