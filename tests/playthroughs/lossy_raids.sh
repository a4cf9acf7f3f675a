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
RANDOM=${SEED:-1}
play() { "$runner" --fps 15 --seed $RANDOM --data-dir "$folder"; }
audit() { python3 common/audit_server.py "$folder/server.db" "$@"; }

play <<END
include common/all_open.play
give Item_001_Token 5000
give Item_004_Sugarlof 20000
tap TabBar/Tabs/Guild
await Ways/Find
wait 0.5s
include common/join_guild.play
END
audit remember

visit() {
    echo "server lossy"
    for ((visit = 1; visit <= visits; ++visit)); do
        echo "mingle \"Porch Light Patrol\" ${OUTINGS:-4}"
        ((visit % 3)) && echo "away $((24 * 60 / visits))m" || echo "crash"
    done
}
play < <(visit)
# Some have no luck at first.
until audit deeds; do play < <(visit); done
play <<<$'away 3d\nsettle\nclaim-letters'

for item in Item_Guilds_002_GoldNugget Item_Guilds_003_RaidCash; do
    amounts=$(audit given 0 $item)
    echo "the server has given $amounts of $item"
    play <<<$'settle\nexpect-owned '"$item $amounts"
done
