#!/bin/bash
# Two games that run at once against one server: the second restores the first one's save, and the first is told.
source "$(dirname "$0")/common/several_games.sh"

play first <<END
include common/after_tutorial.play
tap TopBar/Settings
tap Facebook/Login/Press
include common/sign_in_as_ann.play
await "Log out"
wait 17s

# The other device finds this prize, although the last upload was just now.
back
tap Right/News
wait 0.5s
tap "Glad you made it"
wait 0.5s
tap Actions/Claim
include common/take_reward.play
END

# The save has to outlive the server.
kill_server
start_server

play second <<END
include common/new_game.play
follow "first caller" 20s
tap TopBar/Settings
tap Music/Switch
tap Facebook/Login/Press
include common/sign_in_as_ann.play
await "Two saves found"

# The question comes back, and before the greeting.
crash
include common/new_game.play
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
expect-owned Item_001_Token 50
tap TopBar/Settings
expect Music/Switch/On
await "Log out"
END
quit second

play first <<END
await "opened on another device"
END
quit first

# However short the visit, what was won on one device is on the other.
owned=0
for visit in 1 2; do
    for device in second first; do
        play $device <<END
wait 5s
settle
expect-owned Item_Guilds_002_GoldNugget $owned
give Item_Guilds_002_GoldNugget 1
END
        quit $device
        owned=$((owned + 1))
    done
done
