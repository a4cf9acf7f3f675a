#!/bin/bash
# The shipped program reaches its first screen, and ends cleanly when its terminal closes. Argument: gravewild.
set -euo pipefail
folder=$(mktemp -d)
trap 'kill -KILL $(jobs -p) 2>/dev/null || true; rm -rf "$folder"' EXIT

SDL_VIDEODRIVER=offscreen ALSOFT_DRIVERS=null env --default-signal=HUP "$1" --data-dir "$folder/data" --size 270x480 2>"$folder/errors" &
game=$!
until grep -qs legal_screen_shown "$folder/data/services.log"; do
    kill -0 $game || { cat "$folder/errors" && exit 1; }
    sleep 0.1
done
kill -HUP $game
wait $game
! grep . "$folder/errors"
