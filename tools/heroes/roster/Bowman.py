from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_042_Bowman", "1Common", "DPS", "Female|Outdoorsmen|Sidekick",
    name=("Pippin", "Ранетка"),
    calling=("Orchard hand", "Сборщица яблок"),
    bio=("For years she wore the target while her brother practiced. Now it is her turn.",
         "Годами она носила мишень, пока брат тренировался. Теперь её очередь."),
    remarks=[
        ("Hold still. Trust me.", "Стой смирно. Доверься мне."),
        ("Rotten to the core.", "Гнилой до семечек."),
        ("That one was ripe.", "Этот созрел."),
    ],
    weapons=("W_M_AXE_C_01", "W_R_BOW_C_01", "W_S_STG_C_01"),
    favorites=("Bow", "Axe"),
    backdrop="#8fce4a",
    tree=[
        ability("To the Core|В яблочко", "An arrow hits the strongest zombie for {VALUE} times her gun's damage, with a {VALUE2}% chance of one more.", "Стрела бьёт сильнейшего зомби с уроном оружия ×{VALUE}. С шансом {VALUE2}% летит ещё одна.", "icon_target", 28, value=(14, 3), value2=(20, 5)),
        tuning(1, "Full Quiver|Полный колчан", "{ABILITY} has a {VALUE}% chance of another arrow.", "Умение «{ABILITY}» с шансом {VALUE}% выпускает лишнюю стрелу.", "weapfx_Pierce", value=(20, 7.5)),
        "damage", "boss", "piercing", "speed", "cooldown",
        Perk("Big Pickings|Крупный плод", "When a boss arrives, has +{VALUE}% critical chance for that wave.", "С приходом босса её шанс крита выше на {VALUE}% до конца волны.", "buff_crit_chance", "weapon_crit_ch", value=(8, 3), on="on_boss_wave_start", lasts="during_current_wave", stacks=1),
        "ignored", "focus", "reset",
    ])
