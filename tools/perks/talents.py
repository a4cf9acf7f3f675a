"""The talents that heroes share. Steps are whole numbers, halves or quarters, which print exactly at every level."""

from perk import ANY_KILLER, Perk


def versus(title, english, russian, icon, kind):
    """More damage to the zombies that suffer from one thing. For heroes who see to that themselves."""
    return Perk(title, f"Deals {{VALUE}}% more damage to {english}.", f"Урон по {russian} зомби выше на {{VALUE}}%.", icon,
                "weapon_dmg", value=(40, 20), against=kind)


TALENTS = {
    # Always on, for the hero.
    "damage": Perk("Hard Hitter|Тяжёлая рука", "Deals {VALUE}% more weapon damage.", "Урон оружия выше на {VALUE}%.", "icon_sword", "weapon_dmg", value=(10, 5)),
    "melee": Perk("Up Close|Вплотную", "Deals {VALUE}% more melee damage.", "Урон в ближнем бою выше на {VALUE}%.", "icon_hammer", "weapon_dmg", value=(20, 10), weapons="Melee"),
    "special": Perk("Big Guns|Крупный калибр", "The special weapon deals {VALUE}% more damage.", "Урон особого оружия выше на {VALUE}%.", "icon_fire", "weapon_dmg", value=(20, 10), weapons="Special"),
    "speed": Perk("Itchy Finger|Палец на спуске", "Attacks {VALUE}% faster.", "Скорость атаки выше на {VALUE}%.", "buff_attack_speed", "weapon_att_speed", value=(5, 2.5)),
    "reload": Perk("Quick Hands|Ловкие руки", "Reloading takes {VALUE}% less time.", "Перезарядка короче на {VALUE}%.", "buff_reload_speed", "weapon_reload", value=(6, 3)),
    "magazine": Perk("Deep Pockets|Бездонные карманы", "Magazines hold {VALUE}% more.", "Магазины вмещают на {VALUE}% больше.", "icon_plus", "weapon_capacity", value=(20, 10)),
    "crit": Perk("Eagle Eye|Орлиный глаз", "+{VALUE}% critical chance and +{VALUE2}% critical damage.", "+{VALUE}% к шансу крита и +{VALUE2}% к критическому урону.", "icon_crosshair", "weapon_crit_ch", second="weapon_crit_val", value=(3, 1.5), value2=(10, 5)),
    "boss": Perk("Giant Killer|Гроза великанов", "Deals {VALUE}% more damage to bosses.", "Урон по боссам выше на {VALUE}%.", "icon_skull", "boss_dmg", value=(20, 10)),
    "boss_crit": Perk("Soft Spot|Слабое место", "+{VALUE}% critical chance against bosses.", "+{VALUE}% к шансу крита по боссам.", "icon_target", "weapon_crit_ch_boss", value=(6, 3)),
    "horde": Perk("Crowd Control|Разгон толпы", "Deals {VALUE}% more damage to hordes.", "Урон по орде выше на {VALUE}%.", "icon_zombie", "horde_dmg", value=(20, 10)),
    "sticky": Perk("Sticky Floor|Липкий пол", "Zombies move {VALUE}% slower.", "Зомби движутся на {VALUE}% медленнее.", "weapfx_Slow", "zombie_speed", value=(-3, -1.5), heroes="Team"),
    "health": Perk("Built Tough|Крепкий орешек", "Has {VALUE}% more health.", "Здоровье выше на {VALUE}%.", "icon_heart", "Hero_Health", value=(15, 10)),
    "armor": Perk("Thick Skin|Толстая кожа", "Takes {VALUE}% less damage.", "Получает на {VALUE}% меньше урона.", "icon_shield", "damage_reduction", value=(6, 3)),
    "dodge": Perk("Fancy Footwork|Лёгкие ноги", "Has a {VALUE}% chance to dodge.", "Шанс уклониться: {VALUE}%.", "icon_fast", "Dodge", value=(5, 2.5)),
    "magnet": Perk("Smells Delicious|Лакомый кусочек", "Zombies have a {VALUE}% chance to be taunted by the nearest hero.", "С шансом {VALUE}% ближайший герой провоцирует зомби.", "icon_alert", "zombie_magnet", value=(15, 5)),
    "ignored": Perk("Wallflower|Тише воды", "Zombies have a {VALUE}% chance to overlook this hero.", "С шансом {VALUE}% зомби не замечают этого героя.", "weapfx_Blind", "ignore_hero", value=(15, 5)),
    "shove": Perk("Personal Space|Личное пространство", "A zombie that hits this hero has a {VALUE}% chance to be knocked back.", "Зомби, ударивший героя, с шансом {VALUE}% отлетает назад.", "weapfx_Pushback", "knockback_when_hit_chance", value=(10, 2.5)),
    "knockback": Perk("Home Run|Хоум-ран", "Knocks zombies {VALUE}% farther, with a {VALUE2}% chance to slow them.", "Отбрасывает зомби на {VALUE}% дальше и с шансом {VALUE2}% замедляет их.", "weapfx_Knockback", "knockback_range", second="slow_after_knockback", value=(10, 5), value2=(20, 10)),
    "stun_time": Perk("Seeing Stars|Искры из глаз", "Stuns last {VALUE}% longer.", "Оглушение длится на {VALUE}% дольше.", "weapfx_Stun", "stun_duration", value=(10, 5)),
    "freeze_time": Perk("Deep Freeze|Глубокая заморозка", "Zombies stay frozen {VALUE}% longer.", "Заморозка длится на {VALUE}% дольше.", "weapfx_Freeze", "freeze_duration", value=(20, 10)),
    "vs_stunned": Perk("Cheap Shot|Удар исподтишка", "The team deals {VALUE}% more damage to stunned zombies.", "Урон отряда по оглушённым зомби выше на {VALUE}%.", "weapfx_Stun", "weapon_dmg", value=(20, 10), against="Stunned", heroes="Team"),
    "vs_debuffed": Perk("No Mercy|Без пощады", "Deals {VALUE}% more damage to zombies with any ailment.", "Урон по зомби с любым недугом выше на {VALUE}%.", "weapfx_Vulnerable", "weapon_dmg", value=(20, 10), against="Debuffed"),
    "vs_asleep": versus("Sweet Dreams|Сладких снов", "sleeping zombies", "спящим", "weapfx_Sleep", "Sleeping"),
    "vs_bleeding": versus("Salt in the Wound|Соль на рану", "bleeding zombies", "истекающим кровью", "weapfx_Bleed", "Bleeding"),
    "vs_blinded": versus("Blind Spot|Слепая зона", "blinded zombies", "ослеплённым", "weapfx_Blind", "Blinded"),
    "vs_charmed": versus("Heartbreaker|Разбитые сердца", "swooning zombies", "очарованным", "weapfx_Swoon", "Swooning"),
    "vs_confused": versus("Wrong Turn|Не туда", "confused zombies", "сбитым с толку", "weapfx_Confuse", "Confused"),
    "vs_exposed": versus("Chink in the Armor|Брешь в броне", "vulnerable zombies", "уязвимым", "weapfx_Vulnerable", "Vulnerable"),
    "vs_frozen": versus("Ice Breaker|Ледокол", "frozen zombies", "замороженным", "weapfx_Freeze", "Frozen"),
    "vs_headbanging": versus("Mosh Pit|Слэм", "headbanging zombies", "трясущим головой", "weapfx_Headbang", "Headbanging"),
    "vs_held_up": versus("Hands Up|Руки вверх", "zombies with their hands up", "поднявшим руки", "weapfx_Holdup", "Holdup"),
    "vs_slowed": versus("Sitting Duck|Лёгкая мишень", "slowed zombies", "замедленным", "weapfx_Slow", "Slowed"),
    "vs_scared": versus("Boo!|Бу!", "frightened zombies", "напуганным", "weapfx_Scared", "Scared"),
    "vs_selected": versus("Your Call|Как скажете", "the zombie that you tap", "выбранному вами", "icon_target", "Selected"),
    "vs_zapped": versus("Short Circuit|Короткое замыкание", "electrified zombies", "наэлектризованным", "weapfx_Zap", "Zapped"),
    "freezing": Perk("Cold Snap|Похолодание", "Hits have a {CHANCE}% chance to freeze for {VALUE2} s.", "Попадание с шансом {CHANCE}% замораживает на {VALUE2} с.", "weapfx_Freeze", "weapon_effect", effect="Freeze", chance=(4, 1), value2=2),
    "zapping": Perk("Live Wire|Под напряжением", "Hits have a {CHANCE}% chance to zap for {VALUE2} s.", "Попадание с шансом {CHANCE}% бьёт током на {VALUE2} с.", "weapfx_Zap", "weapon_effect", effect="Zap", chance=(4, 1), value2=2),
    "piercing": Perk("Clean Through|Навылет", "Shots have a {CHANCE}% chance to pierce.", "Выстрел с шансом {CHANCE}% пробивает насквозь.", "weapfx_Pierce", "weapon_effect", effect="Pierce", chance=(8, 3), weapons="Ranged"),
    "cooldown": Perk("Raring to Go|Рвётся в бой", "{ABILITY} recharges in {VALUE}% less time.", "Зарядка умения «{ABILITY}» короче на {VALUE}%.", "icon_clock", "Ability_Cooldown", value=(5, 2.5)),
    "duration": Perk("Encore|На бис", "{ABILITY} lasts {VALUE}% longer.", "Умение «{ABILITY}» действует на {VALUE}% дольше.", "icon_hourglass", "Ability_Duration", value=(10, 5)),
    "power": Perk("Showstopper|Гвоздь программы", "{ABILITY} deals {VALUE}% more damage.", "Умение «{ABILITY}» наносит на {VALUE}% больше урона.", "icon_power", "ability_damage", value=(20, 10)),
    "double": Perk("Make It Two|Двойная порция", "{ABILITY} has a {VALUE}% chance to go off twice.", "Умение «{ABILITY}» с шансом {VALUE}% срабатывает дважды.", "icon_refresh", "ability_doublefire", value=(12, 6)),

    # Always on, for others.
    "team_damage": Perk("Pep Talk|Напутствие", "The team deals {VALUE}% more weapon damage.", "Урон оружия всего отряда выше на {VALUE}%.", "icon_members", "weapon_dmg", value=(4, 2), heroes="Team"),
    "team_health": Perk("Square Meals|Сытный обед", "The team has {VALUE}% more health.", "Здоровье всего отряда выше на {VALUE}%.", "buff_health_up", "Hero_Health", value=(6, 3), heroes="Team"),
    "team_revive": Perk("Smelling Salts|Нашатырь", "Fallen heroes get up {VALUE}% sooner.", "Павшие герои встают на {VALUE}% быстрее.", "icon_level_up", "revive_faster", value=(8, 4), heroes="Team"),
    "front_armor": Perk("Hold the Line|Держать строй", "The front line takes {VALUE}% less damage.", "Передний ряд получает на {VALUE}% меньше урона.", "icon_shield", "damage_reduction", value=(4, 2), heroes="Frontline"),
    "back_damage": Perk("Covering Fire|Огневое прикрытие", "The back line deals {VALUE}% more weapon damage.", "Урон оружия заднего ряда выше на {VALUE}%.", "icon_crosshair", "weapon_dmg", value=(8, 4), heroes="Backline"),
    "same_squad": Perk("Old Friends|Старые друзья", "While everyone shares a squad with the first hero, the team deals {VALUE}% more damage.", "Если каждый состоит в одной команде с первым героем, урон отряда выше на {VALUE}%.", "icon_flag", "weapon_dmg", value=(15, 5), heroes="SameSquad"),
    "gold": Perk("Tip Jar|Чаевые", "The team's kills drop {VALUE}% more gold.", "Убитые отрядом зомби дают на {VALUE}% больше золота.", "icon_cash_in", "Enemy_Gold_Drop", value=(6, 3), heroes=ANY_KILLER),
    "discount": Perk("Staff Discount|Скидка для своих", "The team's level-ups cost {VALUE}% less.", "Уровни героев отряда дешевле на {VALUE}%.", "icon_level_down", "Upgrade_Cost", value=(2, 1), heroes="Team"),
    "weaken": Perk("Order in Court|Тишина в зале", "Zombies deal {VALUE}% less damage.", "Зомби наносят на {VALUE}% меньше урона.", "weapfx_Incapacitate", "zombie_dmg_decrease", value=(3, 1.5), heroes="Team"),
    "wither": Perk("Evil Eye|Сглаз", "Zombies arrive with {VALUE}% less health.", "Зомби приходят с запасом здоровья меньше на {VALUE}%.", "weapfx_Cursed", "zombie_health_decrease", value=(2, 1), heroes="Team"),
    "night_shift": Perk("Night Shift|Ночная смена", "While you are away, waves are cleared {VALUE} s sooner.", "Пока вас нет, волны проходят на {VALUE} с быстрее.", "icon_offline", "offline_reduction", value=(0.5, 0.25)),
    "per_gearhead": Perk("Pit Crew|Пит-стоп", "Has {VALUE}% more health for each Gearhead in the team.", "Здоровье выше на {VALUE}% за каждого технаря в отряде.", "Gearheads", "Hero_Health", value=(10, 5), tag="Gearheads", count=0),
    "per_headliner": Perk("Supergroup|Супергруппа", "Deals {VALUE}% more damage for each other Headliner in the team.", "Урон выше на {VALUE}% за каждую другую звезду сцены в отряде.", "Headliners", "weapon_dmg", value=(15, 5), tag="Headliners", count=-1),
    "two_eggheads": Perk("Peer Review|Мозговой штурм", "Deals {VALUE}% more damage, or {VALUE2}% with two Eggheads in the team.", "Урон выше на {VALUE}%, а с двумя умниками в отряде — на {VALUE2}%.", "Eggheads", "weapon_dmg", value=(8, 4), value2=(20, 10), tag="Eggheads", count=2),
    "with_walt": Perk("Regular Customer|Постоянный клиент", "Attacks {VALUE}% faster, or {VALUE2}% beside Big Walt or Mama Roux.", "Скорость атаки выше на {VALUE}%, а рядом с Большим Уолтом или Мамой Ру — на {VALUE2}%.", "Regulars", "weapon_att_speed", value=(4, 2), value2=(8, 4), condition="H_018_Billings||H_002_Shreveport"),
    "raider": Perk("Special Ops|Спецоперация", "Deals {VALUE}% more damage, or {VALUE2}% in a raid.", "Урон выше на {VALUE}%, а в рейде — на {VALUE2}%.", "icon_raid", "weapon_dmg", value=(8, 4), value2=(24, 12), condition="Raid"),

    # Set off by something.
    "streak": Perk("On a Roll|В ударе", "Each kill adds {VALUE}% damage for {TIMER} s, up to {STACK_CAP} times.", "Каждое убийство даёт +{VALUE}% урона на {TIMER} с, до {STACK_CAP} раз.", "buff_damage", "weapon_dmg", value=(4, 2), on="on_own_kill", lasts="timer", timer=6, stacks=5),
    "focus": Perk("Zeroing In|Пристрелка", "Each hit adds {VALUE}% critical chance until a critical hit, up to {STACK_CAP} times.", "Каждое попадание даёт +{VALUE}% к шансу крита до первого крита, до {STACK_CAP} раз.", "buff_crit_chance", "weapon_crit_ch", value=(2, 0.5), on="on_zombie_hit", lasts="until_crit", stacks=4),
    "rally": Perk("Rally Cry|Боевой клич", "When a boss or horde arrives, the team deals {VALUE}% more damage for that wave.", "С приходом босса или орды урон отряда выше на {VALUE}% до конца волны.", "icon_flag", "weapon_dmg", value=(8, 4), on="on_boss_or_horde_wave_start", lasts="during_current_wave", heroes="Team", stacks=1),
    "brace": Perk("Brace Yourself|Упереться", "Takes {VALUE}% less damage during {ABILITY}.", "Пока действует умение «{ABILITY}», получает на {VALUE}% меньше урона.", "icon_shield", "damage_reduction", value=(15, 5), lasts="while_ability_active", stacks=1),
    "untouchable": Perk("Main Event|Главный бой", "Closing in for melee has a {CHANCE}% chance to grant invincibility for {TIMER} s.", "Вступая в ближний бой, с шансом {CHANCE}% становится неуязвимым на {TIMER} с.", "icon_crown", "hero_invincibility", value=100, on="on_own_melee_combat_start", lasts="timer", timer=(2, 0.25), chance=(20, 5), stacks=1),
    "second_wind": Perk("Second Wind|Второе дыхание", "Heals {VALUE}% on dropping to {VALUE2}% health, once in {TIMER} s.", "Когда здоровье падает до {VALUE2}%, лечится на {VALUE}%. Раз в {TIMER} с.", "icon_heart", "Heal", value=(15, 5), value2=30, on="on_own_health_below_value", lasts="once", timer=20, stacks=1),
    "first_aid": Perk("First Aid|Первая помощь", "Heals a teammate by {VALUE}% when they drop to {VALUE2}% health, once in {TIMER} s.", "Лечит соратника на {VALUE}%, когда его здоровье падает до {VALUE2}%. Раз в {TIMER} с.", "buff_health_up", "Heal", value=(10, 4), value2=40, on="on_other_health_below_value", lasts="once", timer=15, heroes="TriggerHero", stacks=1),
    "shields": Perk("Bubble Wrap|Пупырчатая плёнка", "{ABILITY} also restores {VALUE}% of the team's shields.", "Умение «{ABILITY}» также восстанавливает отряду {VALUE}% щитов.", "icon_shield", "shield_restore", value=(8, 4), on="on_own_ability", lasts="once", heroes="Team"),
    "revive": Perk("Rise and Shine|Подъём!", "{ABILITY} has a {CHANCE}% chance to revive each fallen hero.", "Умение «{ABILITY}» с шансом {CHANCE}% поднимает каждого павшего героя.", "icon_level_up", "revive", chance=(20, 10), on="on_own_ability", lasts="once", heroes="AllDead"),
    "inspire": Perk("Your Turn|Ваш выход", "{ABILITY} cuts what is left of the others' recharge by {VALUE}%.", "Умение «{ABILITY}» сокращает остаток зарядки у соратников на {VALUE}%.", "icon_clock", "Ability_Remaining_Time", value=(6, 3), on="on_own_ability", lasts="once", heroes="Others"),
    "reset": Perk("Do It Again|Ещё разок", "When a boss falls, {ABILITY} has a {CHANCE}% chance to recharge at once.", "После победы над боссом умение «{ABILITY}» с шансом {CHANCE}% сразу заряжается.", "icon_refresh", "reset_ability_cooldown", chance=(20, 5), on="on_boss_kill", lasts="once"),
    "rearm": Perk("Locked and Loaded|Во всеоружии", "{ABILITY} has a {CHANCE}% chance to reload the special weapon.", "Умение «{ABILITY}» с шансом {CHANCE}% перезаряжает особое оружие.", "buff_reload_speed", "reset_power_weapon", chance=(20, 10), on="on_own_ability_end", lasts="once"),
    "bonus_shot": Perk("Parting Shot|Вдогонку", "A ranged kill has a {CHANCE}% chance to fire the special weapon and cut its reload by {VALUE}%.", "Убийство издали с шансом {CHANCE}% даёт выстрел из особого оружия и сокращает его перезарядку на {VALUE}%.", "icon_fire", "special_weapon_activate", value=10, chance=(4, 1), on="on_own_ranged_kill", lasts="once", timer=2, stacks=1),
    "last_stand": Perk("Last Stand|Последний рубеж", "As the last hero standing, has a {CHANCE}% chance to use {ABILITY} for free.", "Оставшись в одиночестве, с шансом {CHANCE}% бесплатно применяет умение «{ABILITY}».", "icon_warning", "Ability", chance=(20, 10), on="on_last_hero_standing", lasts="once"),
    "bodyguard": Perk("Pick on Me|Тронь лучше меня", "Has a {CHANCE}% chance to draw off a zombie that hits any hero.", "С шансом {CHANCE}% переманивает зомби, ударившего любого героя.", "Taunt", "taunt_single", chance=(15, 5), on="on_hero_attacked", lasts="once"),
    "heckle": Perk("Heckler|Задира", "Each kill has a {CHANCE}% chance to taunt a random zombie.", "Каждое убийство с шансом {CHANCE}% провоцирует случайного зомби.", "Taunt", "taunt_random_zombie", chance=(20, 10), on="on_own_kill", lasts="once"),
    "jingle": Perk("Catchy Jingle|Прилипчивый мотив", "When a boss or horde arrives, has a {CHANCE}% chance to taunt every zombie.", "С приходом босса или орды с шансом {CHANCE}% провоцирует всех зомби.", "icon_music", "taunt_all", chance=(20, 10), on="on_boss_or_horde_wave_start", lasts="once"),
    "daze": Perk("Ringing Ears|Звон в ушах", "{ABILITY} has a {CHANCE}% chance to confuse each zombie for {VALUE2} s.", "Умение «{ABILITY}» с шансом {CHANCE}% путает каждого зомби на {VALUE2} с.", "weapfx_Confuse", "zombie_debuff", debuff="Confused", chance=(15, 5), value2=3, on="on_own_ability", lasts="once"),

    # Luck, which is decided as each wave starts.
    "luck": Perk("Good Omens|Добрые приметы", "Half of all waves are lucky. Lucky waves become {VALUE}% more likely.", "Половина волн — счастливые. Их шанс выше на {VALUE}%.", "icon_wheel", "tucson_luck", value=(8, 4), heroes="Team"),
    "fortune": Perk("Wheel of Fortune|Колесо фортуны", "Zombies drop {VALUE}% more gold in a lucky wave, and {VALUE2}% less in any other.", "В счастливую волну золота больше на {VALUE}%, в остальные — меньше на {VALUE2}%.", "icon_cash_in", "Enemy_Gold_Drop", value=(30, 10), value2=-10, on="on_wave_start_tucson", lasts="during_current_wave", heroes="GLOBAL"),
    "gamble": Perk("Tempting Fate|Игра с судьбой", "A lucky wave heals the team by {VALUE}%. Any other drains ready abilities, unless a {CHANCE}% chance wards it off.", "Счастливая волна лечит отряд на {VALUE}%. Любая другая разряжает готовые умения, если не спасёт шанс {CHANCE}%.", "weapfx_Cursed", "Heal", second="tucson_exhaust_all", value=(20, 5), chance=(90, 1), on="on_wave_start_tucson", lasts="once", heroes="Team"),
}
