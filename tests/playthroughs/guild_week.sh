#!/bin/bash
# Four games live in one guild for a week, at random and at the same time, while the server is killed now and then.
# For the long run, give it more visits, outings to a visit, and another seed:
#
#     VISITS=56 OUTINGS=6 SEED=2 tests/playthroughs/guild_week.sh build/release/playthrough build/release/gravewild-server
source "$(dirname "$0")/common/several_games.sh"
visits=${VISITS:-8} outings=${OUTINGS:-4} seed=${SEED:-1}
RANDOM=$seed
names=(ann bob cat dan)
audit() { python3 common/audit_server.py "$folder/server.db" "$@"; }

# One after the other, so that the server knows them in this order.
for i in "${!names[@]}"; do
    game_options[${names[i]}]="--fps 15 --seed $((seed * 10 + i))"
    play ${names[i]} <<<"include common/unguided.play"
    begin ${names[i]} <<END
finish Miss_PvE_13_StLouis
settle
give Item_001_Token 5000
give Item_004_Sugarlof 20000
END
done
await_games "${names[@]}"
play ann <<END
tap TabBar/Tabs/Guild
await Ways/Create
wait 0.5s
tap Ways/Create
wait 0.5s
tap Type/Public
tap Buttons/Create
await Actions/Edit
wait 1s
include common/start_raid.play
END

for ((visit = 1; visit <= visits; ++visit)); do
    for name in "${names[@]}"; do begin $name <<<"mingle \"My Guild\" $outings"; done
    if ((visit % 3 == 0)); then
        sleep 0.$((RANDOM % 10))
        kill_server
        start_server
    fi
    await_games "${names[@]}"
    audit rules
    # Short and long absences in turn, which add up to the week. After any of them a leaver may join a raid again.
    pass_minutes $((visit % 2 ? 150 : 2 * 7 * 24 * 60 / visits - 150))
    ((visit % 4)) || play ${names[RANDOM % 4]} <<<$'away 0s\nsettle'
done

# Gold nuggets come from the raids' letters alone, so each wallet shows whether those were paid exactly once.
for name in "${names[@]}"; do begin $name <<<$'away 0s\nsettle\nclaim-letters'; done
await_games "${names[@]}"
for i in "${!names[@]}"; do
    nuggets=$(audit given $i Item_Guilds_002_GoldNugget)
    echo "${names[i]} was sent $nuggets gold nuggets"
    play ${names[i]} <<<"expect-owned Item_Guilds_002_GoldNugget $nuggets"
done
quit "${names[@]}"
audit rules
audit deeds
