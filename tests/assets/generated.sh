#!/bin/bash
# The generated tables and texts are as their generators write them. The next run would undo a change made by hand.
set -euo pipefail
root=$(cd "$(dirname "$0")/../.." && pwd)
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT

cp -r "$root/assets" "$root/tools" "$folder"
for generator in missions/generate rewards/stage_rewards map/generate perks/generate heroes/generate events/generate; do
    "$folder/tools/$generator.py" >/dev/null
done
diff -r "$root/assets" "$folder/assets" || { echo "Change what the generators read, and run them."; exit 1; }
