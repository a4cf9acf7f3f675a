# Lets a test play several games, by turns, against one gravewild-server. A test in the folder above begins with
#
#     source "$(dirname "$0")/common/several_games.sh"
#
# and takes the playthrough runner and gravewild-server as its arguments. Then the server runs, at $url.
set -euo pipefail
runner=$(realpath "$1")
server=$(realpath "$2")
cd "$(dirname "$0")"
folder=$(mktemp -d)
trap 'kill $(jobs -p) 2>/dev/null || true; wait; rm -rf "$folder"' EXIT

# Listening to it is a `sleep` that starts no process.
mkfifo "$folder/silence"

declare -A game_process game_input game_options
port=0
# The server begins when the runner's games do, so that a test meets the same schedule on any day.
seconds_ahead=$(($(date -u -d '2030-01-07 12:00' +%s) - $(date +%s)))

# A game sees the end of its script only once nobody holds its input open.
exec_without_inputs() {
    for input in "${game_input[@]}"; do exec {input}>&-; done
    exec "$@"
}

# After kill_server it comes back with the same address, data and clock.
start_server() {
    [ -p "$folder/url" ] || mkfifo "$folder/url"
    exec_without_inputs "$server" --port $port --database "$folder/server.db" --movable-clock \
        --clock-ahead=$seconds_ahead >"$folder/url" &
    server_process=$!
    read -r url <"$folder/url"
    port=${url##*:}
}

kill_server() {
    kill -9 $server_process
    wait $server_process 2>/dev/null || true
}

launch() {
    local input
    rm -f "$folder/$1.script"
    mkfifo "$folder/$1.script"
    exec_without_inputs "$runner" --server "$url" --data-dir "$folder/$1" ${game_options[$1]:-} <"$folder/$1.script" &
    game_process[$1]=$!
    exec {input}>"$folder/$1.script"
    game_input[$1]=$input
}

# begin NAME <<END: the game of that name, launched if need be, starts on these lines. Others may play meanwhile.
begin() {
    [ -v "game_process[$1]" ] || launch "$1"
    # A line is read only when the one before it is done, so the mark comes at the end.
    rm -f "$folder/$1.done"
    { cat; echo "mark $folder/$1.done"; } >&"${game_input[$1]}"
}

# await_games NAME...: until they have played all their lines, and stand still.
await_games() {
    local name
    for name; do
        until [ -e "$folder/$name.done" ]; do
            kill -0 "${game_process[$name]}" 2>/dev/null || { echo "the game \"$name\" failed" >&2; exit 1; }
            read -rt 0.05 <>"$folder/silence" || true
        done
    done
}

# play NAME <<END: both in one.
play() {
    begin "$1"
    await_games "$1"
}

# quit NAME...: the next `play` launches the game again, on the same data.
quit() {
    local name input
    for name; do
        input=${game_input[$name]}
        exec {input}>&-
        wait "${game_process[$name]}"
        unset "game_process[$name]" "game_input[$name]"
    done
}

# pass_minutes N: moves the server's clock, and puts every running game in the background for as long.
pass_minutes() {
    local body="{\"seconds\": $(($1 * 60))}" connection status name
    exec {connection}<>"/dev/tcp/127.0.0.1/$port"
    printf 'POST /clock/advance HTTP/1.1\r\nContent-Length: %d\r\n\r\n%s' ${#body} "$body" >&$connection
    read -r _ status _ <&$connection
    exec {connection}>&-
    [ "$status" = 200 ]
    for name in "${!game_process[@]}"; do begin "$name" <<<"background $1m"; done
    await_games "${!game_process[@]}"
}

start_server
