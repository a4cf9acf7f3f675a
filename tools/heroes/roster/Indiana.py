from hero import Hero, ability

HERO = Hero(
    "H_031_Indiana", "1Common", "DPS", "Male|Eggheads|Gearheads",
    name=("Otto Tock", "Отто Тик-Так"),
    calling=("Clockmaker", "Часовщик"),
    bio=("He builds alarm clocks that wake the dead. He is very sorry, and is putting it right.",
         "Его будильники и мёртвого поднимут. Ему очень неловко, и он всё исправит."),
    remarks=[
        ("You are late. All of you.", "Ваше время вышло."),
        ("Like clockwork.", "Как по часам."),
        ("Rise and shine!", "Подъём!"),
    ],
    weapons=("W_M_CLB_C_02", "W_R_SMG_C_02", "W_S_SMG_C_19"),
    favorites=("SMG", "Handgun"),
    backdrop="#6cc24a",
    recruited_in="09_Houston",
    tree=[
        ability("Wake-Up Call|Подъём!", "An alarm clock lures every zombie for {VALUE2} s, then bursts. Reloads his special weapon; if that is an SMG, his SMGs deal {VALUE}% more damage meanwhile.", "Будильник манит всех зомби {VALUE2} с и взрывается. Особое оружие перезаряжается, а если это ПП, урон его ПП на это время выше на {VALUE}%.", "icon_bell", 40, value=(100, 25), value2=5, weapons="SMG"),
        "damage", "special", "speed", "duration", "magazine", "cooldown", "two_eggheads", "per_gearhead", "rearm", "streak",
    ])
