from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_006_Catalina", "3Epic", "Support", "Female|Headliners",
    name=("Madame Zee", "Мадам Зи"),
    calling=("Boardwalk hypnotist", "Гипнотизёрша с набережной"),
    bio=("You are getting sleepy. Some of you are getting rather more than sleepy.",
         "Вы засыпаете. А некоторые из вас засыпают насовсем."),
    remarks=[
        ("You are getting very... oh, you are.", "Вам хочется спать... а, уже."),
        ("I foresee a short future.", "Вижу недолгое будущее."),
        ("Such empty minds. So roomy.", "Какие пустые умы. Как просторно."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_HDG_C_01", "W_S_RIF_C_02"),
    favorites=("Handgun", "Sword"),
    backdrop="#ffc53d",
    recruited_in="12_Pueblo",
    tree=[
        ability("You Are Sleepy|Спать, спать", "Puts the zombies to sleep for {VALUE} s.", "Усыпляет зомби на {VALUE} с.", "weapfx_Sleep", 50, value=(4, 0.5)),
        "wither", "cooldown",
        tuning(1, "Nightmare|Кошмар", "{ABILITY} has a {CHANCE}% chance to take at least half the health of up to {VALUE} zombies.", "Умение «{ABILITY}» с шансом {CHANCE}% отнимает не меньше половины здоровья у нескольких зомби (до {VALUE}).", "icon_skull", chance=(20, 5), value=3),
        Perk("Look Into My Eyes|Смотри в глаза", "A zombie that hits her has a {VALUE}% chance to be stunned.", "Зомби, ударивший её, с шансом {VALUE}% оглушён.", "weapfx_Stun", "yuma_banish", value=(15, 5)),
        "luck", "fortune", "vs_asleep", "ignored", "gamble", "per_headliner",
    ])
