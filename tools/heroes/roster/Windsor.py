from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_078_Windsor", "2Rare", "Support", "Male|Headliners|Travelers",
    name=("Lord Dashing", "Лорд Неотразим"),
    calling=("Romance cover model", "Красавец с обложки"),
    bio=("He has been on the cover of three hundred novels, and his hair blows even indoors.",
         "Он украсил обложки трёхсот романов, а его волосы развеваются даже в помещении."),
    remarks=[
        ("I know. I have that effect.", "Знаю. Я на всех так действую."),
        ("Not the face!", "Только не по лицу!"),
        ("Be still, your unbeating heart.", "Уйми своё небьющееся сердце."),
    ],
    weapons=("W_M_SWD_C_01", "W_R_DHG_C_01", "W_S_RIF_C_02"),
    favorites=("Sword", "Dual Handgun"),
    backdrop="#f08ab8",
    tree=[
        ability("Smolder|Жгучий взгляд", "Blows kisses for {VALUE} s. Zombies who come near swoon for as long.", "В течение {VALUE} с шлёт воздушные поцелуи. Подошедшие зомби очарованы на столько же.", "weapfx_Swoon", 45, value=(4.5, 0.5)),
        "team_damage",
        Perk("Heartbreaker|Сердцеед", "Hits have a {CHANCE}% chance to make a zombie swoon for {VALUE2} s.", "Попадание с шансом {CHANCE}% очаровывает зомби на {VALUE2} с.", "weapfx_Swoon", "weapon_effect", effect="Swoon", chance=(3, 1), value2=2),
        Perk("Ladies First|Дамы вперёд", "A woman who uses her ability deals {VALUE}% more damage for {TIMER} s.", "Героиня, применившая умение, в течение {TIMER} с наносит на {VALUE}% больше урона.", "buff_damage", "weapon_dmg", value=(20, 10), on="on_other_ability_female", lasts="timer", timer=8, heroes="TriggerHero", stacks=1),
        "duration", "dodge", "weaken", "per_headliner", "cooldown", "inspire", "gold",
    ])
