from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_051_Oregon", "1Common", "Support", "Female|Outdoorsmen|Regulars",
    name=("Henrietta", "Генриетта"),
    calling=("Egg farmer", "Птичница"),
    bio=("Her rooster has retired to her hat, so she built a tin one. It is louder, and it explodes.",
         "Её петух ушёл на пенсию к ней на шляпу, и она собрала жестяного. Тот громче и взрывается."),
    remarks=[
        ("Here, chick-chick-chick!", "Цып-цып-цып!"),
        ("Up with the sun, dears.", "Кто рано встаёт…"),
        ("Scrambled.", "Всмятку."),
    ],
    weapons=("W_M_AXE_C_01", "W_R_STG_C_01", "W_S_STG_C_01"),
    favorites=("Shotgun", "Axe"),
    backdrop="#ffc53d",
    tree=[
        ability("Crack of Dawn|Первые петухи", "A tin rooster lures every zombie for {VALUE} s, then bursts for {VALUE2}% of her gun's damage.", "Жестяной петух манит всех зомби {VALUE} с и взрывается: {VALUE2}% урона её оружия.", "icon_bell", 40, value=(5, 0.25), value2=(400, 100)),
        tuning(1, "Egg on Their Feet|Яичница под ногами", "As the rooster bursts, every zombie is slowed for {VALUE} s.", "Когда петух взрывается, все зомби замедляются на {VALUE} с.", "weapfx_Slow", value=(3, 0.5)),
        "team_health", "duration", "first_aid", "gold", "cooldown",
        Perk("Farm Breakfast|Деревенский завтрак", "Each wave begins by healing the team by {VALUE}%.", "В начале каждой волны лечит отряд на {VALUE}%.", "icon_heart", "Heal", value=(2, 0.5), on="on_wave_start", lasts="once", heroes="Team"),
        "team_revive", "sticky", "night_shift",
    ])
