from hero import Hero, ability, tuning
from perk import Perk

HERO = Hero(
    "H_102_Roanoke", "3Epic", "DPS", "Male|Army|Sidekick",
    name=("Turncoat Ted", "Тед Перебежчик"),
    calling=("Defector", "Перешёл на сторону живых"),
    bio=("He found a brain, tried it on, and enlisted the same afternoon. The spares he throws back.",
         "Он нашёл мозг, примерил и в тот же день записался в армию. Запасные он бросает обратно."),
    remarks=[
        ("Don't shoot, I'm with you!", "Не стреляйте, я свой!"),
        ("Food for thought.", "Пища для ума."),
        ("Sorry, Kevin.", "Прости, Кевин."),
    ],
    weapons=("W_M_CLB_C_01", "W_R_HDG_C_01", "W_S_RIF_C_02"),
    favorites=("Handgun", "Assault"),
    backdrop="#9a5ad0",
    tree=[
        ability("Brainstorm|Мозговой штурм", "Lobs five bombs at different zombies. Each deals {VALUE}% of his gun's damage, or {VALUE2}% beside Private Spud or Corporal Melon.", "Бросает пять бомб в разных зомби. Каждая наносит {VALUE}% урона его оружия, а рядом с рядовым Клубнем или капралом Арбузом — {VALUE2}%.", "icon_zombie", 35, value=(450, 100), value2=(600, 140), condition="H_040_Bensonhurst||H_114_Kinshasa"),
        "damage",
        tuning(1, "Second Thoughts|Задним умом", "{ABILITY} has a {VALUE}% chance to throw ten bombs.", "Умение «{ABILITY}» с шансом {VALUE}% бросает десять бомб.", "icon_refresh", value=(15, 5)),
        "power",
        tuning(2, "Mind-Blowing|Взрыв мозга", "Each bomb has a {VALUE}% chance to stun those it hits for {VALUE2} s.", "Каждая бомба с шансом {VALUE}% оглушает задетых на {VALUE2} с.", "weapfx_Stun", value=(15, 5), value2=2),
        "ignored",
        Perk("Traitor!|Предатель!", "When a zombie goes for him, he attacks {VALUE}% faster for {TIMER} s.", "Когда на него идёт зомби, он в течение {TIMER} с атакует на {VALUE}% быстрее.", "buff_attack_speed", "weapon_att_speed", value=(8, 3), on="on_hero_targetted", lasts="timer", timer=4, stacks=1),
        "horde", "cooldown", "second_wind", "vs_stunned",
    ])
