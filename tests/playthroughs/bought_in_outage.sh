#!/bin/bash
# Packs that are paid for while no upload gets through outlast the other device, whose newer save takes their place.
source "$(dirname "$0")/common/several_games.sh"

play first <<END
include common/all_open.play
tap TopBar/Settings
tap Facebook/Login/Press
include common/sign_in_as_ann.play
await "Log out"
wait 17s
END
quit first

pass_minutes 5
play second <<END
tutorials off
include common/new_game.play
wait 5s
settle
tap TopBar/Settings
tap Facebook/Login/Press
include common/sign_in_as_ann.play
await "Two saves found"
wait 0.5s
tap Online/Choose
wait 0.5s
tap Buttons/Ok
wait 3s
settle
wait 20s
expect-owned Item_004_Sugarlof 490
tap Tabs/Shop
tap Sugar/Plus
wait 0.5s
END
kill_server
# The first of a kind is doubled.
for owned in 810 970; do
    play second <<END
tap Pack1/PriceHolder
await Sheet/Pay
tap Sheet/Pay
await "Your purchase has arrived"
wait 0.5s
back
include common/take_reward.play
expect-owned Item_004_Sugarlof $owned
END
done
quit second
start_server

play first <<END
wait 15s
settle
END
pass_minutes 5
play first <<END
wait 5s
claim-letters
wait 20s
END
quit first

# The store delivers them to the other device's save, and to no later launch.
for launch in 1 2; do
    play second <<END
wait 15s
settle
wait 20s
expect-owned Item_004_Sugarlof 970
END
    quit second
    pass_minutes 5
done
