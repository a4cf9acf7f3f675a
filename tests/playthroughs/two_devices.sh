#!/bin/bash
# Two games that run at once against one server: the second restores the first one's save, and the first is told.
# Arguments: the playthrough runner, and gravewild-server.
set -euo pipefail
runner=$(realpath "$1")
server=$(realpath "$2")
cd "$(dirname "$0")"
folder=$(mktemp -d)
trap 'kill $(jobs -p) 2>/dev/null; rm -rf "$folder"' EXIT

mkfifo "$folder/url"
"$server" --port 0 --database "$folder/server.db" >"$folder/url" &
read -r url <"$folder/url"

# A line of a script is read only when the one before it is done, so a file that `shot` leaves marks the place.
mkfifo "$folder/script"
"$runner" --server "$url" --data-dir "$folder/first" <"$folder/script" &
first=$!
exec 3>"$folder/script"
cat >&3 <<END
include common/after_tutorial.play
tap TopBar/Settings
tap Facebook/Login/Press
include common/sign_in_as_ann.play
await "Log out"
wait 17s
shot $folder/backed_up.png
END
until [ -e "$folder/backed_up.png" ]; do
    kill -0 $first
    sleep 0.2
done

"$runner" --server "$url" --data-dir "$folder/second" <<END
include common/new_game.play
follow "first caller" 20s
tap TopBar/Settings
tap Music/Switch
tap Facebook/Login/Press
include common/sign_in_as_ann.play
await "Two saves found"
wait 0.5s
include common/every_shape.play
back
tap Online/Choose
wait 0.5s
include common/every_shape.play
tap Buttons/Ok
wait 1s
await TopBar/Settings
wait 3s
tap TopBar/Settings
expect Music/Switch/On
await "Log out"
END

cat >&3 <<END
background 10s
await "opened on another device"
END
exec 3>&-
wait $first
