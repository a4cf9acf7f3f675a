"""The rule cards, tab by tab and row by row, and what their levels cost."""

import re

MOST_LEVELS = 50
PARENT_LEVEL = 3
# The mission that opens each row of a tab.
ROW_MISSIONS = ["Miss_PvE_01_Burlington", "Miss_PvE_02_Boston", "Miss_PvE_03_NewYork", "Miss_PvE_05_Raleigh",
                "Miss_PvE_07_Shreveport", "Miss_PvE_10_Dallas"]
# The first level's cost, and the factor of each further one.
COSTS = {"Upgrade_Cost": (10, 1.25), "Upgrade_Cost_Silver": (20, 1.15), "Upgrade_Cost_Gold": (5, 1.15)}


def adds(name, mechanic, value, levels, english, russian, **columns):
    """The texts name what is raised; {0} is the value and {1} the second value."""
    row = {"Ability_Id": "mec_" + mechanic, "Value_Initial": value[0], "Value_Inc": value[1], "Max_Lvl": levels}
    return name.split("|"), [english, russian], row | columns


def multiplies(name, mechanic, factor, english, russian, **columns):
    """For the mechanics whose rules are read as factors: damage, health, gold, taps and bleeding."""
    return adds(name, mechanic, (factor, factor), MOST_LEVELS, english, russian, Is_Mul="TRUE", **columns)


SILVER = {"Rule_Currency": "Silver Nuggets"}
GOLD = {"Rule_Currency": "Gold Nuggets"}
IN_RAIDS = {"Rule_Game_Mode": "Raid", "restrict_ui_calculations": "TRUE"}
BY_CLASS = {"restrict_ui_calculations": "TRUE"}
# A kill's gold is raised twice, for the killer and then for no hero. No hero has this tag, so the rule counts once.
ONCE_A_KILL = {"HeroTarget": "GLOBAL"}

TABS = {
    "Gear": [
        [multiplies("Keep It Oiled|Смазывай вовремя", "weapon_dmg", 1.15, "All weapon damage x{0}", "Урон любого оружия x{0}")],
        [multiplies("Swing First|Бей первым", "weapon_dmg", 1.2, "Melee damage x{0}", "Урон в ближнем бою x{0}", WeaponTarget="Melee"),
         multiplies("Keep Your Distance|Держи дистанцию", "weapon_dmg", 1.1, "Ranged damage x{0}", "Урон в дальнем бою x{0}", WeaponTarget="Ranged"),
         multiplies("Bring a Bigger Gun|Бери ствол побольше", "weapon_dmg", 1.2, "Special weapon damage x{0}", "Урон особого оружия x{0}", WeaponTarget="Special")],
        [adds("Waste Nothing|Ничего не выбрасывай", "scrap_bonus", (5, 5), 20, "Scrap from weapons +{0}%", "Лом за оружие +{0}%"),
         adds("Count Your Shots|Считай патроны", "weapon_capacity", (5, 5), 20, "Magazine size: +{0}%, rounded down", "Ёмкость магазина: +{0}%, с округлением вниз"),
         adds("Check the Glovebox|Загляни в бардачок", "scrap_trinket_bonus", (5, 5), 20, "Scrap from trinkets +{0}%", "Лом за талисманы +{0}%")],
        [adds("Fix It Yourself|Чини сам", "weapon_upgrade_cost", (2, 2), 20, "Weapon upgrades cost {0}% less", "Улучшение оружия дешевле на {0}%"),
         adds("Aim for the Hat|Целься в шляпу", "weapon_crit_val", (10, 10), 30, "Critical damage +{0}%", "Критический урон +{0}%")],
        [adds("Polish the Armor|Начисти броню", "weapon_upgrade_cost", (2, 2), 20, "First-slot trinket upgrades cost {0}% less", "Улучшение талисманов первой ячейки дешевле на {0}%", WeaponTarget="TrinketType_1"),
         adds("Sharpen the Charm|Заточи оберег", "weapon_upgrade_cost", (2, 2), 20, "Second-slot trinket upgrades cost {0}% less", "Улучшение талисманов второй ячейки дешевле на {0}%", WeaponTarget="TrinketType_2"),
         adds("Save the Receipt|Сохраняй чек", "weapon_upgrade_cost", (2, 2), 20, "Third-slot trinket upgrades cost {0}% less", "Улучшение талисманов третьей ячейки дешевле на {0}%", WeaponTarget="TrinketType_3")],
        [adds("Dress to Match|Одевайся в тон", "increase_equipment_rarity", (5, 5), 30, "Equipment bonus +{0}%", "Бонус снаряжения +{0}%")],
    ],
    "Hero": [
        [multiplies("Eat Your Greens|Ешь овощи", "Hero_Health", 1.15, "Every hero's health x{0}", "Здоровье всех героев x{0}")],
        [multiplies("Stand Your Ground|Ни шагу назад", "Hero_Health", 1.2, "Tank health x{0}", "Здоровье танков x{0}", HeroTarget="Tank"),
         multiplies("Make It Count|Бей наверняка", "weapon_dmg", 1.1, "Fighter damage x{0}", "Урон бойцов x{0}", HeroTarget="DPS", **BY_CLASS),
         adds("Lend a Hand|Протяни руку", "Ability_Cooldown", (1, 1), 20, "Support abilities recharge {0}% sooner", "Зарядка умений поддержки короче на {0}%", HeroTarget="Support")],
        [adds("Learn on the Job|Учись на ходу", "Upgrade_Cost", (1, 1), 25, "Level-ups cost {0}% less", "Уровни дешевле на {0}%"),
         adds("Put On a Show|Устрой шоу", "ability_damage", (15, 15), 40, "Ability damage +{0}%", "Урон умений +{0}%")],
        [adds("Get Back Up|Упал — вставай", "revive_faster", (2, 2), 15, "Heroes get up {0}% sooner", "Герои встают на {0}% быстрее"),
         adds("Sweat the Small Ones|Не прощай мелочь", "zombie_take_dmg", (10, 10), 40, "Damage to common zombies +{0}%", "Урон по обычным зомби +{0}%"),
         adds("Respect No Boss|Боссы не указ", "boss_dmg", (10, 10), 40, "Damage to bosses +{0}%", "Урон по боссам +{0}%")],
        [adds("Pick Up Hitchhikers|Подбирай попутчиков", "chest_shards_common", (10, 10), 10, "Shards of random common heroes +{0}%", "Осколки случайных обычных героев +{0}%"),
         adds("Ask Around|Поспрашивай", "chest_shards_rare", (10, 10), 8, "Shards of random rare heroes +{0}%", "Осколки случайных редких героев +{0}%")],
        [adds("Meet Your Heroes|Знакомься с кумирами", "chest_shards_legendary", (10, 10), 6, "Shards of random epic heroes +{0}%", "Осколки случайных эпических героев +{0}%")],
    ],
    "Progress": [
        [multiplies("Check Their Pockets|Проверяй карманы", "Enemy_Gold_Drop", 1.15, "Gold from zombies x{0}", "Золото с зомби x{0}", **ONCE_A_KILL)],
        [multiplies("Poke It|Ткни пальцем", "tapboost_bonus_increase", 1.2, "Tap damage x{0}", "Урон касанием x{0}"),
         adds("Sleep in Shifts|Спите по очереди", "offline_gold", (10, 10), 40, "Gold while away +{0}%", "Золото без вас +{0}%"),
         adds("Order in Bulk|Заказывай оптом", "free_hero_levelup", (1, 1), 20, "Chance of a free upgrade +{0}%", "Шанс бесплатного улучшения +{0}%")],
        [adds("Stop at Every Diner|Не пропускай закусочных", "breadcrumb_gold", (10, 10), 30, "Gold from stage rewards +{0}%", "Золото в наградах за этапы +{0}%"),
         adds("Drive All Night|Рули всю ночь", "offline_progression", (4, 4), 25, "Progress while away +{0}%", "Продвижение без вас +{0}%"),
         adds("Search the Trunk|Обыщи багажник", "breadcrumb_scraps", (5, 5), 30, "Scrap from stage rewards +{0}%", "Лом в наградах за этапы +{0}%")],
        [adds("Run the Light|Проскочи на жёлтый", "skip_wave", (1, 0.5), 20, "Chance to skip a wave +{0}%", "Шанс пропустить волну +{0}%"),
         adds("Know the Road|Знай дорогу", "rule_speed_up", (4, 3), 25, "Faster early battles: up to {0}% of your best stage", "Ускорение первых боёв: до {0}% вашего лучшего этапа"),
         adds("Dig Deeper|Копай глубже", "increase_mine_rewards", (5, 5), 30, "Supply run rewards +{0}%", "Награды вылазок +{0}%")],
        [adds("Stretch Your Legs|Разомни ноги", "heal_on_levelup", (1, 1), 20, "Healing at a new level +{0}%", "Лечение за новый уровень +{0}%"),
         adds("Take the Bypass|Езжай в объезд", "skip_stage", (2, 1), 25, "Chance to skip a stage: {0}%, up to stage {1}", "Шанс пропустить этап: {0}%, до этапа {1}", Second_Value_Initial=20, Second_Value_Inc=10),
         adds("Bring a Bucket|Захвати ведро", "increase_nugget_capacity", (10, 10), 30, "Nugget storage +{0}", "Запас наггетсов +{0}")],
        [adds("Shake Down the Boss|Тряси босса", "boss_drops_tokens", (25, 25), 4, "Chance of tokens from a boss: +{0}%, from stage 50 on", "Шанс жетонов с босса: +{0}%, начиная с 50-го этапа"),
         adds("Bend the Rules|Обходи правила", "rule_upgrade_cost", (1, 1), 30, "Rules cost {0}% less", "Правила дешевле на {0}%")],
    ],
    "Raid": [
        [multiplies("Stick Together|Держитесь вместе", "weapon_dmg", 1.15, "Damage in raids x{0}", "Урон в рейдах x{0}", **IN_RAIDS, **SILVER)],
        [multiplies("Watch Each Other's Backs|Прикрывай спину", "Hero_Health", 1.15, "Health in raids x{0}", "Здоровье в рейдах x{0}", **IN_RAIDS, **SILVER),
         multiplies("Split the Loot|Делись добычей", "Enemy_Gold_Drop", 1.15, "Gold in raids x{0}", "Золото в рейдах x{0}", **ONCE_A_KILL, **IN_RAIDS, **SILVER)],
        [adds("Take Five|Перекур", "decrease_hero_guild_cooldown", (2, 2), 25, "Heroes rest {0}% less after a raid fight", "Отдых после рейдового боя короче на {0}%", **SILVER),
         adds("Thin the Herd|Проредите стадо", "horde_dmg", (15, 15), 30, "Damage to hordes in raids +{0}%", "Урон по орде в рейдах +{0}%", **IN_RAIDS, **SILVER),
         adds("Travel Light|Иди налегке", "advance_supplyRun_progress", (2, 2), 25, "Supply runs in raids take {0}% less time", "Вылазки за припасами в рейдах короче на {0}%", **IN_RAIDS, **SILVER)],
        [adds("Pass the Hat|Пусти шапку по кругу", "increase_raid_cash", (4, 4), 25, "Raid cash from battles +{0}%", "Рейдовые деньги за бои +{0}%", **IN_RAIDS, **GOLD),
         adds("Gang Up|Навались", "boss_dmg", (20, 20), 30, "Damage to bosses in raids +{0}%", "Урон по боссам в рейдах +{0}%", **IN_RAIDS, **GOLD)],
        [multiplies("All for One|Все за одного", "weapon_dmg", 1.1, "Damage and health everywhere x{0}", "Урон и здоровье везде x{0}", Secondary_Ability_Id="mec_Hero_Health", **GOLD)],
    ],
}
DEFAULTS = {"Grade": 1, "Rule_Game_Mode": "Global", "HeroTarget": "All", "WeaponTarget": "All", "Is_Mul": "FALSE",
            "Import": "TRUE", "Rule_Currency": "Nuggets", "restrict_ui_calculations": "FALSE"}


def parents(place, width, row_above):
    """The cards of the row above whose share of the width overlaps this card's."""
    above = len(row_above)
    return [rule for i, rule in enumerate(row_above) if i * width < (place + 1) * above and place * above < (i + 1) * width]


def without_amounts(text):
    """A card's own text names no amount: "Level-ups cost {0}% less" becomes "Level-ups cost less"."""
    return re.sub(r": .*| (x|\+|на )?\{0\}%?", "", text)


def build():
    """The rows of the rules table and of the rule tree table, and their texts."""
    rules, nodes, texts = [], [], []
    for tab, rows in TABS.items():
        row_above = []
        for level, cards in enumerate(rows):
            # Saves know a rule by this id, so it does not depend on where the card stands.
            ids = ["Rule_" + "".join(filter(str.isalnum, name[0].title())) for name, _, _ in cards]
            for place, (rule, (name, text, columns)) in enumerate(zip(ids, cards)):
                rules.append(DEFAULTS | columns | {
                    "Rule_ID": rule, "Rule_No": len(rules) + 1, "Icon": rule, "Class": tab,
                    "Description_ID": rule + "_desc", "Short_Description_Id": rule + "_short",
                    "Unlock_Mission_ID": ROW_MISSIONS[level]})
                links = {f"RuleParent_{i}": parent for i, parent in enumerate(parents(place, len(cards), row_above), 1)}
                nodes.append({"RuleId": rule, "RuleType": tab, "RuleLevel": level, "RuleNo": place,
                              "UnlockLevel": PARENT_LEVEL if level else 0} | links)
                texts += [(rule, *name), (rule + "_desc", *(each + "." for each in text)), (rule + "_short", *map(without_amounts, text))]
            row_above = ids
    return rules, nodes, texts


def cost_columns():
    columns = {name: [round(first * growth**level) for level in range(MOST_LEVELS)] for name, (first, growth) in COSTS.items()}
    return columns | {"Rule_Up_No": list(range(1, MOST_LEVELS + 1))}
