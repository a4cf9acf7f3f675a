#!/bin/bash
# A raider's connection loses replies, and the game is killed now and then. The wallet holds what the server has given.
# For the long run, give it more visits, outings to a visit, and another seed:
#
#     VISITS=56 OUTINGS=6 SEED=2 tests/playthroughs/lossy_raids.sh build/release/playthrough
set -euo pipefail
runner=$(realpath "$1")
cd "$(dirname "$0")"
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
visits=${VISITS:-8}
play() { "$runner" --fps 15 --seed "${SEED:-1}" --data-dir "$folder"; }

{
    cat <<END
include common/all_open.play
give Item_001_Token 5000
give Item_004_Sugarlof 20000
tap TabBar/Tabs/Guild
await Ways/Find
wait 0.5s
include common/join_guild.play
server lossy
END
    # The server forgets a guild's third last raid, so all this takes less than five days.
    for ((visit = 1; visit <= visits; ++visit)); do
        echo "mingle \"Porch Light Patrol\" ${OUTINGS:-4}"
        ((visit % 3)) && echo "away $((24 * 60 / visits))m" || echo "crash"
    done
    printf '%s\n' "server up" "away 3d" "settle" "claim-letters"
} | play

audit() { python3 common/audit_server.py "$folder/server.db" "$@"; }
audit deeds
for item in Item_Guilds_002_GoldNugget Item_Guilds_003_RaidCash; do
    amount=$(audit given 0 $item)
    echo "the server has given $amount of $item"
    play <<<$'settle\nexpect-owned '"$item $amount"
done
