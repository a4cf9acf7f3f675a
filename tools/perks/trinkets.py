"""The abilities of the trinkets. In their texts {0} is the value, {1} the second value, {2} the timer, {3} the chance."""

from perk import ANY_KILLER, Perk

TRINKETS = {
    "T_1_C_01": [Perk("Safety First|Безопасность", "{0}% more health.", "Здоровье выше на {0}%.", "Health", "Hero_Health", value=(10, 5))],
    "T_1_C_02": [Perk("Lid Up|Крышка", "Restores {0}% of the shield as each wave starts.", "В начале волны восстанавливает {0}% щита.", "Shield", "shield_restore", value=(4, 2), on="on_wave_start", lasts="once", stacks=1)],
    "T_1_C_03": [Perk("Patched Up|Пластырь", "Level-ups heal another {0}% of health.", "Новый уровень восстанавливает ещё {0}% здоровья.", "Health", "heal_on_levelup", value=(5, 2.5)),
                 Perk("Takes a Licking|Как с гуся вода", "A Tank who wears it has {0}% more health.", "У танка, который его носит, здоровье выше на {0}%.", "Health", "Hero_Health", value=(15, 5), heroes="Self_Is_Tank")],
    "T_1_R_04": [Perk("Hot Soup|Горячий суп", "Heals {0}% as each wave starts.", "В начале волны лечит на {0}%.", "Health", "Heal", value=(5, 2.5), on="on_wave_start", lasts="once", stacks=1)],
    "T_1_R_05": [Perk("Padding|Защита", "The shield holds {0}% more.", "Щит прочнее на {0}%.", "Shield", "Shield", value=(20, 10)),
                 Perk("Behind the Plate|Приём", "A kill restores {0}% of the shield.", "Убийство восстанавливает {0}% щита.", "Shield", "shield_restore", value=(2, 1), on="on_own_kill", lasts="once", stacks=3)],
    # Only talents and buffs count for this mechanic, so it comes as a buff with every wave.
    "T_1_R_06": [Perk("Detour|Объезд", "A zombie that lands a hit has a {0}% chance to turn on someone else.", "Ударив, зомби с шансом {0}% переключается на другого героя.", "Buffs", "go_to_others", value=(10, 5), on="on_wave_start", lasts="during_current_wave")],
    "T_1_L_07": [Perk("Loved Ones|Близкие", "The team has {0}% more health.", "Здоровье отряда выше на {0}%.", "Health", "Hero_Health", value=(10, 5), heroes="Team"),
                 Perk("Not Yet|Ещё не время", "Heals {0}% on dropping to {1}% health, once in {2} s.", "Когда здоровье падает до {1}%, лечит на {0}%. Раз в {2} с.", "Health", "Heal", value=(20, 5), value2=25, timer=30, on="on_own_health_below_value", lasts="once", stacks=1)],
    "T_1_L_08": [Perk("The Law|Закон", "Restores {0}% of the team's shields when a boss or horde arrives.", "С приходом босса или орды восстанавливает отряду {0}% щитов.", "Shield", "shield_restore", value=(15, 5), on="on_boss_or_horde_wave_start", lasts="once", heroes="Team", stacks=1),
                 Perk("Authority|Авторитет", "{0}% more damage while shielded.", "Под щитом урон выше на {0}%.", "Damage", "shielded_damage", value=(30, 10))],
    "T_1_L_09": [Perk("Brain Guard|Защита мозга", "Takes {0}% less damage.", "Получаемый урон ниже на {0}%.", "Shield", "damage_reduction", value=(10, 2.5)),
                 Perk("Saw It Coming|Так и знал", "{0}% chance to dodge.", "Шанс уклониться: {0}%.", "Buffs", "Dodge", value=(6, 2))],
    "T_2_C_01": [Perk("Spicy|С огоньком", "{0}% more weapon damage.", "Урон оружия выше на {0}%.", "Damage", "weapon_dmg", value=(8, 4)),
                 Perk("Fire at Will|Поддай жару", "{0}% more damage to weakened zombies.", "Урон по ослабевшим зомби выше на {0}%.", "Damage", "weapon_dmg", value=(15, 5), against="Incapacitated")],
    "T_2_C_02": [Perk("Wide Awake|Сна ни в одном глазу", "Attacks {0}% faster.", "Скорость атаки выше на {0}%.", "Buffs", "weapon_att_speed", value=(5, 2.5)),
                 Perk("Early Bird|Ранняя пташка", "{0}% more damage to sedated zombies.", "Урон по сонным зомби выше на {0}%.", "Damage", "weapon_dmg", value=(15, 5), against="Sedated")],
    "T_2_C_03": [Perk("Whoops|Опа!", "Hits have a {3}% chance to slow for {1} s.", "Попадание с шансом {3}% замедляет на {1} с.", "DebuffZombies", "weapon_effect", effect="Slow", chance=(6, 3), value2=3)],
    "T_2_R_04": [Perk("Haymaker|Хук справа", "{0}% more melee damage.", "Урон в ближнем бою выше на {0}%.", "Damage", "weapon_dmg", value=(30, 15), weapons="Melee")],
    "T_2_R_05": [Perk("Fumes|Едкое облако", "Using the ability has a {3}% chance to blind each zombie for {1} s.", "Применение умения с шансом {3}% ослепляет каждого зомби на {1} с.", "DebuffZombies", "zombie_debuff", debuff="Blinded", chance=(30, 10), value2=4, on="on_own_ability", lasts="once", stacks=1)],
    "T_2_R_06": [Perk("Too Cool|Хладнокровие", "A kill adds {0}% critical chance for {2} s, up to {4} times.", "Убийство даёт +{0}% к шансу крита на {2} с, до {4} раз.", "Buffs", "weapon_crit_ch", value=(3, 1), timer=6, on="on_own_kill", lasts="timer", stacks=3)],
    "T_2_L_07": [Perk("Bite|Укус", "Hits have a {3}% chance to cause bleeding.", "Попадание с шансом {3}% вызывает кровотечение.", "Bleed", "weapon_effect", effect="Bleed", chance=(10, 2.5)),
                 Perk("Death Roll|Мёртвая хватка", "Bleeding deals {0}% more damage.", "Урон от кровотечения выше на {0}%.", "Damage", "bleed_damage", value=(50, 25))],
    "T_2_L_08": [Perk("Flurry|Метель", "Hits have a {3}% chance to freeze for {1} s.", "Попадание с шансом {3}% замораживает на {1} с.", "Freeze", "weapon_effect", effect="Freeze", chance=(6, 2), value2=2),
                 Perk("Brittle|Хрупкий лёд", "The team deals {0}% more damage to frozen zombies.", "Урон отряда по замороженным зомби выше на {0}%.", "Damage", "weapon_dmg", value=(30, 10), against="Frozen", heroes="Team")],
    "T_2_L_09": [Perk("Uncorked|Пробка долой", "Using the ability makes the team attack {0}% faster for {2} s.", "Применение умения ускоряет атаки отряда на {0}% на {2} с.", "Buffs", "weapon_att_speed", value=(20, 5), timer=6, on="on_own_ability", lasts="timer", heroes="Team", stacks=1),
                 Perk("Static|Статика", "Hits have a {3}% chance to zap for {1} s.", "Попадание с шансом {3}% бьёт током на {1} с.", "Zap", "weapon_effect", effect="Zap", chance=(5, 1), value2=2)],
    "T_3_C_01": [Perk("Savings|Накопления", "The team's kills drop {0}% more gold.", "Убитые отрядом зомби дают на {0}% больше золота.", "Gold", "Enemy_Gold_Drop", value=(6, 3), heroes=ANY_KILLER)],
    "T_3_C_02": [Perk("Good Enough|И так сойдёт", "Level-ups cost {0}% less.", "Уровни дешевле на {0}%.", "UpgradeCosts", "Upgrade_Cost", value=(4, 2))],
    "T_3_C_03": [Perk("Topped Up|Подзарядка", "The ability recharges in {0}% less time.", "Зарядка умения короче на {0}%.", "Ability", "Ability_Cooldown", value=(5, 2.5))],
    "T_3_R_04": [Perk("Finders Keepers|Что нашёл — моё", "The team's kills drop {0}% more gold.", "Убитые отрядом зомби дают на {0}% больше золота.", "Gold", "Enemy_Gold_Drop", value=(15, 5), heroes=ANY_KILLER)],
    "T_3_R_05": [Perk("Shortcut|Короткий путь", "{0}% chance to skip a wave.", "Шанс пропустить волну: {0}%.", "SkipWave", "skip_wave", value=(2, 1), heroes="Team")],
    "T_3_R_06": [Perk("Side B|Сторона Б", "The ability lasts {0}% longer.", "Умение действует на {0}% дольше.", "Ability", "Ability_Duration", value=(10, 5)),
                 Perk("Turn It Up|Погромче", "The ability deals {0}% more damage.", "Урон умения выше на {0}%.", "Damage", "ability_damage", value=(20, 10))],
    "T_3_L_07": [Perk("High Roller|По-крупному", "The team's kills drop {0}% more gold.", "Убитые отрядом зомби дают на {0}% больше золота.", "Gold", "Enemy_Gold_Drop", value=(25, 10), heroes=ANY_KILLER),
                 Perk("Jackpot|Джекпот", "From stage 50 on, bosses have a {0}% chance to drop tokens.", "С 50-го этапа боссы с шансом {0}% роняют жетоны.", "Gold", "boss_drops_tokens", value=(2, 1), heroes="Team")],
    "T_3_L_08": [Perk("Express|Экспресс", "{0}% chance to skip a wave.", "Шанс пропустить волну: {0}%.", "SkipWave", "skip_wave", value=(4, 1.5), heroes="Team"),
                 Perk("Right on Time|По расписанию", "The team's abilities recharge in {0}% less time.", "Зарядка умений отряда короче на {0}%.", "Ability", "Ability_Cooldown", value=(4, 1), heroes="Team")],
    "T_3_L_09": [Perk("Markdown|Уценка", "The team's level-ups cost {0}% less.", "Уровни героев отряда дешевле на {0}%.", "UpgradeCosts", "Upgrade_Cost", value=(5, 1.5), heroes="Team"),
                 Perk("On the House|За счёт заведения", "{0}% chance that an upgrade is free.", "С шансом {0}% улучшение достаётся даром.", "UpgradeCosts", "free_hero_levelup", value=(4, 2))],
}


def build():
    """The rows of the trinket abilities table, and their texts."""
    rows, texts = [], []
    for trinket, perks in TRINKETS.items():
        for number, perk in enumerate(perks, 1):
            title, description = f"SkillT_{trinket}_{number}", f"S_{trinket}_{number}"
            rows.append({"trinket_id": trinket, "skill_id": description, "title_id": title} | perk.row)
            texts += [(title, *perk.title), (description, *perk.description)]
    return rows, texts
