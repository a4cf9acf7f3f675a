from hero import Hero, ability
from perk import Perk

HERO = Hero(
    "H_125_MrsClaus", "2Rare", "Support", "Female|Holiday",
    name=("Mrs. Claus", "Миссис Клаус"),
    calling=("Head of the polar bakery", "Хозяйка полярной пекарни"),
    bio=("He works one night a year. She runs the other three hundred and sixty-four, and ices anything that moves.",
         "Он работает одну ночь в году. Остальные триста шестьдесят четыре на ней, и она глазирует всё, что движется."),
    remarks=[
        ("Wipe your feet, dear. Then pick them up.", "Вытри ноги, милый. И подбери их."),
        ("Let that set for a minute.", "Пусть немного застынет."),
        ("You will catch your death. Again.", "Простудишься насмерть. Опять."),
    ],
    weapons=("W_M_CLB_C_02", "W_R_SMG_C_01", "W_S_STG_C_01"),
    favorites=("Club", "SMG"),
    backdrop="#2fa35a",
    drops=False,
    won_in="Event",
    tree=[
        ability("Royal Icing|Глазурь", "For {VALUE} s, each zombie that comes near is frozen once, for {VALUE2} s.", "В течение {VALUE} с каждый подошедший зомби один раз замерзает на {VALUE2} с.", "weapfx_Freeze", 45, value=(7, 0.5), value2=(3.5, 0.25)),
        "team_health", "freeze_time",
        Perk("Milk and Cookies|Молоко с печеньем", "When anyone uses an ability, the team heals by {VALUE}%.", "Когда кто-нибудь применяет умение, отряд лечится на {VALUE}%.", "icon_heart", "Heal", value=(2, 0.75), on="on_any_ability", lasts="once", heroes="Team"),
        "duration", "vs_frozen", "first_aid", "cooldown", "team_damage", "team_revive", "shields",
    ])
