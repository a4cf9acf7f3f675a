"""Each hero's ability, the talents that tune it, and the shared talents around them."""

from perk import Perk
from talents import TALENTS

ABILITY_NODE = 6
# The other nodes in the order of a hero's list below: outward from the ability, with the hero level each asks for.
NODE_LEVELS = {5: 0, 7: 0, 3: 5, 4: 5, 8: 10, 9: 10, 1: 20, 2: 20, 10: 30, 11: 30}


def ability(title, english, russian, icon, cooldown, **settings):
    """The timer of this node is the cooldown. What its other amounts mean is up to the ability's class."""
    return Perk(title, english + " Recharges in {TIMER} s.", russian + " Зарядка: {TIMER} с.", icon,
                "hero_active_power", timer=cooldown, levels=10, **settings)


def tuning(number, title, english, russian, icon, **settings):
    return Perk(title, english, russian, icon, "ability_enhancement" + ("" if number == 1 else str(number)), **settings)


HEROES = {
    "H_018_Billings": [
        ability("Tow Zone|Зона эвакуации", "Draws every zombie for {VALUE} s and slams back those who come close.", "Приманивает всех зомби на {VALUE} с и отбрасывает ударом тех, кто подошёл.", "Taunt", 40, value=(5, 0.5)),
        "health", "melee", "armor",
        tuning(1, "Air Horn|Клаксон", "{ABILITY} has a {CHANCE}% chance to stun each zombie for {VALUE2} s.", "Навык {ABILITY} с шансом {CHANCE}% оглушает каждого зомби на {VALUE2} с.", "weapfx_Stun", chance=(20, 10), value2=(2, 0.25)),
        "magnet", "knockback", "brace", "second_wind", "per_gearhead", "vs_stunned"],
    "H_014_Houston": [
        ability("Order Up!|Заказ готов!", "Serves a grenade that deals {VALUE}% of her gun's damage to all around.", "Подаёт гранату: {VALUE}% урона её ружья всем вокруг.", "icon_fire", 30, value=(500, 100)),
        "damage", "reload", "power",
        tuning(1, "Extra Syrup|Побольше сиропа", "{ABILITY} slows zombies for {VALUE} s.", "Навык {ABILITY} замедляет зомби на {VALUE} с.", "weapfx_Slow", value=(2, 0.5)),
        "gold", "with_walt", "double", "horde", "streak", "night_shift"],
    "H_001_Spokane": [
        ability("Warning Shot|Предупредительный", "Fires his power weapon at the nearest zombie, loaded or not.", "Стреляет из особого оружия в ближайшего зомби, не дожидаясь перезарядки.", "icon_target", (24, -1)),
        "special", "damage", "crit", "cooldown", "piercing", "boss", "rearm", "back_damage", "bonus_shot", "horde"],
    "H_002_Shreveport": [
        ability("Dinner Bell|Кушать подано", "Calls every zombie to her for {VALUE} s and swats them away, {VALUE2}% harder with a heavy weapon.", "Созывает всех зомби на {VALUE} с и отшвыривает их. С тяжёлым оружием — на {VALUE2}% сильнее.", "icon_bell", 40, value=(6, 0.5), value2=(50, 25)),
        "health",
        tuning(1, "Extra Cayenne|Побольше перца", "The blow of {ABILITY} deals {VALUE}% more damage.", "Удар навыка {ABILITY} наносит на {VALUE}% больше урона.", "icon_fire", value=(100, 50)),
        "armor", "melee", "team_health", "bodyguard", "brace", "shields", "second_wind", "last_stand"],
    "H_003_Topeka": [
        ability("Eye of the Storm|Око бури", "Deals 2000% more damage for {VALUE} s. With a rifle, snipes the strongest zombie with +{VALUE2}% critical chance.", "Урон выше на 2000% на {VALUE} с. Из винтовки бьёт сильнейшего зомби с +{VALUE2}% к шансу крита.", "icon_crosshair", 45, value=(1.5, 0.25), value2=(10, 5)),
        "damage", "crit", "boss",
        Perk("Strikes Twice|Молния бьёт дважды", "{ABILITY} fires a second shot, with a {VALUE}% chance of a third.", "Навык {ABILITY} даёт второй выстрел и с шансом {VALUE}% — третий.", "weapfx_Zap", "aim_improvement", value=(20, 10)),
        "focus", "boss_crit", "two_eggheads", "dodge", "reset", "streak"],
    "H_017_Charlotte": [
        ability("All Better|До свадьбы заживёт", "Heals every standing hero to full health.", "Полностью лечит всех героев в строю.", "icon_heart", (60, -2)),
        "team_health", "cooldown", "first_aid", "damage", "team_revive", "ignored", "shields", "front_armor", "revive", "team_damage"],
    "H_093_Arlington": [
        ability("Laser Grid|Лазерная сеть", "For {CHANCE} s, every zombie takes {VALUE}% of her gun's damage each second.", "В течение {CHANCE} с все зомби ежесекундно получают {VALUE}% урона её оружия.", "weapfx_Zap", 50, value=(200, 50), chance=5),
        "power", "team_damage",
        tuning(1, "Supply Drop|Сброс припасов", "{ABILITY} has a {VALUE}% chance to reload everyone's guns.", "Навык {ABILITY} с шансом {VALUE}% перезаряжает оружие всему отряду.", "buff_reload_speed", value=(20, 10)),
        tuning(2, "Signal Jam|Глушилка", "{ABILITY} has a {CHANCE}% chance to confuse the zombies.", "Навык {ABILITY} с шансом {CHANCE}% путает зомби.", "weapfx_Confuse", chance=(20, 5)),
        "raider", "rally",
        tuning(3, "Spare Cells|Запасные батареи", "{ABILITY} has a {CHANCE}% chance to last twice as long.", "Навык {ABILITY} с шансом {CHANCE}% действует вдвое дольше.", "icon_battery", chance=(10, 5)),
        "inspire", "back_damage", "same_squad"],
    "H_004_Baltimore": [
        ability("Land Ho!|Вижу цель!", "The team gains {VALUE}% critical chance for {VALUE2} s.", "Отряд получает +{VALUE}% к шансу крита на {VALUE2} с.", "buff_crit_chance", 45, value=(25, 5), value2=8),
        "damage", "duration",
        tuning(1, "All Hands|Свистать всех", "{ABILITY} has a {VALUE}% chance to reload everyone's guns.", "Навык {ABILITY} с шансом {VALUE}% перезаряжает оружие всему отряду.", "buff_reload_speed", value=(20, 10)),
        tuning(2, "Cracked Shells|Треснувший панцирь", "{ABILITY} has a {CHANCE}% chance to make every zombie vulnerable.", "Навык {ABILITY} с шансом {CHANCE}% делает всех зомби уязвимыми.", "weapfx_Vulnerable", chance=(20, 5)),
        "gold", "crit", "team_health", "night_shift", "rally", "vs_debuffed"],
    "H_005_Barry": [
        ability("Open Challenge|Открытый вызов", "Taunts every zombie for {VALUE} s and slows them by {VALUE2}%.", "Провоцирует всех зомби на {VALUE} с и замедляет их на {VALUE2}%.", "Taunt", 40, value=(6, 0.5), value2=(-20, -3)),
        "health", "melee", "shove", "duration", "armor", "heckle", "brace", "per_headliner", "untouchable", "second_wind"],
    "H_006_Catalina": [
        ability("You Are Sleepy|Спать, спать", "Puts the zombies to sleep for {VALUE} s.", "Усыпляет зомби на {VALUE} с.", "weapfx_Sleep", 50, value=(4, 0.5)),
        "wither", "cooldown",
        tuning(1, "Nightmare|Кошмар", "{ABILITY} has a {CHANCE}% chance to take at least half the health of up to {VALUE} zombies.", "Навык {ABILITY} с шансом {CHANCE}% отнимает не меньше половины здоровья у нескольких зомби (до {VALUE}).", "icon_skull", chance=(20, 5), value=3),
        Perk("Look Into My Eyes|Смотри в глаза", "A zombie that hits her has a {VALUE}% chance to be stunned.", "Зомби, ударивший её, с шансом {VALUE}% оглушён.", "weapfx_Stun", "yuma_banish", value=(15, 5)),
        "luck", "fortune", "vs_debuffed", "ignored", "gamble", "per_headliner"],
    "H_007_Cheyenne": [
        ability("Fire in the Hole|Ложись!", "Lobs dynamite that deals {VALUE}% of her gun's damage to all around.", "Бросает динамит: {VALUE}% урона её ружья всем вокруг.", "icon_fire", 35, value=(700, 150)),
        "damage", "power", "horde",
        tuning(1, "Shock Wave|Ударная волна", "{ABILITY} has a {VALUE}% chance to stun for {VALUE2} s.", "Навык {ABILITY} с шансом {VALUE}% оглушает на {VALUE2} с.", "weapfx_Stun", value=(20, 10), value2=3),
        "stun_time", "special", "vs_stunned", "per_gearhead", "streak", "reset"],
    "H_008_Cleveland": [
        ability("Power Chord|Мощный аккорд", "Blasts every zombie {VALUE} steps back.", "Отбрасывает всех зомби назад. Шагов: {VALUE}.", "icon_sound", 30, value=(20, 3)),
        "health", "knockback", "melee", "daze", "shove", "cooldown", "heckle", "dodge", "per_headliner", "last_stand"],
    "H_009_Detroit": [
        ability("Drop the Bass|Врубай басы", "The zombies stop to headbang for {VALUE} s.", "Зомби замирают и трясут головами {VALUE} с.", "weapfx_Headbang", 45, value=(4, 0.5)),
        "team_damage", "duration", "speed",
        tuning(1, "Blown Speakers|Порванные динамики", "{ABILITY} has a {CHANCE}% chance to leave them slightly vulnerable too.", "Навык {ABILITY} с шансом {CHANCE}% также делает их слегка уязвимыми.", "weapfx_Vulnerable", chance=(20, 10)),
        "inspire", "vs_debuffed", "per_gearhead", "discount", "per_headliner", "same_squad"],
    "H_010_Bangor": [
        ability("Special Delivery|Срочная доставка", "A drone dives in for {VALUE}% of his gun's damage to all around.", "Дрон пикирует и наносит {VALUE}% урона его оружия всем вокруг.", "icon_gift", 30, value=(800, 200)),
        "speed", "power", "magazine",
        tuning(1, "Priority Mail|Лично в руки", "{ABILITY} seeks out bosses and deals them {VALUE2}% more damage.", "Навык {ABILITY} ищет боссов и наносит им на {VALUE2}% больше урона.", "icon_skull", value=(2400, 1000), value2=(25, 10)),
        "double", "ignored", "two_eggheads", "cooldown", "focus", "boss"],
    "H_011_Edison": [
        ability("Pop Quiz|Контрольная", "Zaps the weakest zombie and all in line with it for {VALUE} s.", "Бьёт током слабейшего зомби и всех на линии на {VALUE} с.", "weapfx_Zap", 30, value=(4, 0.5)),
        "damage", "zapping",
        tuning(1, "Series Circuit|Последовательная цепь", "{ABILITY} has a {CHANCE}% chance of {VALUE} more zaps.", "Навык {ABILITY} с шансом {CHANCE}% даёт ещё {VALUE} разряда.", "icon_refresh", chance=(20, 10), value=2),
        "vs_debuffed", "duration",
        tuning(2, "Parallel Circuit|Параллельная цепь", "{ABILITY} has a {CHANCE}% chance to fork each zap into three.", "Навык {ABILITY} с шансом {CHANCE}% делит каждый разряд на три.", "weapfx_Zap", chance=(20, 10)),
        "two_eggheads", "crit", "streak", "last_stand"],
    "H_012_ElPaso": [
        ability("Double Shot|Двойной эспрессо", "The team attacks {VALUE}% faster for {VALUE2} s.", "Отряд атакует на {VALUE}% быстрее в течение {VALUE2} с.", "buff_attack_speed", 40, value=(50, 10), value2=7),
        "speed", "duration", "gold", "reload", "discount", "dodge", "night_shift", "team_revive", "inspire", "team_damage"],
    "H_013_Fargo": [
        ability("Clean Round|Чистый рубеж", "Empties a magazine at top speed, each shot at {VALUE}% damage.", "Мгновенно расстреливает магазин. Урон выстрела: {VALUE}%.", "icon_target", 35, value=(200, 30)),
        "damage", "freezing", "magazine",
        tuning(1, "In the Zone|Поймала ритм", "Each shot of {ABILITY} adds {VALUE}% damage to the next.", "Каждый выстрел навыка {ABILITY} добавляет следующим {VALUE}% урона.", "buff_damage", value=(6, 3)),
        "freeze_time",
        tuning(2, "Steady Pulse|Ровный пульс", "Each shot of {ABILITY} adds {VALUE}% critical chance to the next.", "Каждый выстрел навыка {ABILITY} добавляет следующим {VALUE}% шанса крита.", "buff_crit_chance", value=(2, 1)),
        "crit", "piercing", "boss_crit", "vs_debuffed"],
    "H_015_Florence": [
        ability("Move It!|Шевелись!", "The team deals {VALUE}% more damage for {CHANCE} s.", "Урон отряда выше на {VALUE}% в течение {CHANCE} с.", "buff_damage", 45, value=(60, 15), chance=8),
        "team_damage", "damage",
        tuning(1, "Halt!|Стоять!", "{ABILITY} has a {CHANCE}% chance to slow every zombie for {TIMER} s.", "Навык {ABILITY} с шансом {CHANCE}% замедляет всех зомби на {TIMER} с.", "weapfx_Slow", chance=(20, 10), timer=4),
        tuning(2, "Double Time|Бегом марш", "{ABILITY} has a {CHANCE}% chance to add {VALUE}% attack speed for {TIMER} s.", "Навык {ABILITY} с шансом {CHANCE}% даёт +{VALUE}% к скорости атаки на {TIMER} с.", "buff_attack_speed", chance=50, value=(20, 5), timer=8),
        "front_armor", "back_damage", "rally", "magazine", "raider", "same_squad"],
    "H_016_Harvard": [
        ability("Contempt of Court|Неуважение к суду", "Stuns every zombie for {CHANCE} s, while the team deals {VALUE}% more damage and Civil Servants another {VALUE2}%.", "Оглушает всех зомби на {CHANCE} с. Урон отряда выше на {VALUE}%, а у госслужащих — ещё на {VALUE2}%.", "icon_hammer", 50, value=(30, 10), value2=(20, 5), chance=4),
        "health", "weaken", "stun_time", "armor", "vs_stunned", "bodyguard", "magnet", "cooldown", "front_armor", "second_wind"],
    "H_020_Flushing": [
        ability("Road Rage|Дорожная ярость", "For {VALUE} s, empties his power weapon into the strongest zombie, with {VALUE2}% more rounds and 50% more damage.", "В течение {VALUE} с разряжает особое оружие в сильнейшего зомби: зарядов больше на {VALUE2}%, урон выше на 50%.", "icon_fire", 40, value=(7, 0.5), value2=(50, 10), weapons="Special"),
        "special", "damage", "speed", "boss", "cooldown", "per_gearhead", "crit", "bonus_shot", "streak", "last_stand"],
    "H_021_Folsom": [
        ability("Stop Right There|Стоп, переход!", "Holds up the zombies for {VALUE} s.", "Останавливает зомби на {VALUE} с.", "weapfx_Holdup", 45, value=(4, 0.5)),
        "team_health", "duration", "sticky", "cooldown", "front_armor", "vs_debuffed", "first_aid", "ignored", "inspire", "team_damage"],
    "H_022_Frederick": [
        ability("Mirror Ball|Диско-шар", "For {CHANCE} s, lasers leap from zombie to zombie for {VALUE}% of her gun's damage, or {VALUE2}% beside DJ Piston or Riff.", "В течение {CHANCE} с лазеры бьют зомби по очереди: {VALUE}% урона её оружия, а рядом с Диджеем Пистон или Риффом — {VALUE2}%.", "icon_music", 45, value=(400, 80), value2=(600, 120), chance=5, condition="H_009_Detroit||H_008_Cleveland"),
        "damage",
        tuning(1, "Dazzle|Ослепительный блеск", "Each hit of {ABILITY} has a {CHANCE}% chance to blind.", "Каждое попадание навыка {ABILITY} с шансом {CHANCE}% ослепляет.", "weapfx_Blind", chance=(20, 10)),
        "power", "dodge", "duration", "per_headliner", "crit", "vs_debuffed", "reset", "streak"],
    "H_023_Geneva": [
        ability("Off My Lawn|Прочь с газона", "Mows down the road, with dozens of cuts for {VALUE}% of his power weapon's damage each, or {VALUE2}% beside Scoops or Birdie.", "Проезжает на косилке, нанося десятки ударов по {VALUE}% урона особого оружия, а рядом с Пломбиром или Бёрди — по {VALUE2}%.", "icon_supply_run", 45, value=(16, 4), value2=(24, 6), condition="H_019_Franklin||H_026_Greenwich"),
        "health", "special", "power",
        tuning(1, "Close Crop|Под корень", "Each cut of {ABILITY} has a {CHANCE}% chance to leave the zombie slightly vulnerable.", "Каждый удар навыка {ABILITY} с шансом {CHANCE}% делает зомби слегка уязвимым.", "weapfx_Vulnerable", chance=(2, 1)),
        "armor", "shove", "horde", "magnet", "vs_debuffed", "second_wind"],
    "H_024_Fremont": [
        ability("Trick Shots|Беглый огонь", "For {VALUE2} s, fires five shots a second without reloading, each at {VALUE}% damage, or {CHANCE}% beside Ranger Gus or Vera Blades.", "В течение {VALUE2} с делает пять выстрелов в секунду без перезарядки. Урон: {VALUE}%, а рядом с Рейнджером Гасом или Верой Клинок — {CHANCE}%.", "buff_attack_speed", 40, value=(150, 20), value2=5, chance=(200, 30), condition="H_001_Spokane||H_029_Henderson"),
        "damage", "crit",
        tuning(1, "Winged 'Em|По рукам", "{ABILITY} has a {CHANCE}% chance to weaken every zombie's blows a little.", "Навык {ABILITY} с шансом {CHANCE}% немного ослабляет удары всех зомби.", "weapfx_Incapacitate", chance=(20, 10)),
        "duration", "piercing", "per_headliner", "focus", "dodge", "boss_crit", "streak"],
    "H_025_GreenBay": [
        ability("Stampede|Му-у-у!", "Charges down the road, knocking zombies back and leaving them vulnerable. Deals {VALUE}% of his melee damage, or {VALUE2}% beside Trixie Six or El Alce.", "Несётся по дороге, отбрасывая зомби и делая их уязвимыми. Наносит {VALUE}% урона в ближнем бою, а рядом с Трикси Шесть или Эль Альсе — {VALUE2}%.", "weapfx_Knockback", 40, value=(300, 75), value2=(450, 110), condition="H_024_Fremont||H_005_Barry"),
        "health", "melee",
        tuning(1, "Go, Team!|Вперёд, команда!", "During {ABILITY}, the team's hits have a {CHANCE}% chance to stun.", "Пока действует навык {ABILITY}, попадания отряда с шансом {CHANCE}% оглушают.", "weapfx_Stun", chance=(12, 4), effect="Stun"),
        "knockback", "armor", "duration", "heckle", "rally", "per_headliner", "second_wind"],
    "H_026_Greenwich": [
        ability("Fore!|Мяч!", "Drives three balls at the strongest zombie. Each hits all on its way for {VALUE}% of her melee damage, or {VALUE2}% beside Lawn Don or Judge Amos.", "Посылает три мяча в сильнейшего зомби. Каждый бьёт всех на пути: {VALUE}% урона в ближнем бою, а рядом с Доном Газоном или Судьёй Амосом — {VALUE2}%.", "icon_flag", 30, value=(250, 60), value2=(375, 90), condition="H_023_Geneva||H_016_Harvard"),
        "melee", "damage", "power",
        tuning(1, "Dimpled|Вмятина", "The balls of {ABILITY} may leave zombies slightly vulnerable: a {CHANCE}% chance for every moment they are near.", "Мячи навыка {ABILITY} делают зомби слегка уязвимыми: шанс {CHANCE}% за каждый миг, что они рядом.", "weapfx_Vulnerable", chance=(4, 2)),
        "gold", "boss", "cooldown", "crit", "vs_debuffed", "reset"],
    "H_027_Atlanta": [
        ability("Murder of Crows|Вороний пир", "Crows strike every zombie for his melee damage, with a {VALUE}% chance to make them bleed.", "Вороны наносят всем зомби его урон в ближнем бою и с шансом {VALUE}% вызывают кровотечение.", "weapfx_Bleed", 20, value=(55, 5)),
        tuning(1, "Last Straw|Последняя соломинка", "{ABILITY} deals {VALUE}% more damage, but costs {VALUE2}% of the health he has left.", "Навык {ABILITY} наносит на {VALUE}% больше урона, но отнимает {VALUE2}% оставшегося здоровья.", "icon_skull", value=(300, 100), value2=15),
        "health", "melee", "power", "second_wind", "wither", "armor", "horde", "cooldown", "last_stand"],
    "H_028_Hanford": [
        ability("Fumigate|Дезинсекция", "His fumes confuse every zombie for {VALUE} s.", "Его дым путает всех зомби на {VALUE} с.", "weapfx_Confuse", 45, value=(4, 0.5)),
        "wither", "duration",
        tuning(1, "Industrial Strength|Ядрёный состав", "{ABILITY} has a {VALUE}% chance to make them bleed too.", "Навык {ABILITY} с шансом {VALUE}% также вызывает кровотечение.", "weapfx_Bleed", value=(20, 10)),
        "weaken",
        tuning(2, "Spare Canister|Запасной баллон", "When {ABILITY} ends, he has a {VALUE}% chance to reload his power weapon.", "После навыка {ABILITY} с шансом {VALUE}% перезаряжает особое оружие.", "buff_reload_speed", value=(20, 10)),
        "vs_debuffed", "two_eggheads", "ignored", "cooldown", "team_damage"],
    "H_029_Henderson": [
        ability("Grand Finale|Смертельный номер", "Throws eight knives. Each cuts all on its way for {VALUE}% of her gun's damage and leaves them bleeding. Lasts {VALUE2} s.", "Бросает восемь ножей. Каждый наносит всем на пути {VALUE}% урона её оружия и вызывает кровотечение. Действует {VALUE2} с.", "icon_sword", 40, value=(150, 35), value2=8),
        "team_damage",
        tuning(1, "Audience Participation|Помощь зала", "During {ABILITY}, the team's hits have a {CHANCE}% chance to cause bleeding.", "Пока действует навык {ABILITY}, попадания отряда с шансом {CHANCE}% вызывают кровотечение.", "weapfx_Bleed", chance=(20, 5), effect="Bleed"),
        "power", "crit", "duration", "vs_debuffed", "per_headliner", "back_damage", "inspire", "same_squad"],
    "H_030_Hidalgo": [
        ability("Human Cannonball|Живое ядро", "Flies into the strongest zombie and hits all around for {VALUE}% of her gun's damage, or {VALUE2}% beside Dyna Mae or Granny Nitro.", "Влетает в сильнейшего зомби и наносит всем вокруг {VALUE}% урона её ружья, а рядом с Диной Мэй или Бабулей Нитро — {VALUE2}%.", "icon_target", 35, value=(700, 150), value2=(1050, 225), condition="H_007_Cheyenne||H_032_Indianapolis"),
        "health", "power",
        tuning(1, "All Eyes on Me|Все взгляды на меня", "During {ABILITY}, the team's hits have a {CHANCE}% chance to slow. Afterwards, with the same chance, every zombie turns on her.", "Пока действует навык {ABILITY}, попадания отряда с шансом {CHANCE}% замедляют. Затем с тем же шансом все зомби идут на неё.", "Taunt", chance=(20, 10), effect="Slow"),
        "armor",
        tuning(2, "Hard Landing|Жёсткая посадка", "{ABILITY} has a {CHANCE}% chance to leave those it hits slightly vulnerable.", "Навык {ABILITY} с шансом {CHANCE}% делает задетых зомби слегка уязвимыми.", "weapfx_Vulnerable", chance=(40, 7)),
        "vs_debuffed", "cooldown", "per_headliner", "brace", "second_wind"],
    "H_031_Indiana": [
        ability("Wake-Up Call|Подъём!", "An alarm clock lures every zombie for {VALUE2} s, then bursts. Reloads his power weapon; if that is an SMG, his SMGs deal {VALUE}% more damage meanwhile.", "Будильник манит всех зомби {VALUE2} с и взрывается. Особое оружие перезаряжается, а если это ПП, урон его ПП на это время выше на {VALUE}%.", "icon_bell", 40, value=(100, 25), value2=5, weapons="SMG"),
        "damage", "special", "speed", "duration", "magazine", "cooldown", "two_eggheads", "per_gearhead", "rearm", "streak"],
    "H_032_Indianapolis": [
        ability("Sunday Drive|Воскресная прогулка", "Drives three laps of the road. Each knocks the zombies back for {VALUE}% of her gun's damage.", "Делает три круга по дороге. Каждый отбрасывает зомби и наносит {VALUE}% урона её ружья.", "icon_flag", 45, value=(300, 75), value2=4.5),
        "health", "power",
        tuning(1, "Whiplash|Прокачу с ветерком", "{ABILITY} has a {CHANCE}% chance to stun each zombie it hits, and so do the team's hits meanwhile.", "Навык {ABILITY} с шансом {CHANCE}% оглушает каждого сбитого зомби, как и попадания отряда в это время.", "weapfx_Stun", chance=(12, 4), effect="Stun"),
        "armor", "knockback", "vs_stunned", "per_gearhead", "cooldown", "front_armor", "second_wind"],
    "H_033_Yuma": [
        ability("Counting Sheep|Считаем овец", "Puts the zombies to sleep for {VALUE} s.", "Усыпляет зомби на {VALUE} с.", "weapfx_Sleep", 45, value=(3.5, 0.5)),
        "team_health",
        Perk("Monday Morning|Утро понедельника", "When {ABILITY} ends, each zombie has a {VALUE}% chance to be slowed for 3 s.", "После навыка {ABILITY} каждый зомби с шансом {VALUE}% замедлен на 3 с.", "weapfx_Slow", "yuma_slow", value=(30, 8)),
        "duration", "ignored", "vs_debuffed", "night_shift", "cooldown", "team_revive", "first_aid", "team_damage"],
    "H_034_Bermuda": [
        ability("Family Reunion|Родня из бездны", "Four krakens surface for {CHANCE} s. Each of their blows hits every zombie for {VALUE}% of her gun's damage.", "Четыре кракена всплывают на {CHANCE} с. Каждый их удар наносит всем зомби {VALUE}% урона её оружия.", "icon_sound", 50, value=(80, 20), chance=5),
        "damage",
        tuning(1, "Well Fed|Откормленные", "Each blow of {ABILITY} deals another {VALUE}% of her gun's damage.", "Каждый удар навыка {ABILITY} наносит ещё {VALUE}% урона её оружия.", "buff_damage", value=(15, 5)),
        "power",
        tuning(2, "Ink Cloud|Чернильное облако", "{ABILITY} has a {CHANCE}% chance to confuse the zombies.", "Навык {ABILITY} с шансом {CHANCE}% путает зомби.", "weapfx_Confuse", chance=(20, 5)),
        "duration", "horde", "two_eggheads", "crit", "vs_debuffed", "reset"],
    "H_019_Franklin": [
        ability("Rocky Road|Пломбир на колёсах", "His truck sweeps the lane, knocking zombies back for {VALUE}% of his gun's damage.", "Его фургон проносится по дороге, отбрасывая зомби и нанося {VALUE}% урона его оружия.", "icon_supply_run", 45, value=(800, 200)),
        "health", "power", "freezing", "knockback", "armor", "jingle", "freeze_time", "shields", "per_gearhead", "sticky"],
    "H_035_Princeton": [
        ability("Checkmate|Шах и мат", "The team deals 100% more damage for {VALUE} s.", "Урон отряда выше на 100% в течение {VALUE} с.", "icon_crown", 45, value=(6, 0.6)),
        "duration", "team_damage",
        tuning(1, "Knight's Fork|Вилка", "{ABILITY} has a {VALUE}% chance to confuse every zombie, or {VALUE2}% with a Sidekick in the team.", "Навык {ABILITY} с шансом {VALUE}% путает всех зомби, а с Напарником в отряде — с шансом {VALUE2}%.", "weapfx_Confuse", value=(15, 4), value2=(30, 8)),
        "two_eggheads", "cooldown", "ignored", "vs_debuffed", "back_damage", "inspire", "same_squad"],
    "H_036_Cody": [
        ability("Over Here!|А я тут!", "Draws every zombie for {VALUE} s, and fights on meanwhile.", "Приманивает всех зомби на {VALUE} с, не прекращая сражаться.", "icon_target", 30, value=(7, 0.5)),
        "health", "dodge", "brace", "shove", "duration", "heckle", "armor", "per_headliner", "untouchable", "second_wind"],
    "H_037_Phoenix": [
        ability("Moths to a Flame|Мотыльки на огонь", "Dances for {VALUE} s, drawing every zombie away from the others.", "Танцует {VALUE} с, отвлекая всех зомби на себя.", "icon_fire", 30, value=(5, 0.5)),
        "brace", "shields", "dodge", "daze", "team_damage", "health", "inspire", "second_wind", "revive", "team_revive"],
    "H_038_Kensington": [
        ability("Not on the List|Вас нет в списке", "For {VALUE} s, calls every zombie to his door and throws out all who come near.", "На {VALUE} с созывает всех зомби к себе и вышвыривает каждого, кто подойдёт.", "icon_bell", 45, value=(6, 0.5)),
        "health", "knockback", "duration", "armor", "bodyguard", "gold", "front_armor", "cooldown", "team_health", "last_stand"],
    "H_039_Laguna": [
        ability("Rip Current|Отбойная волна", "Whistles every zombie over for {VALUE} s and washes them back, {VALUE2}% harder with a heavy weapon.", "Созывает всех зомби на {VALUE} с и смывает их волной. С тяжёлым оружием — на {VALUE2}% сильнее.", "weapfx_Knockback", 30, value=(3, 0.25), value2=(200, 60)),
        "melee", "power", "damage", "knockback", "brace", "horde", "first_aid", "cooldown", "streak", "reset"],
}


def build():
    """The rows of the skill tree table, and their texts."""
    rows, texts = [], []
    for hero, talents in HEROES.items():
        nodes = dict(zip([ABILITY_NODE, *NODE_LEVELS], talents, strict=True))
        for number, talent in sorted(nodes.items()):
            perk = TALENTS[talent] if isinstance(talent, str) else talent
            rows.append({"hero_id": hero, "hero_min_level": NODE_LEVELS.get(number, 0), "max_level": 9} | perk.row)
            texts += [(f"SkillT_{hero}{number}", *perk.title), (f"S_{hero}{number}", *perk.description)]
    return rows, texts
